import { sumOf } from '../numbers'
import type { DayPlan } from './day-plan'
import { firstMinutes, isOvernight, minutesOfTime, spanMinutes } from './pattern-arithmetic'
import { overtimeBy, type PatternDay, type TimeSpan, type WorkPattern } from './work-pattern'

export type DayStatus =
  | 'present'
  | 'late'
  | 'half'
  | 'absent'
  | 'leave'
  | 'half_leave'
  | 'holiday'
  | 'off'
  | 'upcoming'
  | 'none'
  | 'flex'

/** Against what a day is judged: a set start, set hours at any time, or only the week's hours. */
export type DayBasis = 'clock' | 'day' | 'week'

/**
 * When somebody was at work, in minutes since the working day's midnight: 1500 is 01:00 of the next morning, and it
 * still belongs to the day before.
 */
export interface Stay {
  in: number
  out?: number | undefined
  breaks: Break[]
}

/** Without an end while it runs. */
interface Break {
  from: number
  to?: number | undefined
}

export interface DayToJudge {
  plan: DayPlan
  stay?: Stay | undefined
  /** a morning and an afternoon may be of two kinds */
  leave?: { half: 'none' | 'first' | 'second'; paid: boolean }[]
  /** since the working day's midnight; far beyond it for a day long past */
  now: number
  /** attendance was recorded on this day */
  counts: boolean
  /** nobody could check in or out for some of it: what was worked counts, and no more is expected */
  wasPaused?: boolean
  /** minutes taken off the day as answer to a review */
  deducted?: number | undefined
  /** what each open day carries of hours that are owed by the week */
  weekShare?: number | undefined
}

/** One day of one person as attendance, pay and reviews count it. */
export interface JudgedDay {
  status: DayStatus
  basis: DayBasis
  /** what was expected of them, less leave */
  expectedMin: number
  /** without unpaid breaks and what was deducted; 0 until they have checked out */
  workedMin: number
  /** taken off what was worked, which a later fix may have made less */
  deductedMin: number
  /** the part of a day's pay that this costs; what it takes from overtime costs none */
  docked: number
  breakMin: number
  lateMin: number
  earlyMin: number
  /** nobody is expected to come any more */
  isOver: boolean
  /** the day is over and they never checked out */
  missedOut: boolean
  /** parts of a working day: 0, 0.5 or 1 */
  attended: number
  absent: number
  paidLeave: number
  unpaidLeave: number
}

/** Turns what was planned and what happened into what counts. Pay stands on it. */
export function judgeDay(day: DayToJudge): JudgedDay {
  const { plan, stay, leave = [], now, counts, wasPaused, deducted = 0 } = day
  const planned = counts ? expectedShift(day) : undefined
  const shift = wasPaused ? undefined : planned
  const due = dueWith(leave)
  const left = 1 - due
  const isOver = now >= (planned?.end ?? DAY_END)
  // whoever leaves while their hours run may still come back
  const leftAt = isOver ? stay?.out : undefined
  const late = stay && shift?.timed ? overrun(stay.in - shift.start, shift.grace) : 0
  const early =
    leftAt !== undefined && shift?.timed && !shift.anyEnd ? overrun(shift.end - leftAt, shift.grace) : 0
  const present = stay ? workedMinutes(stay, plan) : 0
  const agreed = planned?.minutes ?? (counts && plan.state === 'free' ? (day.weekShare ?? 0) * due : 0)
  const judged: JudgedDay = {
    status: 'none',
    basis: basisOf(plan),
    expectedMin: wasPaused ? Math.min(agreed, present) : agreed,
    workedMin: Math.max(0, present - deducted),
    deductedMin: Math.min(present, deducted),
    docked: 0,
    breakMin: stay ? breakMinutes(stay, plan) : 0,
    lateMin: late,
    earlyMin: early,
    isOver,
    missedOut: Boolean(stay && stay.out === undefined && !wasPaused && now >= openUntil(stay)),
    attended: 0,
    absent: 0,
    paidLeave: 1 - dueWith(leave.filter(({ paid }) => paid)),
    unpaidLeave: 1 - dueWith(leave.filter(({ paid }) => !paid)),
  }

  if (plan.state === 'pre' || plan.state === 'post') return { ...judged, paidLeave: 0, unpaidLeave: 0 }
  if (!due) return { ...judged, status: 'leave', lateMin: 0, earlyMin: 0 }
  if (plan.state === 'holiday' || plan.state === 'off')
    return { ...judged, status: plan.state, paidLeave: 0, unpaidLeave: 0 }
  if (plan.state === 'free') {
    if (stay) return { ...judged, status: 'present' }
    return { ...judged, status: plan.pattern?.tracking === 'off' || !counts ? 'none' : 'flex' }
  }

  // time taken off costs pay, but whoever came still came
  const cameFor = !stay ? 0 : leftAt === undefined ? 1 : partWorked(present, day)
  const attended = cameFor * due
  const isMissed = counts && !wasPaused && plan.pattern?.tracking === 'required'
  const isAbsent = isMissed && (stay ? cameFor === 0 : isOver)
  const absent = isMissed && (stay || isOver) ? due - attended : 0
  const counted = {
    ...judged,
    attended: counts ? attended : 0,
    absent,
    docked: counts ? Math.min(due - absent, dockedPart(judged, plan)) : 0,
  }
  if (left) return { ...counted, status: 'half_leave' }
  if (isAbsent) return { ...counted, status: 'absent' }
  if (!stay) return { ...counted, status: isOver || !counts ? 'none' : 'upcoming' }
  return { ...counted, status: cameFor < 1 && !wasPaused ? 'half' : late ? 'late' : 'present' }
}

/** Time taken off goes from what was worked beyond the day's hours first. */
function dockedPart(judged: JudgedDay, { minutes }: DayPlan) {
  const { workedMin, deductedMin } = judged
  const beyond = Math.max(0, workedMin + deductedMin - minutes * besideLeave(judged))
  return minutes ? Math.max(0, deductedMin - beyond) / minutes : 0
}

/** The part of a day that leave left to work. */
const besideLeave = ({ paidLeave, unpaidLeave }: JudgedDay) => 1 - paidLeave - unpaidLeave

const DAY_END = 1440

/** How much of a day is left to work beside leave. */
const dueWith = (leave: DayToJudge['leave'] = []) =>
  Math.max(0, 1 - sumOf(leave, ({ half }) => (half === 'none' ? 1 : 0.5)))
const LONGEST_STAY = 16 * 60
/** Two shifts with the hours between them, and being relieved late. */
const STILL_THERE = LONGEST_STAY + 300

/** From then on a day without a check-out is one that was forgotten. */
export const openUntil = (stay: Stay) => cameLast(stay) + STILL_THERE

/** Whoever is back after hours away came for another shift. */
export const cameLast = (stay: Stay) =>
  stay.breaks.findLast(({ from, to = from }) => to - from >= ANOTHER_SHIFT)?.to ?? stay.in

const ANOTHER_SHIFT = 120

/**
 * Until when a day stays as it is judged now, if nobody changes anything: whoever hasn't come, or left early, is missed once
 * the day is over, and whoever hasn't left has forgotten to check out in the end.
 */
export function staysUntil(day: Pick<DayToJudge, 'plan' | 'leave' | 'counts' | 'stay' | 'now'>) {
  const { stay, now, counts } = day
  const isThere = stay && stay.out === undefined
  const end = isThere ? openUntil(stay) : ((counts ? expectedShift(day)?.end : undefined) ?? DAY_END)
  return now < end ? end : Number.POSITIVE_INFINITY
}

/** Longer than people work: mostly a time of the afternoon that was given without its "pm". */
export const isUnlikelyStay = (stay: TimeSpan) => stay.start !== stay.end && spanMinutes(stay) > LONGEST_STAY

interface Shift {
  start: number
  end: number
  minutes: number
  grace: number
  /** has a start to be late for */
  timed: boolean
  /** may be left at any time */
  anyEnd: boolean
}

/** The hours of the day that are left after half a day's leave. */
function expectedShift({ plan, leave }: Pick<DayToJudge, 'plan' | 'leave'>): Shift | undefined {
  const { pattern, day, minutes } = plan
  if (plan.state !== 'work' || !pattern || !day) return undefined
  const { arrangement, core, graceMin: grace } = pattern
  const part = dueWith(leave)
  const isOff = (half: 'first' | 'second') => leave?.some(one => one.half === half)
  if (arrangement === 'flex_day') {
    const span = { timed: Boolean(core) && !isOff('first'), anyEnd: true, grace: 0 }
    return { ...span, start: minutesOfTime(core?.start ?? ''), end: DAY_END, minutes: minutes * part }
  }
  const blocks = blocksOf(day)
  const [first, last] = [blocks[0], blocks.at(-1)]
  if (!first || !last) return undefined
  // between two blocks nobody is expected: the morning ends with the one, the afternoon begins with the other
  const middle = Math.round((first.from + last.to) / 2)
  const afternoon = Math.max(middle, blocks.find(({ to }) => to > middle)?.from ?? middle)
  const noon = Math.min(middle, blocks.findLast(({ from }) => from < middle)?.to ?? middle)
  return {
    start: isOff('first') ? afternoon : first.from,
    end: isOff('second') ? noon : last.to,
    minutes: minutes * part,
    grace,
    timed: true,
    anyEnd: false,
  }
}

/** The planned blocks one after the other, past midnight where they run on. */
export function blocksOf({ segments }: Pick<PatternDay, 'segments'>) {
  const blocks: { from: number; to: number }[] = []
  for (const segment of segments) {
    const before = blocks.at(-1)?.to ?? 0
    const days = Math.floor(before / DAY_END) * DAY_END
    const from = days + minutesOfTime(segment.start)
    const start = from < before ? from + DAY_END : from
    const length = minutesOfTime(segment.end) - minutesOfTime(segment.start)
    blocks.push({ from: start, to: start + length + (isOvernight(segment) ? DAY_END : 0) })
  }
  return blocks
}

/** Late means at the end of the grace or after it, and counts from the start. */
const overrun = (minutes: number, grace: number) => (minutes > 0 && minutes >= grace ? minutes : 0)

function basisOf({ pattern }: DayPlan): DayBasis {
  if (pattern?.arrangement === 'flex_day') return pattern.core ? 'clock' : 'day'
  return pattern?.arrangement === 'fixed' || pattern?.arrangement === 'rotating' ? 'clock' : 'week'
}

/**
 * What of the hours due was worked: the whole, half, or too little to count as a day. On short days, such as in
 * Ramadan, whoever keeps to the grace at both ends has still worked the whole.
 */
function partWorked(worked: number, { plan, leave }: DayToJudge) {
  const { fullDayMin, halfDayMin, graceMin } = plan.pattern as WorkPattern
  const part = dueWith(leave)
  const due = plan.minutes * part
  if (worked >= Math.min(fullDayMin * part, due - 2 * graceMin)) return 1
  return worked >= Math.min(halfDayMin * part, due / 2) ? 0.5 : 0
}

/** Whether somebody was at work for at least half of the hours that leave takes. Of hours at any time, the others come first. */
export function isWorked({ plan, stay, now, weekShare }: DayAtWork, half: LeaveHalf) {
  const hours = plan.minutes || weekShare || ORDINARY_DAY
  // as attendance counts it: without a check-out, they are still there
  const out = stay.out ?? Math.min(now, openUntil(stay))
  const worked = workedMinutes({ ...stay, out }, plan)
  if (half === 'none') return worked >= hours / 2
  const other = half === 'first' ? 'second' : 'first'
  const shift = expectedShift({ plan, leave: [{ half: other, paid: true }] })
  if (!shift || shift.anyEnd) return worked >= hours * 0.75
  return overlap({ from: stay.in, to: out }, { from: shift.start, to: shift.end }) >= hours / 4
}

type DayAtWork = Required<Pick<DayToJudge, 'plan' | 'now'>> & { stay: Stay; weekShare: number }
type LeaveHalf = NonNullable<DayToJudge['leave']>[number]['half']

/** Work beyond the day's hours less leave, and all of it on days off; weeks have their own count. */
export function overtimeOf(judged: JudgedDay, { pattern, minutes, state }: DayPlan) {
  const { workedMin, status } = judged
  if (!pattern || overtimeBy(pattern) !== 'day' || status === 'leave') return 0
  if (state !== 'work' && state !== 'free') return workedMin
  const agreed = state === 'work' ? minutes : firstMinutes(pattern) || ORDINARY_DAY
  return Math.max(0, Math.floor(workedMin - agreed * besideLeave(judged)))
}

/** By the Labour Act, where only the week's hours are agreed. */
const ORDINARY_DAY = 8 * 60

/** From the check-in to the check-out, without what isn't paid between them. */
function workedMinutes(stay: Stay, plan: DayPlan) {
  if (stay.out === undefined) return 0
  const { taken, gaps } = pausesOf(stay, plan)
  const { breakPaid } = plan.pattern ?? {}
  const unpaid = breakPaid ? Math.max(0, taken - allowanceOf(plan)) : taken
  return Math.max(0, stay.out - stay.in - gaps - unpaid)
}

/** The time on breaks, without the hours between the blocks of a divided day. */
const breakMinutes = (stay: Stay, plan: DayPlan) => pausesOf(stay, plan).taken

/**
 * Few people record their lunch. An unpaid break that the day's hours allow for counts as taken, unless a longer one
 * was recorded, as do the hours between two blocks: else everyone would work overtime by eating. By itself it never
 * makes a short day shorter than half a day's hours.
 */
function pausesOf(stay: Stay, plan: DayPlan) {
  const gaps = plan.state === 'work' && plan.day ? gapsOf(plan.day) : []
  const end = stay.out ?? Number.POSITIVE_INFINITY
  const breaks = stay.breaks.flatMap(({ from, to }) => (to === undefined ? [] : [{ from, to }]))
  const shared = sumOf(breaks.flatMap(one => gaps.map(gap => overlap(one, gap))))
  const spanned = sumOf(gaps.map(gap => overlap(gap, { from: stay.in, to: end })))
  const recorded = sumOf(breaks.map(({ from, to }) => to - from)) - shared
  const free = shared || spanned
  if (stay.out === undefined) return { taken: recorded, gaps: 0 }

  const isUnpaid = basisOf(plan) === 'clock' && !plan.pattern?.breakPaid
  const beyondHalf = stay.out - stay.in - free - halfOf(plan)
  const planned = isUnpaid ? Math.min(allowanceOf(plan), beyondHalf) : 0
  return { taken: Math.max(recorded, planned), gaps: free }
}

/** Half a day's hours, which are fewer on a short day. */
function halfOf({ minutes, pattern }: DayPlan) {
  const half = pattern?.halfDayMin ?? 0
  return minutes ? Math.min(half, Math.ceil(minutes / 2)) : half
}

export const allowanceOf = ({ day, pattern }: DayPlan) => day?.breakMin ?? pattern?.breakMin ?? 0

function gapsOf(day: PatternDay) {
  const blocks = blocksOf(day)
  return blocks.slice(1).map(({ from }, index) => ({ from: blocks[index]?.to ?? from, to: from }))
}

interface Range {
  from: number
  to: number
}

const overlap = (one: Range, other: Range) =>
  Math.max(0, Math.min(one.to, other.to) - Math.max(one.from, other.from))
