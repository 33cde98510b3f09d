import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import './tour'

export function WhoCanEarnPage() {
  return (
    <Page>
      <PageHeader title="Who can earn" desc="Only people switched on here earn from any scheme." />
    </Page>
  )
}
