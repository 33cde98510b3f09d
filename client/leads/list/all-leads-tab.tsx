/*
 * Lists the open leads that pass the filter and the search, and lets somebody tick several to
 * assign them. The filter lives here, while the search text and the ticks belong to the caller.
 * `filterLeads` turns all of `leads` into `shown`, on which the count, the heading row, the list
 * and the bar for ticked leads rest. Pressing Assign in that bar puts the ticked ids into
 * `assigning`, which opens the dialog; once the dialog is done, picking stops.
 */
import { useState } from 'react'
import type { Lead } from '../../../model/leads/lead'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { Card } from '../../ui/layout'
import { PicksBar } from '../../ui/picks-bar'
import { EmptyState } from '../../ui/states'
import { useKeptState } from '../../ui/use-kept-state'
import { VirtualList } from '../../ui/virtual-list'
import { AssignDialog } from '../assign/assign-dialog'
import { useLeads } from '../data/leads-data'
import { AllLeadsFilters } from './all-leads-filters'
import { activeFilters, filterLeads, type LeadFilter, noFilter, OWNERS } from './filter-leads'
import { LeadSearchBox } from './lead-search-box'
import { OpenLeadsHead, PickableLeadRow } from './pickable-lead-row'
import { ToCustomers } from './to-customers'
import type { TickedLeads } from './use-ticked-leads'

interface AllLeadsTabProps {
  /** open ones */
  leads: Lead[]
  /**
   * Kept apart from the filter, so clearing the filters leaves the search as it was.
   */
  typed: string
  onType(typed: string): void
  ticked: TickedLeads
}

/** Every open lead, to find one, or to tick several and hand them over. */
export function AllLeadsTab({ leads, typed, onType, ticked }: AllLeadsTabProps) {
  const { me, journey } = useLeads()
  // `noFilter` is handed over uncalled, as the maker of the starting value.
  const [filter, setFilter] = useKeptState<LeadFilter>('leads.all.filter', noFilter)
  // The ids that the dialog is about; undefined while there is no dialog.
  const [assigning, setAssigning] = useState<string[]>()
  const canAssign = me.admin || me.assigner
  const shown = filterLeads(journey, leads, filter, typed)
  const active = activeFilters(filter)

  // Takes a part of the filter or a whole one, as when the filters are cleared. Ticks are dropped
  // on a change of owner, date, source or phase, as the ticked leads might no longer be among
  // those shown.
  const change = (changed: Partial<LeadFilter>) => {
    // The test below asks whether the key is there, not whether it is true. Going back from hot to
    // any therefore keeps the ticks, and so does clearing the filters, since `noFilter()` has a
    // `hot` as well.
    setFilter(was => ({ ...was, ...changed }))
    // whoever narrows down to the hot ones goes on picking
    if (!('hot' in changed)) ticked.clear()
  }
  // The count is a status, so screen readers hear it change as filters do. It is left out if there
  // are no open leads at all, where the empty state says enough.
  return (
    <>
      <div className="sticky top-0 z-10 -mx-2 mb-3 grid grid-cols-1 gap-3 bg-background px-2 py-2">
        <LeadSearchBox typed={typed} onType={onType} />
        <AllLeadsFilters leads={leads} filter={filter} onChange={change} onClear={() => change(noFilter())} />
      </div>
      {leads.length > 0 && (
        <p role="status" className="num mb-2 text-compact text-muted">
          {plural(shown.length, 'lead')}
          {active > 0 && ' match your filters'}
        </p>
      )}
      {shown.length > 0 ? (
        <Card className="overflow-visible">
          <OpenLeadsHead shown={shown} ticked={ticked} canAssign={canAssign} />
          <VirtualList
            divided
            animate={false}
            items={shown}
            keyOf={({ id }) => id}
            estimate={72}
            render={lead => <PickableLeadRow lead={lead} ticked={ticked} canAssign={canAssign} />}
          />
        </Card>
      ) : (
        <EmptyState {...emptyText(leads.length, filter)} action={<ToCustomers />} />
      )}
      {ticked.isPicking && <TickedBar shown={shown} ticked={ticked} onAssign={setAssigning} />}
      <DialogFor value={assigning}>
        {(ids, open) => (
          <AssignDialog open={open} ids={ids} onClose={() => setAssigning(undefined)} onDone={ticked.stop} />
        )}
      </DialogFor>
    </>
  )
}

/**
 * `all` is the number of leads before filtering, which tells an empty company from a filter that
 * is too narrow. With 12 open leads, everyone as owner and a search that fits none, the answer is
 * "No leads match".
 */
function emptyText(all: number, { owner }: LeadFilter) {
  if (!all) return { title: 'No open leads yet', body: 'Leads from your ads, website and team land here.' }
  return owner === OWNERS.nobody
    ? { title: 'Nothing left to assign', body: 'Every open lead has an owner.' }
    : { title: 'No leads match', body: 'Try another filter or clear the search.' }
}

interface TickedBarProps {
  shown: Lead[]
  ticked: TickedLeads
  onAssign(ids: string[]): void
}

function TickedBar({ shown, ticked, onAssign }: TickedBarProps) {
  const { ids } = ticked
  // All and None work on the leads that are shown now, whereas the count and Assign go by every
  // ticked id.
  const all = shown.map(({ id }) => id)
  // The class `contents` gives this wrapper no box of its own, so it adds the role and the label
  // without changing how the bar is laid out. Assign is disabled at zero ticks, so the dialog
  // isn't opened from here with an empty list.
  return (
    <div role="toolbar" aria-label="Ticked leads" className="contents">
      <PicksBar
        text={ids.length ? `${ids.length} ticked` : 'None ticked'}
        clear="Cancel"
        onClear={ticked.stop}
      >
        <Button variant="outline" onClick={() => ticked.toggleAll(all)}>
          {ticked.isWhole(all) ? 'None' : 'All'}
        </Button>
        <Button disabled={!ids.length} onClick={() => onAssign(ids)}>
          {ids.length ? `Assign ${ids.length}…` : 'Assign…'}
        </Button>
      </PicksBar>
    </div>
  )
}
