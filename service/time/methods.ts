/*
 * Builds the table of calls that the time area answers. Calls that concern the area as a whole are
 * written out here, with the shapes of what they take; the others are spread in from its parts.
 * Each written entry says who may use it and what it takes, and its run hands the work on to
 * settings, policy or the list of what waits.
 */
import { z } from 'zod'
import { LONGEST_PAGE } from '../../model/page'
import type { TimeMethods } from '../../model/time/methods'
import { boundsOf, type PolicyCheck, policyKeys, type TimePolicy } from '../../model/time/policy'
import { MOST_OFFICES } from '../../model/time/settings'
import type { WaitingSort } from '../../model/waiting'
import { as, DAY } from '../kernel/arguments'
import { change, type MethodsOf, read } from '../kernel/method'
import { listWaiting } from '../kernel/waits'
import { attendanceMethods } from './attendance/attendance-methods'
import { forgetPositionsLater } from './attendance/forget-positions'
import { punchMethods } from './attendance/punch-methods'
import { timeBoot } from './boot'
import { deductionMethods } from './deductions/deduction-methods'
import { holidayMethods } from './holidays/holiday-methods'
import { hoursMethods } from './hours/hours-methods'
import { leaveMethods } from './leave/leave-methods'
import { fitFirstPattern } from './patterns/first-patterns'
import { patternMethods } from './patterns/pattern-methods'
import { placeMethods } from './places/place-methods'
import { policy } from './policy'
import { closeDaysLater } from './reviews/review-jobs'
import { reviewMethods } from './reviews/review-methods'
import { scheduleMethods } from './schedule/schedule-methods'
import { changeTimeSettings, timeSettings } from './settings'
import { warningMethods } from './warnings/warning-methods'

/**
 * The name is trimmed before its length is checked, so one of blanks alone fails. The radius goes
 * in steps of 50: 150 passes, 120 doesn't.
 */
const OFFICE = z.object({
  id: z.string().optional(),
  name: z.string().trim().min(1).max(80),
  lat: z.number().min(-90).max(90),
  lng: z.number().min(-180).max(180),
  radius: z.number().int().min(50).max(1000).multipleOf(50),
})
/**
 * Every field may be left out, so a save can send just what changes, but a field with an unknown
 * name is refused.
 */
const SETTINGS = z
  .strictObject({
    weeklyOff: z.array(z.number().int().min(0).max(6)).max(7),
    country: z.string().max(2),
    attendanceOn: z.boolean(),
    attendanceFrom: DAY,
    overtimeOn: z.boolean(),
    latesPerDay: z.literal([0, 2, 3, 4, 5]),
    autoAsk: z.boolean(),
    autoAskLocation: z.boolean(),
    settlingIn: z.boolean(),
    scheduleAll: z.boolean(),
    schedulePendingToPeers: z.boolean(),
    setupDone: z.boolean(),
    requirePlaces: z.array(z.enum(['home', 'office'])).max(2),
    homeApprovers: z.enum(['owners', 'managers']),
    approxOk: z.boolean(),
    offices: z.array(OFFICE).max(MOST_OFFICES),
    locationLogMonths: z.literal([3, 6, 12, 18, 24, 36, 60]),
  })
  .partial()
/**
 * Takes its number fields from policyKeys and their ranges from boundsOf, so a new key there is
 * checked here as well. Object.fromEntries loses the names of the keys, hence the cast.
 */
const POLICY = z.strictObject({
  ...Object.fromEntries(
    policyKeys.map(check => {
      const { min, max } = boundsOf(check)
      return [check, z.number().int().min(min).max(max)]
    }),
  ),
  off: z.array(z.enum(policyKeys as [PolicyCheck])),
  rev: z.number().int().optional(),
}) as unknown as z.ZodType<TimePolicy>

/**
 * Names have to differ between the parts: a later spread silently replaces an entry of the same
 * name.
 */
export const methods: MethodsOf<TimeMethods> = {
  'time.boot': read({
    title: 'Open Time',
    may: { area: 'time', role: 'member' },
    takes: [],
    run: timeBoot,
  }),
  'time.settings.save': change({
    title: 'Change how time is kept',
    may: { area: 'time', role: 'admin' },
    takes: [as('settings', SETTINGS)],
    run(call, settings) {
      // Read before the save, as fitFirstPattern needs the old days off beside the new ones.
      const before = timeSettings(call).weeklyOff
      const changed = changeTimeSettings(call, settings)
      // The pattern follows the days off while the company is being set up. The state after the
      // save decides, so the save that ends the setup leaves the pattern alone.
      if (!changed.setupDone) fitFirstPattern(call, changed.weeklyOff, before)
      // Looks at what was sent, not at what holds: saving another field while attendance is on
      // starts neither job.
      if (settings.attendanceOn) {
        closeDaysLater(call)
        forgetPositionsLater(call)
      }
      return changed
    },
  }),
  'time.policy.save': change({
    title: 'Change the attendance policy',
    may: { area: 'time', role: 'admin' },
    takes: [as('policy', POLICY)],
    run: (call, changed) => policy.save(call, changed),
  }),
  'time.approvals': read({
    title: 'See what waits for approval',
    may: { area: 'time', role: 'member' },
    takes: [],
    run(call) {
      // Each sort has a limit of its own, so many leave requests don't push out waiting fixes.
      const waiting = <Sort extends WaitingSort>(sort: Sort) =>
        listWaiting(call, sort, { limit: LONGEST_PAGE }).items.map(({ record }) => record)
      return { leave: waiting('time.leave'), fixes: waiting('time.fix'), homes: waiting('time.place') }
    },
  }),
  ...leaveMethods,
  ...holidayMethods,
  ...scheduleMethods,
  ...patternMethods,
  ...attendanceMethods,
  ...punchMethods,
  ...hoursMethods,
  ...deductionMethods,
  ...reviewMethods,
  ...warningMethods,
  ...placeMethods,
}
