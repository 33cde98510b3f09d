/*
 * Shows the statement page's heading, and registers its tour by importing it.
 */
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import './tour'

export function StatementPage() {
  return (
    <Page>
      <PageHeader title="Statement" desc="Every line of what was earned, and why." />
    </Page>
  )
}
