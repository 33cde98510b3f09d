/*
 * Gathers what the board still has to do: meet again, record a meeting that was called, or sign
 * the minutes of one that was held. The reminder comes from boardGap and the rest from the status
 * of the book's events. Recording opens the decision editor with the event, while signing leads to
 * the minute book. With nothing waiting the section isn't shown.
 */
import { CalendarClock, FilePen, Gavel } from 'lucide-react'
import type { CosecEvent } from '../../../model/secretarial/book'
import { paperDate } from '../../../model/secretarial/phrases'
import { Button } from '../../ui/button'
import { Card, Section } from '../../ui/layout'
import { useBook } from '../use-book'
import { boardGap } from './board-gap'
import { StatusRow } from './status-row'

/** Meetings to hold, to record and to sign. */
export function WaitingOnYou({ onMinuteBook }: { onMinuteBook(): void }) {
  const { view, decide } = useBook()
  // Undefined up to 75 days and also if the board never met. At 80 days the row is a warning, at
  // 91 it turns bad.
  const gap = boardGap(view)
  // Events of any other status, such as void ones, ask for nothing more here.
  const waiting = view.b.events.filter(({ status }) => status === 'called' || status === 'held')
  if (!gap && !waiting.length) return null
  return (
    <Section title="Waiting on you" tour="cs-waiting">
      <Card>
        {gap && (
          <StatusRow
            icon={CalendarClock}
            tone={gap.isLate ? 'bad' : 'warn'}
            title={`${gap.days} days since the last board meeting`}
            text="The board meets at least once every three months (Act s.96; BSS-1: no more than 90 days apart)."
            action={
              <Button variant="outline" onClick={() => decide({ kind: 'board' })}>
                Hold one
              </Button>
            }
          />
        )}
        {waiting.map(event => (
          <WaitingEvent key={event.id} event={event} onMinuteBook={onMinuteBook} />
        ))}
      </Card>
    </Section>
  )
}

function WaitingEvent({ event, onMinuteBook }: { event: CosecEvent; onMinuteBook(): void }) {
  const { decide } = useBook()
  const { kind, status, title, date, data } = event
  // The decisions of a held meeting are already recorded, so it gets no editor, only the way to
  // the minute book.
  if (status === 'held')
    return (
      <StatusRow
        icon={FilePen}
        tone="violet"
        title={title}
        text={`Held ${paperDate(date)}. Mark it signed once the Chairman has signed the minutes.`}
        action={
          <Button variant="outline" onClick={onMinuteBook}>
            Open
          </Button>
        }
      />
    )
  // What remains has been called. A circular resolution shows the day it was sent, or the event's
  // own date if none was noted. A letter has no decisions to record and so gets no button. Passing
  // the event along lets the editor carry on with it instead of starting a new one.
  return (
    <StatusRow
      icon={Gavel}
      tone="violet"
      title={title}
      text={
        kind === 'circular'
          ? `Sent ${paperDate(data.calledOn || date)}. Record it once the directors have signed.`
          : `On ${paperDate(date)}. Record the decisions after the meeting.`
      }
      action={kind !== 'letter' && <Button onClick={() => decide({ kind, event })}>Record decisions</Button>}
    />
  )
}
