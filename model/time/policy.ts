/** How much is allowed before somebody's check-ins are looked at: a whole number a check. */
export type TimePolicy = Record<PolicyCheck, number> & {
  /** checks that are switched off; their numbers are kept */
  off: PolicyCheck[]
  /** as it was read: it isn't saved over what somebody else saved since */
  rev?: number | undefined
}

/**
 * What a form needs to ask for one number. `min` and `max` are given only where they differ from
 * the defaults in `boundsOf`, and `usual` is the number a new company starts with.
 */
interface CheckRules {
  label: string
  unit: string
  hint: string
  group: PolicyGroup
  min?: number
  max?: number
  usual: number
}

/** In the order in which people set them. */
export const POLICY_CHECKS = {
  latesMonth: {
    label: 'Late arrivals a month',
    unit: 'allowed',
    hint: "Past the shift's grace minutes.",
    group: 'time',
    usual: 3,
  },
  earlyMonth: {
    label: 'Early leaves a month',
    unit: 'allowed',
    hint: 'Leaving before the shift ends, past its grace minutes.',
    group: 'time',
    usual: 3,
  },
  missedOutMonth: {
    label: 'Missed check-outs a month',
    unit: 'allowed',
    hint: 'Checked in, never checked out.',
    group: 'time',
    usual: 2,
  },
  absentMonth: {
    label: 'Absent days a month',
    unit: 'allowed',
    hint: 'Working days with no check-in and no approved leave.',
    group: 'time',
    usual: 1,
  },
  absentRun: {
    label: 'Absent days in a row',
    unit: 'allowed',
    hint: "Days off and holidays don't break a run.",
    group: 'time',
    usual: 1,
  },
  minWeekPct: {
    label: 'Weekly hours',
    unit: '% of the shift at least',
    hint: 'Judged on finished weeks, leave and holidays left out.',
    group: 'hours',
    min: 10,
    max: 100,
    usual: 90,
  },
  overtimeWeekH: {
    label: 'Overtime a week',
    unit: 'hours at most',
    hint: 'Labour law in many countries caps it (Bangladesh: 12 a week).',
    group: 'hours',
    usual: 12,
  },
  dayMaxH: {
    label: 'Hours in a day',
    unit: 'hours at most',
    hint: 'Labour Act limit: 10. Longer days are counted, never flagged.',
    group: 'limits',
    min: 1,
    max: 24,
    usual: 10,
  },
  weekNormalH: {
    label: 'Ordinary hours a week',
    unit: 'hours',
    hint: 'Labour Act limit: 48. Hours past it are overtime, counted quietly.',
    group: 'limits',
    min: 1,
    max: 168,
    usual: 48,
  },
  weekMaxH: {
    label: 'Hours a week, with overtime',
    unit: 'hours at most',
    hint: 'Labour Act limit: 60. A finished week past it opens a check-in review.',
    group: 'limits',
    min: 1,
    max: 168,
    usual: 60,
  },
  yearAvgH: {
    label: 'Average a week over a year',
    unit: 'hours at most',
    hint: "Labour Act limit: 56. Shown on each person's record.",
    group: 'limits',
    min: 1,
    max: 168,
    usual: 56,
  },
  breaksDay: {
    label: 'Breaks a day',
    unit: 'allowed',
    hint: 'More are counted quietly. Off unless you need it.',
    group: 'time',
    min: 1,
    max: 50,
    usual: 3,
  },
  elsewhereMonth: {
    label: 'Check-ins away from home and office',
    unit: 'a month allowed',
    hint: 'Needs location with check-ins.',
    group: 'place',
    usual: 3,
  },
  homeWeek: {
    label: 'Days from home a week',
    unit: 'allowed',
    hint: 'For office-based teams. Off unless you need it.',
    group: 'place',
    usual: 2,
  },
} as const satisfies Record<string, CheckRules>

/**
 * Derived from the table, so a check added there becomes a required number of `TimePolicy` as
 * well. `as const satisfies` keeps the exact keys for this while still testing every entry against
 * `CheckRules`.
 */
export type PolicyCheck = keyof typeof POLICY_CHECKS

/**
 * Headings under which the checks are shown. Each check names one of these keys as its `group`, so
 * renaming a key here means changing the checks that use it.
 */
export const POLICY_GROUPS = {
  time: { title: 'Time keeping', line: "Counted each month against each person's pattern." },
  hours: { title: 'Hours', line: 'Judged on finished weeks; leave and holidays left out.' },
  limits: {
    title: 'Working-hours limits',
    line: 'Counted quietly; a week over the maximum opens a review.',
  },
  place: { title: 'Where people check in', line: 'Needs location with check-ins.' },
}
export type PolicyGroup = keyof typeof POLICY_GROUPS

/**
 * The same four numbers are the `usual` values of the checks in the `limits` group, so a company's
 * first policy matches them. Changing them in one place only would end that match.
 */
export const LABOUR_ACT_LIMITS = { dayMaxH: 10, weekNormalH: 48, weekMaxH: 60, yearAvgH: 56 }

/**
 * True only when all four are exactly equal: a stricter 47 ordinary hours fails just as 49 does.
 * The `off` list isn't looked at, so a limit that is switched off still counts by its kept number.
 */
export const isLabourAct = (policy: TimePolicy) =>
  Object.entries(LABOUR_ACT_LIMITS).every(([check, hours]) => policy[check as PolicyCheck] === hours)

/**
 * Keys come in the order of the table. `USUAL_POLICY` reads this list as the module loads, so it
 * must stay defined before it.
 */
export const policyKeys = Object.keys(POLICY_CHECKS) as PolicyCheck[]

/**
 * The range a number may be set to, both ends included in what is returned; nothing is clamped
 * here.
 */
export function boundsOf(check: PolicyCheck) {
  // The wider `CheckRules` type lets `min` and `max` be read from entries that don't have them.
  // Late arrivals then get 0 to 40, while hours in a day keep their own 1 to 24. A check whose
  // usual number lies above 40 needs its own `max`, as weekly hours have with 90 and 100.
  const { min = 0, max = 40 }: CheckRules = POLICY_CHECKS[check]
  return { min, max }
}

/** With which a company begins. */
export const USUAL_POLICY = {
  ...Object.fromEntries(policyKeys.map(check => [check, POLICY_CHECKS[check].usual])),
  off: ['breaksDay', 'homeWeek'],
} as TimePolicy
