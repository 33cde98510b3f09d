import type { WorkWeek } from './work-week'

export const AD_SOURCES = ['Facebook ads', 'Instagram ads', 'Google ads', 'Boosted post', 'Events', 'Other']

export interface AdSpendLine {
  row: string
  /** its first day */
  week: string
  source: string
  adform: string
  /** whole taka */
  spend: number
  /** a name */
  by: string
  /** it was read from the ad platform */
  from?: 'Meta' | undefined
}

export type AdSpendChange = Pick<AdSpendLine, 'week' | 'source' | 'adform' | 'spend'> & {
  row?: string | undefined
  remove?: true | undefined
}

export interface AdSpendList {
  rows: AdSpendLine[]
  /** something was ever noted, if not in the days asked for */
  hasAny: boolean
  /** of the leads that came in during each of these weeks, without those that sellers found themselves */
  came: { week: string; leads: number; customers: number }[]
  week: WorkWeek
  meta: { connected: boolean; lastSync: string }
}
