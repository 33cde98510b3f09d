/*
 * Shows companies that wait for approval, each with a button to approve and one to reject. It
 * renders the list in the order given and leaves the work to the actions passed in, whose busy
 * value comes back to disable the buttons.
 */
import type { OpsCompany } from '../../../model/operator/methods'
import { Button } from '../../ui/button'
import { Card, Row, Section } from '../../ui/layout'
import { Spinner } from '../../ui/spinner'
import { useGrowingList } from '../../ui/use-growing-list'
import type { CompanyActions } from '../companies/use-company-actions'
import { opsDateTime } from '../formats'

interface ApprovalQueueProps {
  /**
   * Expected to hold only waiting companies, since the status isn't checked here. The caller
   * filters them and leaves the queue out when there are none.
   */
  companies: OpsCompany[]
  /**
   * Any busy value disables the buttons of every row, so a second decision can't be started here
   * during the first. The spinner appears only in the row whose id equals that value.
   */
  actions: CompanyActions
}

export function ApprovalQueue({ companies, actions }: ApprovalQueueProps) {
  // Only the shown part is rendered, with end placed below the card. The heading counts the full
  // list, so it can name more companies than there are rows.
  const { shown, end } = useGrowingList(companies)
  return (
    <Section
      title="Waiting for approval"
      aside={`${companies.length} ${companies.length === 1 ? 'company' : 'companies'}`}
    >
      <Card>
        {shown.map(company => (
          <Row key={company.id} data-item="" className="flex-wrap">
            <div data-focus={company.id} tabIndex={-1} className="min-w-48 grow">
              <p className="font-medium">{company.name}</p>
              <p className="break-words text-compact text-muted">
                {company.ownerEmail || 'No owner'} · signed up {opsDateTime(company.created)}
              </p>
            </div>
            <div className="flex gap-2">
              <Button
                size="sm"
                variant="outline"
                disabled={Boolean(actions.busy)}
                onClick={() => actions.reject(company)}
              >
                Reject
              </Button>
              <Button size="sm" disabled={Boolean(actions.busy)} onClick={() => actions.approve(company)}>
                {actions.busy === company.id && <Spinner />}
                Approve
              </Button>
            </div>
          </Row>
        ))}
      </Card>
      {end}
    </Section>
  )
}
