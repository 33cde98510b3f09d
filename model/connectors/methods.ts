import type { ServiceMessage } from '../kernel/service-message'
import type { Traits } from '../traits'
import type { CalendarFeedMethods } from './calendar-feeds'
import type { GoogleCalendarMethods } from './google-calendar'
import type { ConnectorsOverview } from './overview'
import type { PeopleCsvMethods } from './people-csv'
import type { TargetDelivery, TargetSave, TargetTest } from './targets'

export interface ConnectorMethods extends GoogleCalendarMethods, CalendarFeedMethods, PeopleCsvMethods {
  'connectors.overview'(): ConnectorsOverview
  /** a new webhook's `secret` is told here alone */
  'connectors.target.save'(target: TargetSave): ConnectorsOverview & { saved: string; secret?: string }
  'connectors.target.delete'(target: string): ConnectorsOverview
  /** sends a sample, once */
  'connectors.target.test'(target: string): TargetTest & { overview: ConnectorsOverview }
  /** the last of them, newest first */
  'connectors.target.log'(target: string): TargetDelivery[]
  'connectors.delivery.retry'(delivery: string): void
  /** the old one is good for nothing from then on */
  'connectors.webhook.rollSecret'(target: string): { secret: string }
  /** the whole `key` is told here alone, and takes the place of the one before */
  'connectors.inbound.rotate'(): { key: string; overview: ConnectorsOverview }
  'connectors.inbound.off'(): ConnectorsOverview
  /** does what one of the company's own tools asks for, and answers what was made */
  'connectors.inbound.take'(key: string, message: ServiceMessage): { made?: object }
}

export const connectorTraits = {
  'connectors.people.check': 'read anew',
  'connectors.target.log': 'read anew',
  'connectors.cal.read': 'read anew',
} as const satisfies Traits<ConnectorMethods>
