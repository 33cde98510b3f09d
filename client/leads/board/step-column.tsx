/*
 * Draws one step of the board as a column of cards, with colleagues' meetings below them. Leads
 * already loaded are revealed in portions from local state, while the paying column can also fetch
 * further customers through the board. Booking shows a meeting whose lead the reader doesn't have.
 */
import { useState } from 'react'
import { parseBdDateTime } from '../../../model/dates'
import type { BookedMeeting } from '../../../model/leads/methods'
import { firstName } from '../../../model/names'
import { whenText } from '../../core/bd-clock'
import { LinkButton } from '../../ui/form/link-button'
import { MoreRows } from '../../ui/more-rows'
import { ErrorState } from '../../ui/states'
import { useLeads } from '../data/leads-data'
import { BoardCard } from './board-card'
import { type BoardColumn, PAYING } from './board-sections'
import type { Board } from './use-board'

/** so many cards are drawn at a time */
const SHOWN = 30

export function StepColumn({ column, board }: { column: BoardColumn; board: Board }) {
  // `n` counts leads and bookings together, so a column with nothing but colleagues' meetings
  // isn't called empty.
  const { id, t, hint, leads, bookings, n } = column
  const { customers, isManager } = board
  // Each column has its own limit, so showing more in one leaves the others as they are.
  const [most, setMost] = useState(SHOWN)
  // With 70 leads, 40 are hidden at first and the link offers 30 more, then 10. After that the
  // limit is 90 and this is -20, which counts as nothing hidden.
  const hidden = leads.length - most
  // The paying column offers to fetch more only once all its loaded leads are drawn, so two "more"
  // controls never stand together. If its first load failed, the error with a retry takes the
  // place of "Nobody here", which would be untrue then.
  return (
    <section
      aria-label={`${t}: ${n}`}
      className="w-[86cqw] shrink-0 rounded-lg bg-surface p-2 md:w-[360px] md:max-w-[440px] md:grow"
    >
      <header className="px-2 pt-1.5 pb-2">
        <h3 className="flex items-baseline gap-2 font-medium text-sm">
          {t}
          <span className="num ml-auto text-muted">{n}</span>
        </h3>
        {hint && (
          <p title={hint} className="truncate text-compact text-muted">
            {hint}
          </p>
        )}
      </header>
      <div className="grid grid-cols-1 gap-2">
        {leads.slice(0, most).map(lead => (
          <BoardCard key={lead.id} lead={lead} showsOwner={isManager} />
        ))}
        {hidden > 0 && (
          <p className="py-2 text-center text-compact">
            <LinkButton onClick={() => setMost(most + SHOWN)}>Show {Math.min(hidden, SHOWN)} more</LinkButton>
          </p>
        )}
        {id === PAYING && hidden <= 0 && (
          <MoreRows next={customers.next} more={customers.more} ask="Show more" />
        )}
        {bookings.map(booking => (
          <Booking key={booking.id} booking={booking} />
        ))}
        {id === PAYING && !customers.items && customers.error ? (
          <ErrorState compact error={customers.error} retry={customers.reload} />
        ) : (
          n === 0 && <p className="py-6 text-center text-compact text-muted">Nobody here</p>
        )}
      </div>
    </section>
  )
}

/** A colleague's meeting: it says which time is taken, and the lead is theirs. */
function Booking({ booking: { at, by, name } }: { booking: BookedMeeting }) {
  const { me } = useLeads()
  // If `at` can't be read, the line for the time stays empty and the rest of the card still shows.
  const time = parseBdDateTime(at)
  // Undefined when the booker isn't in the team list, and the card then says "the team". The
  // reader's own id is compared first and reads "you".
  const holder = me.team.find(({ id }) => id === by)
  return (
    <div className="rounded-md border border-line-strong border-dashed px-3 py-2.5 text-compact">
      <p className="num font-medium">{time && whenText(time)}</p>
      <p className="truncate">{name}</p>
      <p className="text-muted">
        Booked by {by === me.id ? 'you' : holder ? firstName(holder.name) : 'the team'}
      </p>
    </div>
  )
}
