import type { ConnectorsOverview } from './overview'

/** A private link at which calendars read the company's deadlines. */
export interface CalendarFeed {
  id: string
  scope: FeedScope
  /** the full name of whoever made it */
  by: string
  /** the reader made it: another one takes its place */
  own: boolean
  /** by which people know the link again */
  end: string
  createdAt: string
  /** when a calendar last read it; empty for never */
  lastFetchAt: string
  /** it ended as a copy of VexoKX was brought back: calendars need a new one */
  stopped: boolean
}

export const FEED_SCOPES = ['all', 'mine'] as const
/** every open task, or those that whoever made the link owns */
export type FeedScope = (typeof FEED_SCOPES)[number]

/** The same address for each kind of calendar. */
export interface NewCalendarFeed {
  url: string
  webcal: string
  google: string
}

export interface CalendarFeedMethods {
  /** the link is told here alone, and takes the place of the one that the caller made before for the same tasks */
  'connectors.cal.create'(scope: FeedScope): { overview: ConnectorsOverview; feed: NewCalendarFeed }
  'connectors.cal.revoke'(feed: string): ConnectorsOverview
  /** what a calendar gets at the link */
  'connectors.cal.read'(key: string): string
}
