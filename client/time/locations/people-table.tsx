/*
 * Turns each person's counts into one record, sorts the records by name and uses them twice: as
 * plain rows for the table of the chart card, and as markup with a small bar for the places.
 * Pressing a name hands that person to the parent, which decides what to open. The only state is
 * how many rows the markup shows.
 */
import { useState } from 'react'
import { PAGE_LENGTH } from '../../../model/page'
import { approvedPercent } from '../../../model/time/location-figures'
import type { LocationsAnswer } from '../../../model/time/locations'
import { Avatar } from '../../ui/avatar'
import { ChartCard } from '../../ui/charts/chart-card'
import { mergeClasses } from '../../ui/merge-classes'
import { MoreRows } from '../../ui/more-rows'
import { DAY_KINDS, shareTone } from './location-figures'

/**
 * Looked up with the tone that shareTone gives for a percentage. Without a tone no class is added.
 */
const INK = { good: 'text-good', warn: 'text-warn', bad: 'text-bad' }
/**
 * The order matters. The numbers in `places` are built from this list and later found again by
 * index, and the headings for office, home and elsewhere are written out in the same order.
 */
const SHOWN = ['office', 'home', 'away'] as const

interface PeopleTableProps {
  people: LocationsAnswer['people']
  /**
   * Gets just the id and the name, which is all PersonHistory needs.
   */
  onOpen(person: { id: string; name: string }): void
}

/** Each person's days by where they worked. */
export function PeopleTable({ people: all, onOpen }: PeopleTableProps) {
  // Limits the markup only; the rows given to the chart card hold everyone. Each request for more
  // adds another PAGE_LENGTH.
  const [shown, setShown] = useState(PAGE_LENGTH)
  // Someone without counts yields an empty list, which flatMap drops, so they get no row. The
  // result is a new array, so sorting it leaves the order of the prop alone.
  const people = all
    .flatMap(({ personId: id, name, counts }) =>
      counts
        ? [
            {
              id,
              name,
              days: counts.days,
              places: SHOWN.map(kind => counts[kind]),
              flagged: counts.flagged,
              percent: approvedPercent(counts),
            },
          ]
        : [],
    )
    .sort((one, other) => one.name.localeCompare(other.name))
  // Tested after people without counts are dropped: five people of whom one has counts show no
  // card. It has to stay below useState, because React needs the same hooks to run on each render.
  if (people.length < 2) return null
  // Only undefined becomes a dash. A share of 0 is a real result and reads "0%".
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
            {people.slice(0, shown).map(({ id, name, days, places, flagged, percent }) => {
              // The bar in this row measures each place against the person's days. With 10 days
              // and places of 5, 3 and 1 the parts are 50%, 30% and 10% wide, and the last 10%
              // stays empty.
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
        {people.length > shown && (
          <MoreRows next={`${shown}`} more={async () => setShown(shown + PAGE_LENGTH)} />
        )}
      </div>
    </ChartCard>
  )
}
