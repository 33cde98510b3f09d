/*
 * Draws one line of the register: an icon, what was issued and to whom, its reference, day and
 * sender, and at the right how far it got. RegisterRow lays out the row and passes the same entry
 * to RegisterStatus, which tests the entry's fields in a fixed order and stops at the first that
 * applies.
 */
import { Check, CircleCheck } from 'lucide-react'
import type { RegisterEntry } from '../../../model/letters/sending'
import { plural } from '../../../model/words'
import { MetaLine, Row } from '../../ui/layout'
import { OutsideText } from '../../ui/outside-text'
import { writtenDay } from '../day-of'
import { DocIcon } from '../doc-icon'
import { SignatureState } from '../signature-state'
import { kindOf } from './use-register'

export function RegisterRow({ entry, onOpen }: { entry: RegisterEntry; onOpen(): void }) {
  const { ref, at, kindName, person, title, by } = entry
  return (
    <Row onClick={onOpen} className="max-sm:flex-wrap max-sm:gap-y-1">
      <DocIcon kind={kindOf(entry)} />
      <span className="min-w-0 flex-1 max-sm:basis-4/5">
        <span className="line-clamp-2 font-medium text-sm">
          {person ? `${kindName} · ${person}` : <OutsideText>{title}</OutsideText>}
        </span>
        <MetaLine items={[ref, writtenDay(at), by]} className="sm:truncate" />
      </span>
      <span className="flex shrink-0 items-center gap-1.5 text-compact text-muted max-sm:ml-[30px]">
        <RegisterStatus entry={entry} />
      </span>
    </Row>
  )
}

function RegisterStatus({ entry }: { entry: RegisterEntry }) {
  const { personId, recipients, acked, seen, needsAck, signature } = entry
  // Without a personId there is no single person whose state could be shown, so the number of
  // recipients stands in, as in "12 people".
  if (!personId) return plural(recipients, 'person', 'people')
  if (signature) return <SignatureState {...signature} />
  // Comes before seen, so a document both opened and confirmed reads Confirmed.
  if (acked)
    return (
      <span className="flex items-center gap-1.5 text-good">
        <CircleCheck aria-hidden="true" className="size-4" />
        Confirmed
      </span>
    )
  if (seen)
    return (
      <>
        <Check aria-hidden="true" className="size-4" />
        Opened
      </>
    )
  // needsAck matters only here, where nothing has happened yet. One that was opened but still
  // waits for a confirmation has already returned Opened above.
  return needsAck ? 'Not confirmed' : 'Not opened'
}
