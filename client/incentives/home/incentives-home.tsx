import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import './tour'

export function IncentivesHome() {
  return (
    <Page>
      <PageHeader title="Incentives" desc="Commission, bonuses and contests, worked out every month." />
    </Page>
  )
}
