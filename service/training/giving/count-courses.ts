import { addDays, todayBd } from '../../../model/dates'
import type { CourseInsights } from '../../../model/insights/people-insights'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { Assignments } from './assignments'

/** How far people got with the courses that they were given; nothing where they have none. */
export function countCourses(call: ReadCall, people: string[]): CourseInsights | undefined {
  const where = { person: { in: people }, removedAt: '' }
  const assignments = call.records(Assignments)
  const states = assignments.totals(['status'], { where })
  const all = sumOf(states, ({ count }) => count)
  if (!all) return undefined
  const done = states.find(({ status }) => status === 'Passed')?.count ?? 0
  // no day at all is an empty text
  const due = { from: '1', to: addDays(todayBd(call.now), -1) }
  return { done, open: all - done, overdue: assignments.count({ ...where, due, status: { not: 'Passed' } }) }
}
