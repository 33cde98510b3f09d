import { laterOf, monthLater, monthStart, shortDate, todayBd } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { MONTHS_PUT_RIGHT, usualSum } from '../../../model/payroll/graded-pay'
import type { PayNote, SheetLine } from '../../../model/payroll/salary-month'
import type { Person } from '../../../model/people/person'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { asItStood } from '../../kernel/store/as-it-stood'
import type { Rec } from '../../kernel/store/kind'
import { everyone, People } from '../../people'
import { Profiles, type StoredProfile } from '../profiles/profile-records'
import { usualPay } from '../profiles/usual-pay'
import { cutFor } from './days-off'
import { Runs, type StoredLine, type StoredRun } from './month-records'
import { countedLines } from './runs'

/** How long after somebody joined it is still forgotten pay that a sheet lacked, and not that others paid them. */
const MONTHS_LATE = 2

/** Each head of a sheet is rounded by itself. */
export const ROUNDED = 3

/**
 * What earlier months would have paid somebody more or less, had one known of their grade what is known now, without
 * what a sheet brought or took back since; of one that was voided, that is owed again. So is all of a month whose sheet
 * was made before anybody wrote down that they had joined. Nobody gives back more than `most` at once.
 */
export function payOwed(call: ReadCall, month: string) {
  const { inMonth, changedFrom } = usualPay(call)
  const from = monthLater(month, -MONTHS_PUT_RIGHT)
  const runs = call.records(Runs).find({ month: { from } }, { by: 'month' })
  const earlier = runs.filter(run => run.month < month && run.status !== 'void')

  /** What a sheet took for usual: it may have been put right there before it was in their profile or grade. */
  function usualThen(line: StoredLine, { profile, filledAt, firstDay, paysNow }: Then) {
    const asKnown = (one: StoredProfile) => usualSum(inMonth(one, line.month, filledAt, firstDay).amounts)
    const fits = [paysNow, asKnown(profile)].find(sum => isOnLine(line, sum))
    // where no pay was known yet, the line is all that tells what was paid
    return fits ?? (asKnown(paidAt(call, profile, filledAt)) || asKnown(profile) || usualPart(line))
  }

  /**
   * Pay that somebody set by hand since is for later sheets, and leaves standing what was decided for this month; unless
   * they put it right there as well.
   */
  function asDecided(line: StoredLine, profile: Rec<StoredProfile>, filledAt: string) {
    const before = paidAt(call, profile, filledAt)
    const [sumBefore, sum] = [before, profile].map(one =>
      usualSum(inMonth(one, line.month, filledAt).amounts),
    ) as [number, number]
    const isPutRight = isOnLine(line, sum) && !isOnLine(line, sumBefore)
    return sumBefore && !isPutRight ? before : profile
  }

  /** The first day that was known when a sheet was made, where it turned out to be earlier since. */
  function laterFirstDay(person: Rec<Person> | undefined, filledAt: string) {
    if (!person) return ''
    const since = call
      .records(People)
      .past(person.id)
      .filter(({ at }) => at > filledAt)
    const { startDate } = asItStood(person, since, '')
    return startDate > person.startDate ? startDate : ''
  }

  /** After a sheet of a later month, voided by now or not: that may have settled what the one before it lacked. */
  const isMadeAnew = remembered(({ month, filledAt }: StoredRun) =>
    runs.some(other => other.month > month && other.filledAt < filledAt),
  )

  const counted = countedLines(call)
  const { byId } = everyone(call)
  const earliestJoined = remembered((paid: string) => monthStart(`${paid}-01`, -MONTHS_LATE))

  return (profile: Rec<StoredProfile>, most: number): Owed => {
    const person = byId.get(profile.person)
    const { startDate: joined = '', joining } = person ?? {}
    const letIn = joining?.approvedAt ? new Date(joining.approvedAt).toISOString() : ''
    const hadJoined = ({ month }: Made) => joined.slice(0, 7) <= month && joined >= earliestJoined(month)
    const firstDayIn = remembered((filledAt: string) => laterFirstDay(person, filledAt))
    /** Whether a sheet was made with pay of theirs for a month in mind. */
    const isPaidBy = (filledAt: string, month: string) =>
      usualSum(inMonth(profile, month, filledAt, firstDayIn(filledAt)).amounts) > 0
    const wasUnknown = (run: Made) =>
      hadJoined(run) && (run.filledAt < (profile.firstPayAt ?? '') || !isPaidBy(run.filledAt, run.month))
    // whatever was decided on their pay by then, a sheet leaves out who isn't let in yet
    const wasTooEarly = (run: Made) => wasUnknown(run) || (hadJoined(run) && run.filledAt < letIn)
    const changed = earlier.flatMap(run => {
      const { owesSince = '' } = profile
      const isLater = wasTooEarly(run) || (hadJoined(run) && firstDayIn(run.filledAt))
      const since = isLater ? joined : changedFrom(profile.person, laterOf(run.filledAt, owesSince))
      if (since && run.month >= since.slice(0, 7)) return [{ ...run, since }]
      return run.filledAt > owesSince && isMadeAnew(run) ? [{ ...run, since: `${run.month}-01` }] : []
    })
    if (!changed.length) return {}
    const lines = counted.find({ profile: profile.id, month: { from } })
    const forgotten = changed.filter(
      run => wasTooEarly(run) && !lines.some(({ month }) => month === run.month),
    )
    // whoever made their first sheet saw it there, and may have known that it was paid otherwise
    const wasSeen = (paid: string) =>
      lines.some(
        ({ month, run }) => month > paid && isPaidBy(runs.find(({ id }) => id === run)?.filledAt ?? '', paid),
      )
    const last = forgotten.at(-1)
    const paidFrom = last && { paidFrom: monthLater(last.month, 1) }
    const missed = changed.flatMap((run): OfMonth[] => {
      const { month: paid, filledAt } = run
      const line = lines.find(one => one.month === paid)
      if (!line && (!forgotten.includes(run) || wasSeen(paid))) return []
      const known = line && !wasUnknown(run) ? asDecided(line, profile, filledAt) : profile
      const now = inMonth(known, paid)
      const paysNow = usualSum(now.amounts)
      const firstDay = hadJoined(run) ? firstDayIn(filledAt) : ''
      const paidThen = line ? usualThen(line, { profile, filledAt, firstDay, paysNow }) : 0
      const more = paysNow - paidThen
      const settled = settledFor(paid, lines)
      // earlier versions settled days off as well: nobody gives that back
      const owed = settled === more ? 0 : more - (more && dearerDaysOff(now, line)) - settled
      return owed ? [[paid, owed]] : []
    })
    const first = changed.find(({ month }) => month === missed[0]?.[0])
    // a change dated back further may have changed nothing until then
    const since = first && shortDate([first.since, `${first.month}-01`].sort()[1] ?? '')
    if (sumOf(missed, ([, owed]) => owed) > 0)
      return { ...paidFrom, arrears: noteOf(missed, `owed since ${since}`) }
    const tooMuch = upTo(
      most,
      missed.map(([paid, owed]) => [paid, -owed]),
    )
    return {
      ...paidFrom,
      ...(tooMuch.length && { recovery: noteOf(tooMuch, `paid too much since ${since}`) }),
    }
  }
}

/** With the pay of a moment, where somebody set other pay by hand since. */
function paidAt(call: ReadCall, profile: Rec<StoredProfile>, moment: string): Rec<StoredProfile> {
  if (profile.paySince <= moment) return profile
  const since = call
    .records(Profiles)
    .past(profile.id)
    .filter(({ at }) => at > moment)
  const { amounts, paySince } = asItStood(profile, since, '')
  return { ...profile, amounts, paySince }
}

/** What the next sheet is to bring somebody for earlier months, in words. */
export const owedNext = (call: ReadCall, profile: Rec<StoredProfile>) => textOf(nextOwed(call, profile))

/** The same where nothing that is set in Salary changes it: months that forgot somebody are paid as they are by then. */
export function owedAsDecided(call: ReadCall, profile: Rec<StoredProfile>) {
  const owed = nextOwed(call, profile)
  return owed.paidFrom ? '' : textOf(owed)
}

const textOf = ({ arrears, recovery }: Owed) => (arrears ?? recovery)?.text ?? ''

function nextOwed(call: ReadCall, profile: Rec<StoredProfile>): Owed {
  const since = monthLater(todayBd(call.now), -MONTHS_PUT_RIGHT)
  const last = call
    .records(Runs)
    .find({ month: { from: since } }, { by: 'month', down: true })
    .find(({ status }) => status !== 'void')
  return last ? payOwed(call, monthLater(last.month, 1))(profile, Number.POSITIVE_INFINITY) : {}
}

type Made = Pick<StoredRun, 'month' | 'filledAt'>

interface Then {
  profile: Rec<StoredProfile>
  /** when the sheet was made */
  filledAt: string
  /** the one that was known then, where it turned out to be earlier */
  firstDay: string
  /** what the month would pay by what is known today */
  paysNow: number
}

interface Owed extends Pick<SheetLine, 'arrears' | 'recovery'> {
  /** the first month with a sheet of their own, where those since they joined lacked them */
  paidFrom?: string
}

export type OfMonth = [month: string, amount: number]

/** What a line paid of a usual month, before days off and what was taken back. */
export const usualPart = ({ amounts, attendance, recovery }: StoredLine) =>
  usualSum(amounts) + (attendance?.cut ?? 0) + (recovery?.amount ?? 0)

const isOnLine = (line: StoredLine, sum: number) => Math.abs(usualPart(line) - sum) <= ROUNDED

/** By how much the days on which somebody wasn't there cost more by what they earn now. */
const dearerDaysOff = (now: Parameters<typeof cutFor>[1], { attendance }: Partial<StoredLine> = {}) =>
  attendance ? cutFor(attendance.days, now) - attendance.cut : 0

const settledFor = (month: string, lines: StoredLine[]) =>
  sumOf(lines, ({ arrears, recovery }) => (arrears?.months?.[month] ?? 0) - (recovery?.months?.[month] ?? 0))

/** As much as can be taken back at once, the oldest month first. */
export function upTo(most: number, months: OfMonth[]) {
  let left = most
  return months.flatMap(([month, amount]): OfMonth[] => {
    const taken = Math.min(amount, left)
    left -= taken
    return taken ? [[month, taken]] : []
  })
}

function noteOf(months: OfMonth[], what: string): PayNote {
  const amount = sumOf(months, ([, ofMonth]) => ofMonth)
  return { amount, text: `${formatTaka(amount)} ${what}`, months: Object.fromEntries(months) }
}
