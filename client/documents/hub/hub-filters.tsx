/*
 * Draws the row of filters above the document list. It holds no state: values come from the hub's
 * filter, and choices go back through change, or through setAdded for the dates. The view decides
 * which pickers are shown.
 */
import type { DocumentFilter, DocumentsBoot } from '../../../model/documents/hub'
import { Button } from '../../ui/button'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { PersonPicker } from '../../ui/pickers/person-picker'
import { ToolbarRow } from '../../ui/toolbar'
import type { Hub } from './use-hub'

const ADDED = ['all', 'today', 'week', '7d', '30d', 'month', 'lastmonth', 'quarter', 'fy']
/**
 * The picker works with string ids, while the filter holds a number of days, so the value is
 * converted on the way in and out.
 */
const WITHIN = [
  { id: '7', label: '7 days' },
  { id: '30', label: '30 days' },
  { id: '60', label: '60 days' },
  { id: '90', label: '90 days' },
  { id: '180', label: '6 months' },
]
const ORDERS = [
  { id: 'updated', label: 'Last changed' },
  { id: 'added', label: 'Newest added' },
  { id: 'expiry', label: 'Expiring soonest' },
  { id: 'name', label: 'Name A–Z' },
]

export function HubFilters({ hub, boot }: { hub: Hub; boot: DocumentsBoot }) {
  const { filter, change, show, added, setAdded } = hub
  // These defaults are only for show and are not written to the filter. With nothing chosen, the
  // expiring view shows 30 days sorted by expiry, and other views show the last changed first.
  const { view, type, person, within = 30, sort = view === 'expiring' ? 'expiry' : 'updated' } = filter
  const { shelf, module, link, from } = filter
  // Reads sort and within from the filter itself. The defaulted names above always hold a value,
  // so Clear would never go away. Shelf, module and link count too, though they have no picker
  // here.
  const isFiltered = [shelf, module, person, type, link, from, filter.sort, filter.within].some(Boolean)
  // An empty id stands for no choice and is passed on as undefined, which takes that filter away.
  return (
    <ToolbarRow>
      <FilterPicker
        label="Type"
        value={type ?? ''}
        options={[{ id: '', label: 'Any type' }, ...kindsByShelf(boot)]}
        onChange={id => change({ type: id || undefined })}
      />
      {boot.people.length > 1 && (
        <PersonPicker
          everyone="Anyone"
          people={boot.people}
          value={person ?? ''}
          onChange={id => change({ person: id || undefined })}
        />
      )}
      {view !== 'recent' && (
        <DateRangePicker label="Added" value={added} onChange={setAdded} presets={ADDED} />
      )}
      {view === 'expiring' && (
        <FilterPicker
          label="Expiring within"
          value={String(within)}
          options={WITHIN}
          onChange={days => change({ within: Number(days) })}
        />
      )}
      {view !== 'withdrawn' && (
        <FilterPicker
          label="Sort"
          value={sort}
          options={ORDERS}
          onChange={id => change({ sort: id as DocumentFilter['sort'] })}
        />
      )}
      {isFiltered && (
        <Button variant="ghost" size="sm" onClick={() => show({ view })}>
          Clear
        </Button>
      )}
    </ToolbarRow>
  )
}

/**
 * Goes shelf by shelf, so options follow the order of the shelves. A kind whose shelf is not
 * listed does not appear.
 */
const kindsByShelf = ({ shelves, kinds }: DocumentsBoot) =>
  shelves.flatMap(({ key }) =>
    kinds.filter(({ shelf }) => shelf === key).map(({ key, label }) => ({ id: key, label })),
  )
