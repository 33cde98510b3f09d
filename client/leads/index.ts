export { LeadFormsConnector } from './connectors/lead-forms-connector'
export { MetaAdsConnector } from './connectors/meta-ads-connector'
