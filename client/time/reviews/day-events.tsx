/*
 * Lists a day's timeline, one entry per event, in the order given. Each entry joins the time and
 * label with the device, the place and the chips of the reasons that name this event by id. The
 * wording comes from the shared review words, which look back in the timeline, so the events must
 * arrive in time order.
 */
import { Coffee, LogIn, LogOut, type LucideIcon, Monitor, Smartphone, Undo2 } from 'lucide-react'
import type { CheckInReview, ReviewEvent } from '../../../model/time/reviews'
import type { CheckInWhere } from '../../../model/time/where'
import { onClock } from '../../core/own-clock'
import { ReasonChip } from './reason-chip'
import { breakText, eventLabel, placeWord } from './review-words'

const ICONS: Record<ReviewEvent['kind'], LucideIcon> = { in: LogIn, out: LogOut, break: Coffee, back: Undo2 }

/** A day's check-ins, check-outs and breaks, with where each was and what was found about it. */
export function DayEvents({ day }: { day: Pick<CheckInReview, 'timeline' | 'reasons'> }) {
  // Reasons are absent in the person's own copy of a review and in a day without one; the empty
  // default then simply yields no chips.
  const { timeline, reasons = [] } = day
  if (!timeline.length) return <p className="text-muted">No check-ins on this day.</p>
  return (
    <ol className="grid gap-3">
      {timeline.map((event, index) => {
        const Icon = ICONS[event.kind]
        // Filled only on a `back` event that closes a break of some length, otherwise an empty
        // string that draws nothing.
        const length = breakText(timeline, index)
        return (
          <li key={event.id} className="flex gap-3">
            <Icon aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-muted" />
            <div className="min-w-0">
              <p className="num">
                <span className="font-medium">{onClock(event.at)}</span>{' '}
                {eventLabel(event, timeline[index - 1])}
                {length && <span className="text-muted"> · {length}</span>}
              </p>
              <p className="flex flex-wrap items-center gap-x-2 gap-y-1 text-compact text-muted">
                <Device where={event.where} />
                {placeWord(event.where, event.source)}
                {reasons
                  .filter(({ eventIds }) => eventIds.includes(event.id))
                  .map(reason => (
                    <ReasonChip key={reason.key} reason={reason} />
                  ))}
              </p>
            </div>
          </li>
        )
      })}
    </ol>
  )
}

function Device({ where }: { where: CheckInWhere | undefined }) {
  // An event without a position gets no icon, though its source may still be put in words beside
  // it.
  if (!where) return null
  const isPhone = where.dev === 'phone'
  const Icon = isPhone ? Smartphone : Monitor
  const words = isPhone ? (where.via ? 'Phone, scanned from a computer' : 'Phone') : 'Computer'
  return <Icon className="size-3.5" role="img" aria-label={words} />
}
