/*
 * Lists the companies for operators, narrowed by the search text and two pickers. The filters live
 * in local state and are applied afresh on each render to the list in overview; the result goes
 * through useGrowingList, which gives the rows to draw and an end element to put below them.
 * Opening a company is left to onOpen, and the other work to the shared actions object that the
 * row menus call.
 */
import { useDeferredValue, useState } from 'react'
import type { OpsCompany, OpsOverview } from '../../../model/operator/methods'
import { Badge } from '../../ui/badge'
import { Card, Row } from '../../ui/layout'
import { StaggerItem, StaggerList } from '../../ui/motion'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { SearchField } from '../../ui/search-field'
import { EmptyState } from '../../ui/states'
import { ToolbarRow } from '../../ui/toolbar'
import { useGrowingList } from '../../ui/use-growing-list'
import { opsDateTime } from '../formats'
import { CompanyActionsMenu } from './company-actions-menu'
import { COMPANY_STATUS_LABELS } from './company-status-labels'
import type { CompanyActions } from './use-company-actions'

interface CompaniesTabProps {
  overview: OpsOverview
  actions: CompanyActions
  onOpen(id: string): void
}

export function CompaniesTab({ overview: { companies }, actions, onOpen }: CompaniesTabProps) {
  // The field shows this value at once, while the filter follows the deferred copy of it.
  const [search, setSearch] = useState('')
  const [state, setState] = useState('all')
  const [seen, setSeen] = useState('any')
  // to draw what was found takes longer than to type the next letter
  const wanted = useDeferredValue(search).toLowerCase()
  // Name and owners are joined into one lowercased text, so a search for "ann" finds a company
  // called Annex as well as one owned by Joanna. A company must pass all the conditions.
  const found = companies.filter(
    company =>
      `${company.name} ${company.owners}`.toLowerCase().includes(wanted) &&
      (state === 'all' || company.state === state) &&
      wasSeen(company, seen),
  )
  const { shown, end } = useGrowingList(found)
  const waiting = companies.filter(company => company.state === 'pending').length
  // The list's key is made of the filters, so a change to one of them mounts the list anew instead
  // of reusing the old rows. It takes the deferred text, and so changes together with the rows and
  // not with the typing. Only the first row carries the tour anchor, as a tour step needs one
  // place to point at.
  return (
    <>
      <SearchField
        label="Search companies or owners"
        tour="ops-search"
        className="mb-3"
        value={search}
        onChange={setSearch}
      />
      <ToolbarRow>
        <FilterPicker
          label="State"
          value={state}
          onChange={setState}
          options={[
            { id: 'all', label: 'All', n: companies.length },
            { id: 'pending', label: 'Waiting for approval', n: waiting },
          ]}
        />
        <FilterPicker label="Last seen" value={seen} onChange={setSeen} options={LAST_SEEN} />
      </ToolbarRow>
      <div className="mt-3">
        {found.length === 0 && <EmptyState title="No companies match" body="Try another name or filter." />}
        {found.length > 0 && (
          <Card>
            <StaggerList key={`${wanted} ${state} ${seen}`}>
              {shown.map((company, index) => (
                <StaggerItem
                  key={company.id}
                  data-item=""
                  {...(index === 0 && { 'data-tour': 'ops-company' })}
                >
                  <Row className={index ? 'border-t!' : ''}>
                    <CompanyLine company={company} onOpen={onOpen} />
                    {company.status !== 'active' && (
                      <Badge tone={COMPANY_STATUS_LABELS[company.status].tone}>
                        {COMPANY_STATUS_LABELS[company.status].short}
                      </Badge>
                    )}
                    <CompanyActionsMenu company={company} actions={actions} />
                  </Row>
                </StaggerItem>
              ))}
            </StaggerList>
          </Card>
        )}
      </div>
      {end}
    </>
  )
}

/**
 * The name is the button that opens the company. Its data-focus holds the company's id, the same
 * id that is given to focusAfterRemove when a company is acted on.
 */
function CompanyLine({ company, onOpen }: { company: OpsCompany; onOpen(id: string): void }) {
  const { id, name, owners, people, lastSeen } = company
  return (
    <div className="min-w-0 grow">
      <button
        type="button"
        data-focus={id}
        className="hit max-w-full truncate font-medium hover:underline"
        onClick={() => onOpen(id)}
      >
        {name}
      </button>
      <p className="text-compact text-muted">
        {owners || 'No owner'} · {people} {people === 1 ? 'person' : 'people'} · last seen{' '}
        {opsDateTime(lastSeen)}
      </p>
    </div>
  )
}

/**
 * The ids are what wasSeen compares against, so the two must change together; an id it doesn't
 * know lets a company through, as any does.
 */
const LAST_SEEN = [
  { id: 'any', label: 'Any time' },
  { id: 'week', label: 'In the last 7 days' },
  { id: 'month', label: 'In the last 30 days' },
  { id: 'not', label: 'Not in 30 days' },
]

function wasSeen({ lastSeen }: OpsCompany, when: string) {
  // Whole days since the last visit, rounded down: 86,400,000 is the milliseconds in a day, so 8.5
  // days ago gives 8, which fails week but passes month. A company never seen gets 9999, which
  // puts it under not and outside week and month.
  const days = lastSeen ? Math.floor((Date.now() - Date.parse(lastSeen)) / 86_400_000) : 9999
  if (when === 'week') return days <= 7
  if (when === 'month') return days <= 30
  // Any passes on the first half. Not is the exact opposite of month: 30 days is still month, 31
  // is not.
  return when !== 'not' || days > 30
}
