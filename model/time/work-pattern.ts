/** Two times of day on a 24-hour clock, "09:00"; one whose end isn't after its start runs overnight. */
export interface TimeSpan {
  start: string
  end: string
}

export interface PatternDay {
  on: boolean
  /** worked until the company closed on this weekday; its hours are kept for when it opens again */
  closed?: boolean
  /** the blocks worked, in order */
  segments: TimeSpan[]
  /** `flex_day`: the hours required that day */
  minutes?: number
  /** this day's own break, in place of the pattern's */
  breakMin?: number
  breakWindow?: TimeSpan
}

/** What a person is expected to work. Durations are whole minutes, weekdays count from 0, Sunday. */
export interface WorkPattern {
  arrangement: Arrangement
  tracking: 'required' | 'optional' | 'off'
  cycleWeeks: number
  /** the day week 1 of a rotating cycle begins */
  anchor?: string | null
  /** older patterns: the days follow the company's closed days */
  companyWeek: boolean
  /** by weekday; a rotating pattern as stored holds every week of its cycle, one after the other */
  days: PatternDay[]
  dayMin?: number | null
  daysPerWeek?: number | null
  anyDays?: boolean
  weekMin?: number | null
  monthMin?: number | null
  dailyMin?: number | null
  core?: TimeSpan | null
  graceMin: number
  halfDayMin: number
  fullDayMin: number
  breakMin: number
  breakPaid: boolean
  breakWindow?: TimeSpan | null
  overtime: 'day' | 'week' | 'off'
  weekGraceMin: number
  shortCostsPay: 'prorata' | 'off'
  /** a check that isn't named counts as on */
  checks: Partial<Record<CheckKind, boolean>>
}

/** A pattern as it is edited: a rotating one names the fixed pattern worked in each week of its cycle. */
export interface EditedPattern extends WorkPattern {
  cycle?: string[]
}

export const ARRANGEMENTS = {
  fixed: {
    title: 'Same hours on set days',
    description: 'Set start and end times. Late, early and breaks are checked each day.',
    example: 'Office 9:00 to 18:00',
  },
  flex_day: {
    title: 'Set hours a day, any time',
    description: 'A number of hours each working day, started whenever suits.',
    example: '8 hours a day',
  },
  weekly: {
    title: 'Hours a week, any time',
    description: "Only the week's total counts, however the days are split.",
    example: 'At least 20 hours a week',
  },
  rotating: {
    title: 'Shifts that change',
    description: 'A cycle of shifts that repeats every few weeks.',
    example: 'Morning one week, night the next',
  },
  output: {
    title: 'Paid for results',
    description: 'Commission or field work. Check-ins are optional and never absent.',
    example: 'Field sales',
  },
  none: {
    title: 'Not tracked',
    description: 'Contractors and consultants. No check-in, never absent.',
    example: 'Consultant',
  },
}
export type Arrangement = keyof typeof ARRANGEMENTS

const TIMED: Arrangement[] = ['fixed', 'rotating']
const DAILY: Arrangement[] = [...TIMED, 'flex_day']
const FREE: Arrangement[] = ['flex_day', 'weekly']

export const CHECK_KINDS = {
  late: { label: 'Late arrival', offeredFor: DAILY },
  early: { label: 'Leaving early', offeredFor: TIMED },
  longBreak: { label: 'Long breaks', offeredFor: [...DAILY, 'weekly'] },
  absent: { label: 'No check-in', offeredFor: DAILY },
  shortDay: { label: 'Short day', offeredFor: FREE },
  shortWeek: { label: 'Short week', offeredFor: FREE },
  shortMonth: { label: 'Short month', offeredFor: [...DAILY, 'weekly'] },
  noCheckout: { label: 'No check-out', offeredFor: [...DAILY, 'weekly', 'output'] },
} satisfies Record<string, { label: string; offeredFor: Arrangement[] }>
export type CheckKind = keyof typeof CHECK_KINDS

/** Days with set times cost pay one by one, free hours by what a week is short of. */
export const shortWeekCostsPay = ({ arrangement, shortCostsPay }: WorkPattern) =>
  FREE.includes(arrangement) && shortCostsPay === 'prorata'

/** Whoever is paid for results, or not tracked, has no hours to go beyond. */
export const overtimeBy = ({ arrangement, overtime }: WorkPattern) =>
  arrangement === 'output' || arrangement === 'none' ? 'off' : overtime

/** Whoever is paid for results logs visits: they are meant to check in away from home and office. */
export const logsVisits = (pattern: WorkPattern | undefined) => pattern?.arrangement === 'output'

export const checksFor = (arrangement: Arrangement) =>
  (Object.keys(CHECK_KINDS) as CheckKind[]).filter(check =>
    (CHECK_KINDS[check].offeredFor as Arrangement[]).includes(arrangement),
  )

/** Whom a pattern can be given to. */
export const SCOPE_LABELS = {
  person: 'Person',
  team: 'Team',
  dept: 'Department',
  title: 'Job title',
  type: 'Employment type',
  company: 'Company',
}
export type RuleScope = keyof typeof SCOPE_LABELS

export const isCheckOn = ({ checks, monthMin }: WorkPattern, check: CheckKind) =>
  (check !== 'shortMonth' || Boolean(monthMin)) && checks[check] !== false
