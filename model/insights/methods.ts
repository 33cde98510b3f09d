import type { Traits } from '../traits'
import type { PeopleInsights } from './people-insights'

export interface InsightsMethods {
  'insights.people'(question: InsightsQuestion): PeopleInsights
  /** Days of leave that carry over and are still to take, by all whom the viewer may count; null where none carries over. */
  'insights.leaveOwed'(): number | null
}

export const insightTraits = {
  'insights.people': 'read',
  'insights.leaveOwed': 'read',
} as const satisfies Traits<InsightsMethods>

export interface InsightsQuestion {
  /** how many months back */
  months: number
  /** empty for everybody the viewer may count */
  team?: string | undefined
  /** days of attendance to count, in place of the last 30 */
  att?: { from: string; to: string } | undefined
  /** as Home shows it at once: without who was absent or late, and without the leave that is owed to everybody */
  brief?: boolean | undefined
  /** only who is here, came and went: attendance takes most of the time */
  heads?: boolean | undefined
}
