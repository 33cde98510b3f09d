/*
 * Offers the hours reports and the attendance record as three read calls that ask for the role of
 * member. Arguments are described here and then handed on to the functions that do the counting;
 * whose figures a caller gets is narrowed there, not here.
 */
import { z } from 'zod'
import type { HoursMethods } from '../../../model/time/hours'
import { HOURS_ORDERS } from '../../../model/time/hours-order'
import { as, DAY, id, PAGE } from '../../kernel/arguments'
import { type MethodsOf, read } from '../../kernel/method'
import { hoursPeople, hoursReport } from './hours-report'
import { personRecord } from './person-record'

const NAME = z.string().max(120)
const QUERY = z.object({
  period: z.enum(['week', 'month', 'custom']),
  at: DAY.or(z.literal('')),
  from: DAY.or(z.literal('')),
  to: DAY.or(z.literal('')),
  dept: NAME,
  team: NAME,
  personId: NAME,
  among: z.array(NAME).max(20_000).optional(),
})

/**
 * An empty date passes `QUERY`, so this asks for those that the period needs: both ends of a
 * custom one, or `at`, the day whose week or month is meant.
 */
const ASKED = as(
  'period',
  QUERY.refine(({ period, at, from, to }) => (period === 'custom' ? from && to : at)),
)

export const hoursMethods: MethodsOf<HoursMethods> = {
  'time.hours.people': read({
    title: "Compare people's hours with those expected",
    may: { area: 'time', role: 'member' },
    takes: [
      ASKED,
      as('order', z.object({ by: z.enum(HOURS_ORDERS), down: z.boolean() })),
      as('asked', z.object(PAGE)),
    ],
    run: hoursPeople,
  }),
  'time.hours': read({
    title: 'Compare hours worked with hours expected',
    may: { area: 'time', role: 'member' },
    takes: [ASKED],
    oneByOne: true,
    run: hoursReport,
  }),
  'time.person.record': read({
    title: "See somebody's attendance record",
    may: { area: 'time', role: 'member' },
    takes: [id('person'), as('period', z.object({ from: DAY, to: DAY }).nullish())],
    // A period left out arrives as undefined and is passed on as null.
    run: (call, person, period) => personRecord(call, person, period ?? null),
  }),
}
