import type { CompanyModule } from '../company/details'
import type { CalendarFeed } from './calendar-feeds'
import type { InboundWebhook } from './inbound'
import type { PeopleCsvOverview } from './people-csv'
import type { AlertKind, ConnectorTarget, WebhookEventKind } from './targets'

/** How the company's connections stand: each of them adds what its card and its sheet show. */
export interface ConnectorsOverview
  extends TargetsOverview,
    InboundOverview,
    CalendarOverview,
    PeopleCsvOverview {
  /** the parts of the product that the company uses */
  modules: ConnectorModule[]
}

export type ConnectorModule = CompanyModule | 'people'

export interface TargetsOverview {
  webhooks: ConnectorTarget[]
  chats: ConnectorTarget[]
  /** what a webhook can send */
  events: WebhookEventKind[]
  /** what a chat can be told */
  kinds: AlertKind[]
}

export interface InboundOverview {
  inbound: InboundWebhook
}

export interface CalendarOverview {
  calendar: { feeds: CalendarFeed[] }
}
