/*
 * Draws the Questions heading and registers that page's tour on import.
 */
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import './tour'

export function QuestionsPage() {
  return (
    <Page>
      <PageHeader title="Questions" desc="Questions about statements. Answer within 7 days." />
    </Page>
  )
}
