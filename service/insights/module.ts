/*
 * Offers the insights to the rest of the service as two methods for managers, next to the skills
 * and a report. A question is checked against its schema before peopleInsights runs: one to 24
 * whole months, the rest optional.
 */
import { z } from 'zod'
import type { InsightsMethods } from '../../model/insights/methods'
import { as, DAY } from '../kernel/arguments'
import { type MethodsOf, read } from '../kernel/method'
import type { Module } from '../kernel/module'
import { leaveOwedToStaff, peopleInsights } from './people-insights'
import { skills } from './skills'

const methods: MethodsOf<InsightsMethods> = {
  'insights.people': read({
    title: 'See People insights',
    may: { area: 'insights', role: 'manager' },
    takes: [
      as(
        'question',
        z.object({
          months: z.number().int().min(1).max(24),
          team: z.string().max(120).optional(),
          att: z.object({ from: DAY, to: DAY }).optional(),
          brief: z.boolean().optional(),
          heads: z.boolean().optional(),
        }),
      ),
    ],
    run: peopleInsights,
  }),
  'insights.leaveOwed': read({
    title: 'See how much leave people have left',
    may: { area: 'insights', role: 'manager' },
    takes: [],
    oneByOne: true,
    run: leaveOwedToStaff,
  }),
}

export const insights: Module = {
  name: 'insights',
  methods,
  // The result is dropped: the call is made for what stays remembered after it, such as the
  // tallies of days that are over.
  readAhead: call => void peopleInsights(call, { months: 12 }),
  skills,
  reports: { 'insights.people': 'People insights' },
}
