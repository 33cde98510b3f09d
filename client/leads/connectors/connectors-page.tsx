import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { LeadFormsConnector } from './lead-forms-connector'
import { MetaAdsConnector } from './meta-ads-connector'

/** The services outside that Leads reads from. */
export const ConnectorsPage = () => (
  <Page width="read">
    <PageHeader title="Connectors" desc="Where leads and ad spend come in on their own." />
    <div className="grid grid-cols-1 gap-6">
      <MetaAdsConnector />
      <LeadFormsConnector />
    </div>
  </Page>
)
