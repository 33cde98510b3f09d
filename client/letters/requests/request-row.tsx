/*
 * Draws one waiting request: who asked for which letter, the day, the answers they gave and their
 * note, with buttons to decline it or prepare the letter. The row keeps no state and makes no
 * calls itself; both buttons report to the parent, which knows the request.
 */
import { letterDate } from '../../../model/letters/letter-texts'
import type { LetterRequest } from '../../../model/letters/requests'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { MetaLine, Row } from '../../ui/layout'
import { OutsideText } from '../../ui/outside-text'
import { passFocusOn } from '../../ui/pass-focus-on'
import { writtenDay } from '../day-of'
import { AskedLetter } from './asked-letter'

interface RequestRowProps {
  request: LetterRequest
  onPrepare(): void
  onDecline(): void
}

export function RequestRow({ request, onPrepare, onDecline }: RequestRowProps) {
  const { personId, person, custom, details, note, at } = request
  // Blank answers are dropped. For a custom request "what" goes too, because AskedLetter already
  // shows it in the line above: { what: 'Bank letter', purpose: 'Visa' } leaves just Visa. For a
  // listed letter an answer under that key is kept.
  const answers = Object.entries(details).filter(([key, text]) => text && !(custom && key === 'what'))
  return (
    <Row ref={passFocusOn} className="max-sm:flex-wrap">
      <Avatar id={personId} name={person} />
      <div className="min-w-0 flex-1">
        <p className="flex flex-wrap items-center gap-x-2 text-sm">
          <span>
            <b className="font-medium">{person}</b> asked for <AskedLetter request={request} />
          </span>
          {custom && <Badge tone="violet">not on the list</Badge>}
        </p>
        <MetaLine
          items={[
            writtenDay(at),
            ...answers.map(([key, text]) => <OutsideText key={key}>{letterDate(text)}</OutsideText>),
            note && <OutsideText>“{note}”</OutsideText>,
          ]}
        />
      </div>
      <div className="flex gap-2 max-sm:w-full max-sm:justify-end">
        <Button variant="ghost" size="sm" onClick={onDecline}>
          Decline
        </Button>
        <Button variant="outline" size="sm" onClick={onPrepare}>
          Prepare letter
        </Button>
      </div>
    </Row>
  )
}
