import { shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { distanceMetres } from '../../../model/time/judge-where'
import { allowanceOf, blocksOf } from '../../../model/time/judged-day'
import { minutesOfTime, spanMinutes } from '../../../model/time/pattern-arithmetic'
import type { PolicyCheck, TimePolicy } from '../../../model/time/policy'
import type { FlagKey, ReviewLevel, ReviewReason } from '../../../model/time/reviews'
import { type CheckKind, isCheckOn, logsVisits } from '../../../model/time/work-pattern'
import { marksOf, timeOf } from '../attendance/attendance-records'
import { minutesInto, type PersonsDay } from '../attendance/judged-days'

/** So many minutes over the break aren't worth a question. */
const BREAK_TOLERANCE = 5

interface Rule {
  key: FlagKey
  level?: ReviewLevel
  /** the pattern's check that switches it */
  check?: CheckKind
  /** whoever left may come back: it's only known once the day is closed */
  atClose?: true
  /** the company's allowance a month, which comes first */
  allowed?: PolicyCheck
  /** the moments it is about */
  events: string[] | ((day: PersonsDay) => string[])
  isBroken(day: PersonsDay): unknown
  fact(day: PersonsDay): string
}

const where = ({ attendance }: PersonsDay) => attendance?.in.where
const left = ({ attendance }: PersonsDay) => attendance?.out?.where

/** What a manager took off the day isn't held against it again. */
const workedOf = ({ workedMin, deductedMin }: PersonsDay) => workedMin + deductedMin

/** Where the start is free, the least hours that make a day. */
function leastOf({ plan: { pattern, minutes } }: PersonsDay) {
  if (pattern?.arrangement === 'weekly') return pattern.dailyMin ?? 0
  return pattern?.arrangement === 'flex_day' ? Math.min(pattern.fullDayMin, minutes) : 0
}

/** Whoever asked for the day once they were there, such as for a child that fell ill, and went home, didn't work on leave. */
const workedOnLeave = (day: PersonsDay) => {
  const { attendance, leave, plan } = day
  if (!attendance) return false
  const cameLater = leave.some(
    ({ askedAt }) => minutesInto(attendance.day, new Date(askedAt)) <= attendance.in.at,
  )
  return cameLater || workedOf(day) >= plan.minutes / 2
}

const breakHours = ({ plan: { day, pattern } }: PersonsDay) => day?.breakWindow ?? pattern?.breakWindow

/** The first break that began before the hours kept for it, or ended after them; a divided day has its own pause. */
function strayBreak(day: PersonsDay) {
  const [hours, { state, day: planned }] = [breakHours(day), day.plan]
  const [shift, second] = state === 'work' && planned ? blocksOf(planned) : []
  if (!hours || !shift || second) return undefined
  const start = minutesOfTime(hours.start)
  const opens = start < shift.from ? start + 1440 : start
  const closes = opens + spanMinutes(hours)
  return day.attendance?.breaks.find(({ from, to }) => from.at < opens || (to ?? from).at > closes)
}

/** The moments that came with a position. */
const pinned = ({ attendance }: PersonsDay) =>
  attendance
    ? marksOf(attendance).flatMap(({ id, mark }) => (mark.where ? [{ id, mark, where: mark.where }] : []))
    : []

/** Those whose position somebody or something made doubtful. */
const doubtful = (day: PersonsDay, why: 'mock' | 'simulated' | 'approx' | 'repeats') =>
  pinned(day).filter(({ where }) => where[why])

/** Metres to which no device knows where it is. */
const TOO_EXACT = 1
const perfect = (day: PersonsDay) => pinned(day).filter(({ where }) => where.acc <= TOO_EXACT)

const FASTEST = 200

/** Two punches in a row further apart than anybody travels in the time between. */
function impossibleTravel(day: PersonsDay) {
  const punches = pinned(day).sort((one, other) => one.mark.at - other.mark.at)
  return punches.flatMap((to, index) => {
    const from = punches[index - 1]
    if (!from) return []
    const metres = distanceMetres(from.where, to.where) - from.where.acc - to.where.acc
    // times are whole minutes: nearly one more may lie between them
    const hours = (to.mark.at - from.mark.at + 1) / 60
    return metres / 1000 / hours > FASTEST ? [{ from, to, km: (metres / 1000).toFixed(1) }] : []
  })[0]
}

const RULES: Rule[] = [
  {
    key: 'time.late_in',
    check: 'late',
    allowed: 'latesMonth',
    events: ['in'],
    isBroken: day => day.lateMin && day.basis === 'clock',
    fact: day => `In at ${timeOf(day.attendance?.in)}, ${durationText(day.lateMin)} after the start`,
  },
  {
    key: 'time.early_out',
    check: 'early',
    atClose: true,
    allowed: 'earlyMonth',
    events: ['out'],
    isBroken: day => day.earlyMin,
    fact: day => `Out at ${timeOf(day.attendance?.out)}, ${durationText(day.earlyMin)} before the end`,
  },
  {
    key: 'time.short_day',
    check: 'shortDay',
    atClose: true,
    events: ['out'],
    isBroken: day => day.attendance?.out && !day.leave.length && workedOf(day) < leastOf(day),
    fact: day => `${durationText(workedOf(day))} worked, ${durationText(leastOf(day))} at least`,
  },
  {
    key: 'break.over_allowance',
    check: 'longBreak',
    events: ['break'],
    isBroken: day =>
      day.attendance?.breaks.length &&
      allowanceOf(day.plan) > 0 &&
      day.breakMin > allowanceOf(day.plan) + BREAK_TOLERANCE,
    fact: day => `${durationText(day.breakMin)} on breaks, ${durationText(allowanceOf(day.plan))} allowed`,
  },
  {
    key: 'break.outside_hours',
    check: 'longBreak',
    events: ['break'],
    isBroken: strayBreak,
    fact: day => {
      const [stray, hours] = [strayBreak(day), breakHours(day)]
      const taken = [stray?.from, stray?.to].filter(Boolean).map(timeOf).join('–')
      return `Break at ${taken}, meant between ${hours?.start} and ${hours?.end}`
    },
  },
  {
    key: 'time.no_checkout',
    check: 'noCheckout',
    allowed: 'missedOutMonth',
    events: ['in'],
    isBroken: day => day.missedOut,
    fact: day => `In at ${timeOf(day.attendance?.in)}, never out`,
  },
  {
    key: 'time.missed_day',
    level: 'serious',
    check: 'absent',
    allowed: 'absentMonth',
    events: [],
    isBroken: day => day.status === 'absent' && !day.attendance,
    fact: () => 'No check-in on a working day and no leave',
  },
  {
    key: 'time.work_on_leave',
    events: ['in'],
    isBroken: day => day.status === 'leave' && workedOnLeave(day),
    fact: day => `In at ${timeOf(day.attendance?.in)} on a day of leave`,
  },
  {
    key: 'loc.outside_places',
    allowed: 'elsewhereMonth',
    events: ['in'],
    isBroken: day => where(day)?.at === 'elsewhere' && !logsVisits(day.plan.pattern),
    fact: day => `Checked in at ${where(day)?.place || 'another place'}, not at home or an office`,
  },
  {
    key: 'loc.mock_android',
    level: 'serious',
    events: day => doubtful(day, 'mock').map(({ id }) => id),
    isBroken: day => doubtful(day, 'mock').length,
    fact: () => 'Another app on the phone made the location up',
  },
  {
    key: 'loc.simulated_ios',
    level: 'serious',
    events: day => doubtful(day, 'simulated').map(({ id }) => id),
    isBroken: day => doubtful(day, 'simulated').length,
    fact: () => 'The location came from a simulator',
  },
  {
    key: 'loc.approx',
    events: day => doubtful(day, 'approx').map(({ id }) => id),
    isBroken: day => doubtful(day, 'approx').length,
    fact: day => `Accurate only to ±${Math.max(...doubtful(day, 'approx').map(({ where }) => where.acc))} m`,
  },
  {
    key: 'loc.travel.impossible',
    events: day => {
      const travel = impossibleTravel(day)
      return travel ? [travel.from.id, travel.to.id] : []
    },
    isBroken: impossibleTravel,
    fact: day => {
      const { from, to, km } = impossibleTravel(day) ?? {}
      return `${km} km between ${timeOf(from?.mark)} and ${timeOf(to?.mark)}`
    },
  },
  {
    key: 'pin.repeat',
    events: day => doubtful(day, 'repeats').map(({ id }) => id),
    isBroken: day => doubtful(day, 'repeats').length,
    fact: day => `Exactly the same pin as on ${shortDay(doubtful(day, 'repeats')[0]?.where.repeats, true)}`,
  },
  {
    key: 'pin.perfect',
    events: day => perfect(day).map(({ id }) => id),
    isBroken: day => perfect(day).length,
    fact: day => `Accurate to ±${perfect(day)[0]?.where.acc} m, closer than a device can tell`,
  },
  {
    key: 'out.moved',
    allowed: 'elsewhereMonth',
    events: ['out'],
    isBroken: day => left(day)?.moved && left(day)?.at === 'elsewhere' && !logsVisits(day.plan.pattern),
    fact: day => `Checked out at ${left(day)?.place || 'another place'}, away from the check-in`,
  },
]

interface Circumstances {
  /** the days of the month until then */
  before(): PersonsDay[]
  policy: TimePolicy
  isClosed: boolean
}

export const isAboutPlace = (key: string) => /^(loc|pin|out)\./.test(key)

/**
 * What one day gives reason to ask about. What the company allows so many times a month is only a finding from the
 * next time on.
 */
export function dayFindings(day: PersonsDay, { before, policy, isClosed }: Circumstances): ReviewReason[] {
  const { pattern } = day.plan
  return RULES.filter(({ key, check, atClose, allowed, isBroken }) => {
    if (!day.counts || !isBroken(day) || (atClose && !isClosed)) return false
    // whoever couldn't check out, or end a break, isn't asked about the hours
    if (day.wasPaused && !isAboutPlace(key)) return false
    if (check && pattern && !isCheckOn(pattern, check)) return false
    if (!allowed) return true
    return !policy.off.includes(allowed) && before().filter(isBroken).length >= policy[allowed]
  }).map(({ key, level = 'warn', events, fact }) => ({
    key,
    level,
    outcome: 'FLAG',
    eventIds: events instanceof Function ? events(day) : events,
    facts: [fact(day)],
  }))
}
