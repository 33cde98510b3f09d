/*
 * Lists the people of one day in sections, each with its heading. DayList has groupDayPeople sort
 * the rows, then draws those who are missing or asked to be, the foldable list of those working,
 * those with no work that day, and the celebrations. A section without entries draws nothing. Long
 * lists pass through GrowingRows, and pressing a person or a celebration reports the row and the
 * date to onOpenCell. With bare set the sections come back alone; otherwise they sit in a card
 * under DayHeading.
 */
import { ChevronDown, ChevronRight, TriangleAlert } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { dayCoverage } from '../../../../model/time/day-coverage'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { Avatar } from '../../../ui/avatar'
import { mergeClasses } from '../../../ui/merge-classes'
import { useGrowingList } from '../../../ui/use-growing-list'
import { describeCell, markLabel } from '../cell-wording'
import { dayWords } from '../day-coverage'
import { longDay } from '../long-day'
import { AttendanceIcon, LeaveDot, MarkIcon } from '../marks'
import { groupDayPeople } from './day-people'

/**
 * Six people working are shown at once, seven start folded. The folded heading shows up to six
 * faces, a number written separately below.
 */
const FOLDED_ABOVE = 6

interface DayListProps {
  index: ScheduleIndex
  rows: number[]
  /**
   * Position in index.data.days, not a day of the month.
   */
  day: number
  onOpenCell(row: number, date: string): void
  /** the sections without their card, and nothing folded */
  bare?: boolean
}

/** Who is away, who works, and what there is to celebrate on a day. */
export function DayList({ index, rows, day, onOpenCell, bare = false }: DayListProps) {
  const { days } = index.data
  const date = days[day]?.d ?? ''
  const people = groupDayPeople(index, rows, day)
  // Decides the first render only: useState ignores this value later, so a list that stays mounted
  // keeps its state when the day or the rows change.
  const [unfolded, setUnfolded] = useState(bare || people.working.length <= FOLDED_ABOVE)
  // Draws one person for any of the lists. The row is the key, so a row may occur just once in a
  // list; MonthDay removes repeated people before it passes rows in.
  const line = (row: number) => (
    <DayPersonLine key={row} index={index} row={row} day={day} onOpen={() => onOpenCell(row, date)} />
  )
  // These come before "Working". The const assertion keeps each entry a pair of title and list;
  // without it TypeScript would widen both to one union and the destructuring below would lose
  // their types.
  const sections = [
    ['Away', people.away],
    ['Absent', people.absent],
    ['Requested time off', people.requested],
  ] as const
  // These follow "Working", so the people with nothing planned don't push the others down.
  const after = [
    ['Off', people.off],
    ['Not scheduled', people.unscheduled],
  ] as const
  // Asks about people alone. Celebrations aren't part of it, as they repeat people or belong to
  // somebody who is in no list.
  const isEmpty = [...sections, ...after, ['Working', people.working] as const].every(
    ([, list]) => !list.length,
  )

  const body = (
    <>
      {isEmpty && <p className="px-4 py-6 text-center text-muted text-sm">Nobody to show on this day.</p>}
      {sections.map(([title, list]) => (
        <PeopleSection key={title} title={title} count={list.length}>
          <GrowingRows rows={list} line={line} />
        </PeopleSection>
      ))}
      {people.working.length > 0 && (
        <section className="border-line border-t first:border-t-0">
          <button
            type="button"
            aria-expanded={unfolded}
            onClick={() => setUnfolded(!unfolded)}
            className="no-hit flex min-h-12 w-full items-center gap-2 px-4 py-2 text-left"
          >
            <SectionTitle title="Working" count={people.working.length} />
            {!unfolded && (
              <span className="ml-auto flex -space-x-2">
                {people.working.slice(0, 6).map(row => {
                  // A row that isn't loaded gives an empty name instead of an error.
                  const { id, name } = index.data.rows[row] ?? { id: '', name: '' }
                  return <Avatar key={id} id={id} name={name} size={26} className="ring-2 ring-card" />
                })}
              </span>
            )}
            <ChevronDown
              aria-hidden="true"
              className={mergeClasses(
                'size-4 text-muted transition-transform',
                unfolded && 'ml-auto rotate-180',
              )}
            />
          </button>
          {unfolded && <GrowingRows rows={people.working} line={line} />}
        </section>
      )}
      {after.map(([title, list]) => (
        <PeopleSection key={title} title={title} count={list.length}>
          <GrowingRows rows={list} line={line} />
        </PeopleSection>
      ))}
      {people.celebrations.length > 0 && (
        <PeopleSection title="Celebrations" count={people.celebrations.length} isCounted={false}>
          {people.celebrations.map(({ row, mark }) => (
            <button
              key={`${row}${mark.k}`}
              type="button"
              onClick={() => onOpenCell(row, date)}
              className="no-hit flex min-h-11 w-full items-center gap-3 px-4 py-2 text-left text-sm transition-colors hover:bg-hover"
            >
              <MarkIcon kind={mark.k} size={18} />
              {index.data.rows[row]?.name}, {markLabel(mark).toLowerCase()}
            </button>
          ))}
        </PeopleSection>
      )}
    </>
  )
  // The negative margin cancels the side padding of the parent, as the lines bring their own and
  // their hover colour should reach the edge.
  if (bare) return <div className="-mx-4">{body}</div>
  return (
    <section className="overflow-clip rounded-lg border border-line bg-card">
      <DayHeading index={index} rows={rows} day={day} />
      {body}
    </section>
  )
}

/**
 * On a holiday the right side says just "Holiday", because the name stands in the line below.
 * There a real holiday wins over an optional one, and est adds "(expected)" to either.
 */
function DayHeading({ index, rows, day }: Pick<DayListProps, 'index' | 'rows' | 'day'>) {
  const { d, hol, opt, est } = index.data.days[day] ?? { d: '' }
  // Coverage is worked out for all days of the index, from the same rows as the list, and this day
  // is picked by position. Without an entry the right side stays empty.
  const coverage = dayCoverage(index, rows)[day]
  return (
    <header className="border-line border-b px-4 py-3">
      <div className="flex items-center gap-2">
        <h2 className="font-semibold text-sm">{longDay(d)}</h2>
        {coverage && (
          <span
            className={mergeClasses(
              'num ml-auto flex items-center gap-1 text-compact text-muted',
              coverage.low && 'font-medium text-foreground',
            )}
          >
            {coverage.low && <TriangleAlert className="size-3.5 text-warn" aria-label="Many people out" />}
            {hol ? 'Holiday' : dayWords(index, day, coverage)}
          </span>
        )}
      </div>
      {(hol || opt) && (
        <p className="mt-0.5 text-compact text-muted">
          {hol ?? `${opt}, optional`}
          {est && ' (expected)'}
        </p>
      )}
    </header>
  )
}

/** Thousands may be off on the same day. */
function GrowingRows({ rows, line }: { rows: number[]; line(row: number): ReactNode }) {
  // Renders the part of the list the hook has released. The end element has to come after the
  // rows, at the place where the list goes on.
  const { shown, end } = useGrowingList(rows)
  return (
    <>
      {shown.map(line)}
      {end}
    </>
  )
}

function PeopleSection({
  title,
  count,
  isCounted = true,
  children,
}: {
  title: string
  count: number
  /**
   * When false, the number is hidden but count still decides whether the section appears.
   * Celebrations use this: one person with two marks makes two entries, so the number wouldn't be
   * one of people.
   */
  isCounted?: boolean
  children: ReactNode
}) {
  // Callers pass empty lists freely and leave it to this test to drop the heading with them.
  if (!count) return null
  return (
    <section className="border-line border-t first:border-t-0">
      <div className="flex items-center gap-2 px-4 pt-3 pb-1">
        <SectionTitle title={title} count={isCounted ? count : undefined} />
      </div>
      {children}
    </section>
  )
}

/**
 * An undefined count leaves the span empty, whereas a 0 would be printed.
 */
const SectionTitle = ({ title, count }: { title: string; count?: number }) => (
  <h3 className="font-medium text-compact text-muted">
    {title} <span className="num">{count}</span>
  </h3>
)

function DayPersonLine({
  index,
  row,
  day,
  onOpen,
}: {
  index: ScheduleIndex
  row: number
  day: number
  onOpen(): void
}) {
  const { id, name } = index.data.rows[row] ?? { id: '', name: '' }
  // The second text follows the first after a comma, except for the kind "plan", where it is left
  // out.
  const { text, sub, icon, leave, kind } = describeCell(index, row, day)
  return (
    <button
      type="button"
      onClick={onOpen}
      className="no-hit flex min-h-15 w-full items-center gap-3 px-4 py-2 text-left transition-colors hover:bg-hover active:bg-hover"
    >
      <Avatar id={id} name={name} size={38} />
      <span className="min-w-0 grow">
        <span className="block truncate font-medium text-sm">{name}</span>
        <span className="num flex items-center gap-1.5 text-compact text-muted">
          {icon && <AttendanceIcon status={icon} size={14} />}
          {leave && <LeaveDot {...leave} />}
          <span className="truncate">
            {text}
            {sub && kind !== 'plan' && `, ${sub}`}
          </span>
        </span>
      </span>
      <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
    </button>
  )
}
