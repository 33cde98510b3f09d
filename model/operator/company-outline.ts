import type { CompanyState } from '../company/details'

/** What those who run VexoKX know of a company without opening it. */
export interface CompanyOutline {
  name: string
  state: CompanyState
  /** moments; the last one within the hour, empty while nobody came */
  created: string
  lastSeen: string
  size: string
  heard: string
  /** the founder first */
  owners: { name: string; email: string }[]
  /** addresses of operators among them, each proved by signing in with it */
  operators: string[]
  people: number
  /** of those, who can sign in; older notes don't tell it */
  active?: number
  /** an owner opened the app, with an address they proved */
  verified: boolean
  /** it did one real thing: invited somebody, added a lead, or finished the welcome */
  activated: boolean
  devices: DeviceOutline
  /** the Google account whose calendar it writes into; missing where none is connected */
  calendarAccount?: string
}

export interface DeviceOutline {
  /** people with one at least */
  reached: number
  android: number
  ios: number
  web: number
  lastOk: string
  /** messages on their way; the oldest since when */
  waiting: number
  retrying: number
  oldest: string
  /** of those that get nothing now, by what is in the way */
  failing: { code: string; count: number; why: string; fix: string; isOurs: boolean }[]
}
