/*
 * Holds the sort order and gives it to useHoursPeople with the query, so the rows are never
 * re-sorted here. The table and the list receive the same people. Table headings change the order
 * through sortBy, while the narrow-screen picker sets a whole entry of PHONE_SORTS.
 */
import { useState } from 'react'
import type { HoursQuery } from '../../../model/time/hours'
import type { HoursOrder } from '../../../model/time/hours-order'
import type { TimePolicy } from '../../../model/time/policy'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { EveryoneList } from './everyone-list'
import { PHONE_SORTS } from './everyone-order'
import { EveryoneTable } from './everyone-table'
import type { Span } from './record/record-downloads'
import { useHoursPeople } from './use-hours-people'

interface EveryoneProps {
  query: HoursQuery
  policy: TimePolicy
  span: Span
  onOpen(person: string): void
}

/** Everybody's figures, in the order of any of them. */
export function Everyone({ query, policy, span, onOpen }: EveryoneProps) {
  const [sort, setSort] = useState<HoursOrder>({ by: 'flags', down: true })
  const { items: people, next, more, error, reload } = useHoursPeople(query, sort)
  // Pressing the heading in force flips it; a new one starts from the highest, except the name,
  // which starts ascending. From flags, a press on late gives late descending, and a second press
  // late ascending.
  const sortBy = (by: HoursOrder['by']) =>
    setSort(now => (now.by === by ? { by, down: !now.down } : { by, down: by !== 'name' }))
  // Missing people means loading or failure; an empty array is a real answer and hides the
  // section.
  if (!people) return <NotLoaded rows={8} error={error} retry={reload} />
  if (!people.length) return null
  // The picker matches by figure alone, so a choice also brings that entry's direction. An id
  // without an entry keeps the current sort.
  return (
    <section>
      <header className="mb-3 flex flex-wrap items-end gap-x-4 gap-y-2">
        <div className="min-w-0 grow basis-64">
          <h2 className="font-semibold text-base">Everyone in this view</h2>
          <p className="text-compact text-muted">
            Tap a person for their record. Download or print anyone's days for this period from their row.
          </p>
        </div>
        <FilterPicker
          className="md:hidden"
          label="Sort"
          value={sort.by}
          options={PHONE_SORTS.map(({ by, label }) => ({ id: by, label }))}
          onChange={by => setSort(PHONE_SORTS.find(one => one.by === by) ?? sort)}
        />
      </header>
      <EveryoneTable people={people} sort={sort} onSort={sortBy} span={span} onOpen={onOpen} />
      <EveryoneList people={people} policy={policy} span={span} onOpen={onOpen} />
      <MoreRows next={next} more={more} ask="Show more people" />
    </section>
  )
}
