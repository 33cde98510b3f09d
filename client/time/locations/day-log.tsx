/*
 * Lists check-ins in one card per day, under a strip of faces that leads to a person's history.
 * Faces and cards are both worked out from the loaded rows, so they grow as more rows arrive. The
 * paging props aren't used here but passed on to the button for earlier days. Without rows an
 * empty state replaces everything, that button included.
 */
import { shortDay } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { shortName } from '../../../model/names'
import type { LocationRow, LocationsAnswer } from '../../../model/time/locations'
import { Avatar } from '../../ui/avatar'
import { Card } from '../../ui/layout'
import { MoreRows, type MoreRowsProps } from '../../ui/more-rows'
import { EmptyState } from '../../ui/states'
import { DayLogRow } from './day-log-row'

interface DayLogProps extends MoreRowsProps {
  rows: LocationRow[]
  /** of whole days, also of one that isn't loaded to its end */
  counts: LocationsAnswer['days']
  onPerson(person: { id: string; name: string }): void
  onOpen(row: LocationRow): void
}

/** Day by day who worked, under the faces of all of them. */
export function DayLog({ rows, counts, onPerson, onOpen, ...rest }: DayLogProps) {
  // The Map keeps one entry per person, with the name from their last row, and the names are then
  // sorted. Rows of Rina, Amit and Rina again give Amit, Rina.
  const people = [...new Map(rows.map(({ personId, name }) => [personId, name]))].sort(([, one], [, other]) =>
    one.localeCompare(other),
  )
  if (!rows.length)
    return (
      <EmptyState
        compact
        title="No check-ins in this period"
        body="Pick a longer period, or another person."
      />
    )
  // The strip needs at least two people, as a single face offers no choice. A day's heading
  // prefers the full count: with 12 counted and 8 rows loaded it says 12, and the loaded number
  // stands in when the day has no count. Rows are keyed by person within a day, so a person may
  // appear there once.
  return (
    <section data-tour="loc-log" className="grid grid-cols-[minmax(0,1fr)] gap-5">
      {people.length > 1 && (
        <ul data-tour="loc-people-strip" className="quiet-scroll flex gap-3 overflow-x-auto pb-1">
          {people.map(([id, name]) => (
            <li key={id}>
              <button
                type="button"
                aria-label={`${name}: history`}
                onClick={() => onPerson({ id, name })}
                className="no-hit grid w-16 justify-items-center gap-1 rounded-md p-1 text-xs transition-colors hover:bg-hover"
              >
                <Avatar id={id} name={name} size={40} />
                <span className="max-w-full truncate">{shortName(name)}</span>
              </button>
            </li>
          ))}
        </ul>
      )}
      {[...groupBy(rows, ({ day }) => day)].map(([day, ofDay]) => (
        <div key={day}>
          <h2 className="num mb-2 flex justify-between font-semibold text-sm">
            {shortDay(day, true)}{' '}
            <span className="font-normal text-muted">
              {counts.find(one => one.day === day)?.days ?? ofDay.length}
            </span>
          </h2>
          <Card>
            <ul>
              {ofDay.map(row => (
                <DayLogRow key={row.personId} row={row} onOpen={onOpen} />
              ))}
            </ul>
          </Card>
        </div>
      ))}
      <MoreRows {...rest} ask="Show earlier days" />
    </section>
  )
}
