/*
 * Draws the wide-screen table of people, with a cell for each entry of EVERYONE_COLUMNS and a last
 * one for downloads. Headings and cells walk the same record, so their order can't drift apart.
 * The table holds no state and doesn't sort: rows appear in the order they arrive, and a heading
 * press goes up through onSort. Below the md breakpoint the card is hidden.
 */
import { ArrowDown, ArrowUp } from 'lucide-react'
import type { HoursPerson } from '../../../model/time/hours'
import type { HoursOrder } from '../../../model/time/hours-order'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { EVERYONE_COLUMNS } from './everyone-order'
import { RecordDownloads, type Span } from './record/record-downloads'

interface EveryoneTableProps {
  people: HoursPerson[]
  /**
   * Decides which heading carries the arrow and aria-sort, so it has to match the order the people
   * came in.
   */
  sort: HoursOrder
  /**
   * Gets the figure without a direction; whether a press flips the order or starts a new one is up
   * to the caller.
   */
  onSort(by: HoursOrder['by']): void
  span: Span
  onOpen(person: string): void
}

/** A line a person, sorted by a press on a heading. */
export function EveryoneTable({ people, sort, onSort, span, onOpen }: EveryoneTableProps) {
  // The person column sticks to the left with a background of its own, so figures scrolling
  // beneath it don't show through. That background would also hide the row's hover colour, which
  // is why the cell repeats it through group-hover. The flags cell shows a badge for a count above
  // 0 and the column's dash otherwise.
  return (
    <Card className="quiet-scroll overflow-x-auto max-md:hidden">
      <table className="num w-full min-w-[920px] text-sm">
        <thead className="text-compact text-muted">
          <tr>
            <SortHead label="Person" by="name" sort={sort} onSort={onSort} />
            {Object.entries(EVERYONE_COLUMNS).map(([key, { label, hint }]) => (
              <SortHead
                key={key}
                label={label}
                hint={hint}
                by={key as HoursOrder['by']}
                sort={sort}
                onSort={onSort}
              />
            ))}
            <th scope="col">
              <span className="sr-only">Download or print</span>
            </th>
          </tr>
        </thead>
        <tbody>
          {people.map(person => (
            <tr
              key={person.id}
              className="group relative border-line border-t transition-colors hover:bg-surface"
            >
              <th
                scope="row"
                className="sticky left-0 z-10 bg-card px-4 py-2.5 text-left font-normal transition-colors group-hover:bg-surface"
              >
                <button
                  type="button"
                  onClick={() => onOpen(person.id)}
                  className="no-hit flex items-center gap-3 text-left"
                >
                  <Avatar id={person.id} name={person.name} size={36} />
                  <span className="min-w-0">
                    <span className="block truncate font-medium">{person.name}</span>
                    <span className="block max-w-56 truncate text-compact text-muted">
                      {[person.dept, person.team, person.shift].filter(isNamed).join(' · ')}
                    </span>
                  </span>
                </button>
              </th>
              {Object.entries(EVERYONE_COLUMNS).map(([key, { text }]) => (
                <td key={key} className="px-3 text-right">
                  {key === 'flags' && person.flags ? <Badge tone="warn">{person.flags}</Badge> : text(person)}
                </td>
              ))}
              <td className="px-2">
                <RecordDownloads compact personId={person.id} period={span} />
              </td>
            </tr>
          ))}
        </tbody>
      </table>
    </Card>
  )
}

/**
 * Drops empty text and placeholders from the line under a name: 'Sales', 'No team' and 'Early'
 * join to 'Sales · Early'. The space in the prefix matters, as 'North' has to stay.
 */
const isNamed = (text: string) => Boolean(text) && !text.startsWith('No ')

interface SortHeadProps {
  label: string
  hint?: string
  by: HoursOrder['by']
  sort: HoursOrder
  onSort(by: HoursOrder['by']): void
}

function SortHead({ label, hint, by, sort, onSort }: SortHeadProps) {
  // Just the heading in force gets an arrow and an aria-sort; the others leave the attribute out.
  const isSorted = sort.by === by
  const Arrow = sort.down ? ArrowDown : ArrowUp
  return (
    <th
      scope="col"
      title={hint}
      aria-sort={isSorted ? (sort.down ? 'descending' : 'ascending') : undefined}
      className={mergeClasses(
        'py-2.5 font-medium',
        by === 'name' ? 'sticky left-0 z-10 bg-card px-4 text-left' : 'px-3 text-right',
      )}
    >
      <button
        type="button"
        onClick={() => onSort(by)}
        className="hit inline-flex items-center gap-1 hover:text-foreground"
      >
        {label}
        {isSorted && <Arrow aria-hidden="true" className="size-3.5" />}
      </button>
    </th>
  )
}
