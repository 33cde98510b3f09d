/*
 * Lists the first companies it is given, with owner, dates, head count and a menu of actions. A
 * pending company gets an Approve button where the others show a badge for how far they came.
 * Clicking a name hands the id to the caller, which decides what opens.
 */
import type { OpsCompany } from '../../../model/operator/methods'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { Card, Row, Section } from '../../ui/layout'
import { EmptyState } from '../../ui/states'
import { CompanyActionsMenu } from '../companies/company-actions-menu'
import type { CompanyActions } from '../companies/use-company-actions'
import { opsDateTime } from '../formats'

/**
 * The aside spells this number out in its text, so change both together. It appears from the 13th
 * company on; with exactly 12 there is nothing more to point to.
 */
const SHOWN = 12

interface NewestCompaniesProps {
  /**
   * Must come newest first, because the rows are simply the first ones of this list and nothing is
   * sorted here.
   */
  companies: OpsCompany[]
  /**
   * Shared by all rows: while one action is busy, every Approve button here is disabled.
   */
  actions: CompanyActions
  /**
   * Gets the company's id, not the company.
   */
  onOpen(id: string): void
}

export const NewestCompanies = ({ companies, actions, onOpen }: NewestCompaniesProps) => (
  <Section
    title="Newest companies"
    tour="ops-newest"
    aside={companies.length > SHOWN && 'The 12 newest. Companies has them all.'}
  >
    {companies.length === 0 && <EmptyState title="No companies yet" body="New sign-ups show here." />}
    {companies.length > 0 && (
      <Card>
        {companies.slice(0, SHOWN).map(company => (
          <Row key={company.id} data-item="" className="flex-wrap">
            <div className="min-w-48 grow basis-0">
              <button
                type="button"
                data-focus={company.id}
                className="hit max-w-full truncate font-medium hover:underline"
                onClick={() => onOpen(company.id)}
              >
                {company.name}
              </button>
              <p className="break-words text-compact text-muted">
                {company.ownerEmail || 'No owner'} · started {opsDateTime(company.created)} · last seen{' '}
                {opsDateTime(company.lastSeen)} · {company.people}{' '}
                {company.people === 1 ? 'person' : 'people'}
              </p>
            </div>
            <div className="flex items-center gap-3 max-sm:w-full max-sm:justify-between">
              {company.status === 'pending' ? (
                <Button size="sm" disabled={Boolean(actions.busy)} onClick={() => actions.approve(company)}>
                  Approve
                </Button>
              ) : (
                <Badge tone={company.activated ? 'good' : 'neutral'}>{progressOf(company)}</Badge>
              )}
              <CompanyActionsMenu company={company} actions={actions} />
            </div>
          </Row>
        ))}
      </Card>
    )}
  </Section>
)

/**
 * The furthest step wins, so activated is asked first: an activated company reads 'Activated'
 * whatever verified says. Pending companies don't get here, as their row shows the button instead.
 */
function progressOf({ activated, verified }: OpsCompany) {
  if (activated) return 'Activated'
  return verified ? 'Not activated yet' : 'Owner not in yet'
}
