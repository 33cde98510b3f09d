import { groupBy } from '../../../model/group-by'
import type { LocationRow } from '../../../model/time/locations'
import { Avatar } from '../../ui/avatar'
import { ChartCard } from '../../ui/charts/chart-card'
import { mergeClasses } from '../../ui/merge-classes'
import { approvedShare, DAY_KINDS, dayKindOf, shareTone } from './location-figures'

const INK = { good: 'text-good', warn: 'text-warn', bad: 'text-bad' }
const SHOWN = ['office', 'home', 'away'] as const

interface PeopleTableProps {
  rows: LocationRow[]
  onOpen(person: { id: string; name: string }): void
}

/** Each person's days by where they worked. */
export function PeopleTable({ rows, onOpen }: PeopleTableProps) {
  const people = [...groupBy(rows, ({ personId }) => personId)]
    .map(([id, own]) => ({
      id,
      name: own[0]?.name ?? '',
      days: own.length,
      places: SHOWN.map(kind => own.filter(row => dayKindOf(row) === kind).length),
      flagged: own.filter(({ review }) => review).length,
      percent: approvedShare(own).percent,
    }))
    .sort((one, other) => one.name.localeCompare(other.name))
  if (people.length < 2) return null
  const shareText = (percent?: number) => (percent === undefined ? '–' : `${percent}%`)
  return (
    <ChartCard
      tour="loc-people"
      title="By person"
      desc="Days worked, where, and how often from an approved place. Tap someone to see their history."
      table={{
        cols: ['Person', 'Days', 'Office', 'Home', 'Elsewhere', 'Flagged', 'From an approved place'],
        rows: people.map(({ name, days, places, flagged, percent }) => [
          name,
          days,
          ...places,
          flagged,
          shareText(percent),
        ]),
      }}
    >
      <div className="quiet-scroll overflow-x-auto">
        <table className="num w-full min-w-[560px] text-sm">
          <thead className="text-left text-compact text-muted">
            <tr>
              {['Person', 'Days', 'Office · home · elsewhere', 'Flagged', 'Approved place'].map(head => (
                <th key={head} scope="col" className="py-2 pr-4 font-medium">
                  {head}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {people.map(({ id, name, days, places, flagged, percent }) => {
              const tone = shareTone(percent)
              return (
                <tr key={id} className="border-line border-t">
                  <td className="py-1.5 pr-4">
                    <button
                      type="button"
                      onClick={() => onOpen({ id, name })}
                      className="hit flex items-center gap-2.5 font-medium hover:underline"
                    >
                      <Avatar id={id} name={name} size={26} />
                      {name}
                    </button>
                  </td>
                  <td className="pr-4">{days}</td>
                  <td className="pr-4">
                    <span className="flex items-center gap-3">
                      <span
                        aria-hidden="true"
                        className="flex h-2 w-28 overflow-clip rounded-full bg-surface"
                      >
                        {SHOWN.map((kind, index) => (
                          <span
                            key={kind}
                            style={{
                              width: `${((places[index] ?? 0) / days) * 100}%`,
                              background: DAY_KINDS[kind].color,
                            }}
                          />
                        ))}
                      </span>
                      {places.join(' · ')}
                    </span>
                  </td>
                  <td className="pr-4">{flagged || '–'}</td>
                  <td className={mergeClasses(tone && INK[tone])}>{shareText(percent)}</td>
                </tr>
              )
            })}
          </tbody>
        </table>
      </div>
    </ChartCard>
  )
}
