/** The Google account whose calendar holds the company's interviews. */
export interface GcalState extends GcalOptions {
  /** our app at Google is set up here: without it nobody can connect */
  ready: boolean
  connected: boolean
  /** Google ended the connection, as after a new password */
  broken: boolean
  /** this and the other times are moments, or empty */
  brokenAt: string
  account: string
  connectedBy: string
  connectedAt: string
  lastUsedAt: string
  lastError: string
  lastErrorAt: string
}

export interface GcalOptions {
  /** `primary` for the account's main calendar */
  calendarId: string
  /** makes a meeting link for interviews by video */
  meet: boolean
  /** Google mails the guests as well */
  notifyGuests: boolean
  inviteCandidate: boolean
}

export interface GcalCalendar {
  id: string
  name: string
  primary: boolean
}

export interface GcalTest {
  /** how long it took */
  ms: number
  deleted: boolean
  /** a link was asked for */
  meet: boolean
  /** may be empty, like the event's page */
  meetLink: string
  htmlLink: string
  status: GcalState
}

export interface GoogleCalendarMethods {
  'connectors.gcal.get'(): GcalState
  /** Google's page, where somebody lets us into their calendar */
  'connectors.gcal.startUrl'(): { url: string }
  /** with what the way back brought, once */
  'connectors.gcal.finish'(claim: string): GcalState
  'connectors.gcal.calendars'(): GcalCalendar[]
  'connectors.gcal.save'(options: Partial<GcalOptions>): GcalState
  /** makes an event, and deletes it again */
  'connectors.gcal.test'(): GcalTest
  'connectors.gcal.disconnect'(): GcalState
}

/** Why somebody is back from Google without a connection. */
export const GCAL_ERRORS = {
  cancelled: "Google Calendar wasn't connected: the sign-in was cancelled.",
  scope: "Tick the calendar box on Google's screen, or VexoKX can't add interviews.",
  expired: 'That took too long. Press Connect again.',
  state: "That sign-in link isn't valid. Press Connect again.",
  forbidden: 'Only owners and People admins can connect Google Calendar.',
  setup: "Google sign-in isn't set up on this server yet.",
  rate: 'Too many tries. Wait a few minutes.',
  google: "Google didn't finish the sign-in. Try again.",
}
export type GcalError = keyof typeof GCAL_ERRORS
