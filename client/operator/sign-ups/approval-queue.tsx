import type { OpsCompany } from '../../../model/operator/methods'
import { Button } from '../../ui/button'
import { Card, Row, Section } from '../../ui/layout'
import { Spinner } from '../../ui/spinner'
import type { CompanyActions } from '../companies/use-company-actions'
import { opsDateTime } from '../formats'

export const ApprovalQueue = ({
  companies,
  actions,
}: {
  companies: OpsCompany[]
  actions: CompanyActions
}) => (
  <Section
    title="Waiting for approval"
    aside={`${companies.length} ${companies.length === 1 ? 'company' : 'companies'}`}
  >
    <Card>
      {companies.map(company => (
        <Row key={company.id} className="flex-wrap">
          <div className="min-w-48 grow">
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
  </Section>
)
