import { useState } from 'react'
import type { HoursPerson } from '../../../model/time/hours'
import type { TimePolicy } from '../../../model/time/policy'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { useGrowingList } from '../../ui/use-growing-list'
import { EveryoneList } from './everyone-list'
import { inOrder, PHONE_SORTS, type Sort, type SortKey } from './everyone-order'
import { EveryoneTable } from './everyone-table'
import type { Span } from './record/record-downloads'

interface EveryoneProps {
  people: HoursPerson[]
  policy: TimePolicy
  span: Span
  onOpen(person: string): void
}

/** Everybody's figures, in the order of any of them. */
export function Everyone({ people, policy, span, onOpen }: EveryoneProps) {
  const [sort, setSort] = useState<Sort>({ by: 'flags', down: true })
  const { shown, end } = useGrowingList(people.toSorted(inOrder(sort)))
  const sortBy = (by: SortKey) =>
    setSort(now => (now.by === by ? { by, down: !now.down } : { by, down: by !== 'name' }))
  if (!people.length) return null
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
      <EveryoneTable people={shown} sort={sort} onSort={sortBy} span={span} onOpen={onOpen} />
      <EveryoneList people={shown} policy={policy} span={span} onOpen={onOpen} />
      {end}
    </section>
  )
}
