import type { ConnectorsOverview } from '../../model/connectors/overview'
import type { ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { feedsOverview } from './calendar-feeds/feeds'
import { inboundOverview } from './inbound/inbound-key'
import { peopleCsvOverview } from './people-csv/people-files'
import { targetsOverview } from './targets/targets-overview'

/** Each connector tells its own part. */
export const connectorsOverview = (call: ReadCall): ConnectorsOverview => ({
  modules: ['people', ...companyDetails(call).modules],
  ...targetsOverview(call),
  ...inboundOverview(call),
  ...peopleCsvOverview(call),
  ...feedsOverview(call),
})
