import './calendar-feed/tour'
import './google-calendar/tour'
import './inbound/tour'
import './lead-sources/tour'
import './people-csv/tour'
import './targets/tours'
import { calendarFeed } from './calendar-feed/calendar-feed'
import type { Connections, ConnectorEntry } from './connector'
import { googleCalendar } from './google-calendar/google-calendar'
import { incomingWebhook } from './inbound/incoming-webhook'
import { gmail } from './lead-sources/gmail'
import { leadForms } from './lead-sources/lead-forms'
import { metaAds } from './lead-sources/meta-ads'
import { websiteForm } from './lead-sources/website-form'
import { peopleCsv } from './people-csv/people-csv'
import { googleChat, slack } from './targets/chat-connectors'
import { make, n8n, webhook, zapier } from './targets/webhook-connectors'

/** All connectors, in the order of their cards. */
const CONNECTORS: ConnectorEntry[] = [
  ...[websiteForm, gmail, leadForms, metaAds, incomingWebhook],
  ...[zapier, make, n8n, webhook],
  ...[googleCalendar, calendarFeed, slack, googleChat],
  peopleCsv,
]

/** Those that the company has a use for; without the overview, which only owners get, the one that People admins connect. */
export const connectorCatalogue = ({ overview }: Connections) =>
  overview ? CONNECTORS.filter(({ module }) => overview.modules.includes(module)) : [googleCalendar]
