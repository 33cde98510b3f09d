import { ArrowDown, ArrowUp } from 'lucide-react'
import { useState } from 'react'
import type { HoursPerson } from '../../../model/time/hours'
import type { TimePolicy } from '../../../model/time/policy'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { flagsText, HOW_COUNTED, hoursText, percentText } from './hours-words'
import { RecordDownloads, type Span } from './record-downloads'

interface EveryoneColumn {
  label: string
  hint?: string
  value(person: HoursPerson): number
  text(person: HoursPerson): string
}

const countText = (count: number) => (count ? String(count) : '—')

const COLUMNS = {
  worked: {
    label: 'Worked',
    value: ({ totals }) => totals.workedMin,
    text: ({ totals }) => hoursText(totals.workedMin),
  },
  pct: {
    label: 'Of expected',
    hint: 'Hours worked as a share of the hours their working pattern expects',
    value: ({ totals }) => totals.hoursPct ?? -1,
    text: ({ totals }) => percentText(totals.hoursPct),
  },
  attendance: {
    label: 'Attendance',
    hint: HOW_COUNTED.attendance,
    value: ({ totals }) => totals.attendanceRate ?? -1,
    text: ({ totals }) => percentText(totals.attendanceRate),
  },
  punctuality: {
    label: 'On time',
    hint: HOW_COUNTED.onTime,
    value: ({ totals }) => totals.punctuality ?? -1,
    text: ({ totals }) => percentText(totals.punctuality),
  },
  late: { label: 'Late', value: ({ totals }) => totals.late, text: ({ totals }) => countText(totals.late) },
  absent: {
    label: 'Absent',
    value: ({ totals }) => totals.absent,
    text: ({ totals }) => countText(totals.absent),
  },
  leave: {
    label: 'Leave',
    value: ({ totals }) => totals.leave + totals.unpaid,
    text: ({ totals }) => countText(totals.leave + totals.unpaid),
  },
  flags: { label: 'Flags', value: ({ flags }) => flags, text: ({ flags }) => countText(flags) },
} satisfies Record<string, EveryoneColumn>
type SortKey = keyof typeof COLUMNS | 'name'

interface Sort {
  by: SortKey
  /** the most first */
  down: boolean
}

const PHONE_SORTS: Record<string, Sort & { label: string }> = {
  flags: { label: 'Most flags', by: 'flags', down: true },
  worked: { label: 'Most hours', by: 'worked', down: true },
  pct: { label: 'Lowest % of expected', by: 'pct', down: false },
  late: { label: 'Most late', by: 'late', down: true },
  absent: { label: 'Most absent', by: 'absent', down: true },
  attendance: { label: 'Lowest attendance', by: 'attendance', down: false },
  punctuality: { label: 'Least on time', by: 'punctuality', down: false },
  name: { label: 'Name', by: 'name', down: false },
}

interface EveryoneTableProps {
  people: HoursPerson[]
  policy: TimePolicy
  span: Span
  onOpen(person: string): void
}

/** Everybody's figures in a table that sorts by any of them. */
export function EveryoneTable({ people, policy, span, onOpen }: EveryoneTableProps) {
  const [sort, setSort] = useState<Sort>({ by: 'flags', down: true })
  const sorted = people.toSorted(inOrder(sort))
  const sortBy = (by: SortKey) =>
    setSort(now => (now.by === by ? { by, down: !now.down } : { by, down: by !== 'name' }))
  if (!people.length) return null
  return (
    <section>
      <header className="mb-3 flex flex-wrap items-end gap-x-4 gap-y-2">
        <div className="min-w-0 grow basis-64">
          <h2 className="font-semibold">Everyone in this view</h2>
          <p className="text-compact text-muted">
            Tap a person for their record. Download or print anyone's days for this period from their row.
          </p>
        </div>
        <FilterPicker
          className="md:hidden"
          label="Sort"
          value={sort.by}
          options={Object.entries(PHONE_SORTS).map(([id, { label }]) => ({ id, label }))}
          onChange={id => setSort(PHONE_SORTS[id] ?? sort)}
        />
      </header>
      <Card className="quiet-scroll overflow-x-auto max-md:hidden">
        <table className="num w-full min-w-[920px] text-sm">
          <thead className="text-compact text-muted">
            <tr>
              <SortHead label="Person" by="name" sort={sort} onSort={sortBy} />
              {Object.entries(COLUMNS).map(([key, { label, ...column }]) => (
                <SortHead
                  key={key}
                  label={label}
                  hint={'hint' in column ? column.hint : undefined}
                  by={key as SortKey}
                  sort={sort}
                  onSort={sortBy}
                />
              ))}
              <th scope="col">
                <span className="sr-only">Download or print</span>
              </th>
            </tr>
          </thead>
          <tbody>
            {sorted.map(person => (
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
                {Object.entries(COLUMNS).map(([key, { text }]) => (
                  <td key={key} className="px-3 text-right">
                    {key === 'flags' && person.flags ? (
                      <Badge tone="warn">{person.flags}</Badge>
                    ) : (
                      text(person)
                    )}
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
      <Card className="md:hidden">
        <ul>
          {sorted.map(person => (
            <li
              key={person.id}
              className="flex items-center gap-2 border-line border-t pr-2 first:border-t-0"
            >
              <button
                type="button"
                onClick={() => onOpen(person.id)}
                className="no-hit flex min-w-0 grow items-center gap-3 py-2.5 pl-4 text-left text-sm"
              >
                <Avatar id={person.id} name={person.name} size={36} />
                <span className="min-w-0 grow">
                  <span className="flex items-center gap-2">
                    <span className="truncate font-medium">{person.name}</span>
                    {person.flags > 0 && <Badge tone="warn">{flagsText(person.flags)}</Badge>}
                  </span>
                  <span className="num block text-compact text-muted">{phoneLine(person, policy)}</span>
                </span>
              </button>
              <RecordDownloads compact personId={person.id} period={span} />
            </li>
          ))}
        </ul>
      </Card>
    </section>
  )
}

const isNamed = (text: string) => Boolean(text) && !text.startsWith('No ')

function phoneLine({ totals }: HoursPerson, { off, dayMaxH }: TimePolicy) {
  const isOver = !off.includes('dayMaxH') && totals.longDays > 0
  return [
    hoursText(totals.workedMin),
    `on time ${percentText(totals.punctuality)}`,
    `${totals.absent} absent`,
    isOver && `${totals.longDays} over ${dayMaxH}h`,
  ]
    .filter(Boolean)
    .join(' · ')
}

/** People who are equal stand in the order of their names, whichever way it is sorted. */
const inOrder =
  ({ by, down }: Sort) =>
  (one: HoursPerson, other: HoursPerson) => {
    const names = one.name.localeCompare(other.name)
    if (by === 'name') return down ? -names : names
    const { value } = COLUMNS[by]
    return (value(one) - value(other)) * (down ? -1 : 1) || names
  }

interface SortHeadProps {
  label: string
  hint?: string | undefined
  by: SortKey
  sort: Sort
  onSort(by: SortKey): void
}

function SortHead({ label, hint, by, sort, onSort }: SortHeadProps) {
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
