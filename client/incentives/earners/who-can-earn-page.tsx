/*
 * Puts the eligibility list on a page of its own, with history, as `compact` stays off; the bare
 * import registers the tour.
 */
import './tour'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EligibilityList } from './eligibility-list'

export const WhoCanEarnPage = () => (
  <Page>
    <PageHeader title="Who can earn" desc="Only people switched on here earn from any scheme." />
    <EligibilityList />
  </Page>
)
