/*
 * Draws the heading of the Statements page; importing './tour' registers its tour as a side
 * effect.
 */
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import './tour'

export function StatementsPage() {
  return (
    <Page>
      <PageHeader title="Statements" desc="What each person earned. Approve after the month ends." />
    </Page>
  )
}
