import { laterOf, monthEnd, monthLater, monthStart, shortDate, todayBd } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { DAYS_A_MONTH } from '../../../model/payroll/days-a-month'
import { MONTHS_PUT_RIGHT, usualSum } from '../../../model/payroll/graded-pay'
import type { DaysOff, PayNote, SheetLine } from '../../../model/payroll/salary-month'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { deductedDays } from '../../time'
import { allProfiles } from '../profiles/all-profiles'
import { backSince } from '../profiles/back-since'
import { paidAt } from '../profiles/paid-at'
import { paidUnder } from '../profiles/paid-under'
import type { StoredProfile } from '../profiles/profile-records'
import { MONTHS_LATE } from '../profiles/stays'
import { usualPay } from '../profiles/usual-pay'
import { Lines, Runs, type StoredLine, type StoredRun } from './month-records'
import { countedLines } from './runs'
import { readKey, settledDays, takenOffBasic } from './settled-days'

/** Each head of a sheet is rounded by itself. */
export const ROUNDED = 3

/**
 * What earlier months would have paid somebody more or less, had one known of their grade and their days here what is known
 * now, without what a sheet brought or took back since; of one that was voided, that is owed again. So is all of a month
 * whose sheet was made before anybody wrote down that they had joined. Nobody gives back more than `most` at once.
 */
export function payOwed(call: ReadCall, month: string) {
  const { on, inMonth, changedFrom, decidedSince, stays } = usualPay(call)
  const from = monthLater(month, -MONTHS_PUT_RIGHT)
  const runs = call.records(Runs).find({ month: { from } }, { by: 'month' })
  const earlier = runs.filter(run => run.month < month && run.status !== 'void')

  /**
   * What a sheet took for usual: it may have been put right there before it was in their profile or grade, and whoever was
   * added later is paid by what was known then.
   */
  function usualThen(line: StoredLine, { profile, filledAt, paysNow }: Then) {
    const asKnown = (one: StoredProfile, at = filledAt) => usualSum(inMonth(one, line.month, at).amounts)
    const later = decidedSince(profile.person, filledAt).map(at => asKnown(profile, at))
    const fits = [paysNow, asKnown(profile), ...later].find(sum => isOnLine(line, sum))
    // where no pay was known yet, the line is all that tells what was paid
    return fits ?? (asKnown(paidAt(call, profile, filledAt)) || asKnown(profile) || usualPart(line))
  }

  /**
   * What a month pays by what is known today. Whoever did other work before their first day keeps what that paid, and what
   * people saw to by hand stays as it is.
   */
  function asToday(profile: StoredProfile, { month, filledAt }: Made, line?: StoredLine) {
    const now = inMonth(profile, month)
    const isPaidSo = line && isOnLine(line, usualSum(now.amounts))
    const leftSince = earlier.flatMap(run => (run.leavesDays && run.month > month ? run.filledAt : []))
    const isKept = !isPaidSo && stays.isPutOff(profile.person, month, filledAt, leftSince)
    return isKept ? inMonth(profile, month, undefined, filledAt) : now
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

  /** By how much days on which somebody wasn't there cost more by what they earn now; those before their first day cost nothing. */
  function dearerDaysOff(profile: StoredProfile, month: string, lines: Parameters<typeof settledDays>[0]) {
    const settled = [...settledDays(lines)].map(([key, day]) => ({ ...readKey(key), ...day }))
    return Math.round(
      sumOf(
        settled.filter(({ day }) => day.startsWith(month)),
        ({ day, of, days, free, cut }) => {
          const isPaid = of === 'often' || stays.daysPaid(profile, [day]).length
          return (isPaid ? (on(profile, day).basic / DAYS_A_MONTH) * (days - free) : 0) - cut
        },
      ),
    )
  }

  /** After a sheet of a later month, voided by now or not: that may have settled what the one before it lacked. */
  const isMadeAnew = remembered(({ month, filledAt }: StoredRun) =>
    runs.some(other => other.month > month && other.filledAt < filledAt),
  )

  /** What a month paid somebody as typed in for days for which they are paid as a colleague. */
  function paidAsTyped({ id }: Rec<StoredProfile>, ofMonth: string) {
    const typed = idsOf(id).flatMap(one => (one === id ? [] : (profiles.get(one) ?? [])))
    return sumOf(typed, one => {
      const line = counted.first({ profile: one.id, month: ofMonth })
      return line ? Math.max(0, usualPart(line) - usualSum(inMonth(one, ofMonth).amounts)) : 0
    })
  }

  const idsOf = paidUnder(call)
  const profiles = allProfiles(call)
  const runOf = (id: string) => runs.find(run => run.id === id)
  const madeAt = (id: string) => runOf(id)?.filledAt ?? ''
  /** A sheet that was opened first may be saved last, and then leaves out what another one settled. */
  const savedAt = ({ run, addedAt, savedAt }: StoredLine) =>
    savedAt ?? addedAt ?? runOf(run)?.savedAt ?? madeAt(run)
  const counted = countedLines(call)
  const { byId } = everyone(call)
  const began = backSince(call, month)
  const earliestJoined = remembered((paid: string) => monthStart(`${paid}-01`, -MONTHS_LATE))

  /** `daysLeft` are settled beside it, and cost or bring nothing here. */
  return (profile: Rec<StoredProfile>, most: number, daysLeft?: DaysOff): Owed => {
    const { person, firstPayAt = '', owesSince = '' } = profile
    const colleague = byId.get(person)
    const joined = colleague?.startDate ?? ''
    const movedSince = ({ month, filledAt }: Made) => stays.movedFrom(person, month, filledAt)
    const moved = firstOf(earlier.map(run => [run.month, movedSince(run)]))
    const paysBy = (filledAt: string, month: string) => usualSum(inMonth(profile, month, filledAt).amounts)
    const isTooEarly = ({ filledAt, month }: Made) => filledAt < firstPayAt || !paysBy(filledAt, month)
    /** Made before anybody wrote down that they had joined, let them in or said what they earn. */
    const hasForgotten = (run: Made) =>
      [joined, moved, movedSince(run)].some(
        day => day && day.slice(0, 7) <= run.month && day >= earliestJoined(run.month),
      ) && isTooEarly(run)
    const back = began(person)
    const changed = earlier.flatMap(run => {
      const { month, filledAt } = run
      if (month < back) return []
      const decided = changedFrom(person, laterOf(filledAt, owesSince))
      const since = firstOf([moved, hasForgotten(run) ? joined : decided].map(day => [month, day]))
      if (since) return [{ ...run, since }]
      return filledAt > owesSince && isMadeAnew(run) ? [{ ...run, since: `${month}-01` }] : []
    })
    if (!changed.length) return {}
    const lines = counted.find({ profile: profile.id, month: { from } }, { by: 'month' })
    const forgotten = changed.filter(
      run => hasForgotten(run) && !lines.some(({ month }) => month === run.month),
    )
    const last = forgotten.at(-1)
    const paidFrom = last && { paidFrom: monthLater(last.month, 1) }

    /** Whether a sheet left a month out as another one paid it, where their line is gone by now. */
    function wasPaidElsewhere(paid: string, line: StoredLine) {
      const voided = call
        .records(Lines)
        .find({ profile: profile.id, isVoid: true })
        .flatMap(({ run, arrears }) => (arrears?.months?.[paid] ? run : []))
      return runs
        .filter(({ id }) => id !== line.run)
        .flatMap(run => [
          ...(voided.includes(run.id)
            ? [{ from: run.savedAt ?? run.filledAt, to: run.voided?.at ?? '' }]
            : []),
          ...(run.settledUntil ?? []).filter(
            one => one.profile === profile.id && one.paidFor?.includes(paid),
          ),
        ])
        .some(({ from, to }) => from <= savedAt(line) && madeAt(line.run) < to)
    }

    /** What a month without a line came to as its officer saw it with their first sheet, and may have known to be paid. */
    function seenLater(paid: string) {
      const [first] = lines
        .filter(line => line.month > paid && paysBy(madeAt(line.run), paid) && !wasPaidElsewhere(paid, line))
        .sort((one, other) => savedAt(one).localeCompare(savedAt(other)))
      return (
        first && {
          paidThen: paysBy(madeAt(first.run), paid),
          since: madeAt(first.run),
          saved: savedAt(first),
        }
      )
    }

    const missed = changed.flatMap((run): OfMonth[] => {
      const { month: paid, filledAt } = run
      const line = lines.find(one => one.month === paid)
      if (!line && !forgotten.includes(run)) return []
      const known = line && !isTooEarly(run) ? asDecided(line, profile, filledAt) : profile
      const seen = line ? undefined : seenLater(paid)
      const now = asToday(known, { month: paid, filledAt: seen?.since ?? filledAt }, line)
      const paysNow = usualSum(now.amounts)
      const paidThen = line ? usualThen(line, { profile, filledAt, paysNow }) : (seen?.paidThen ?? 0)
      const more = paysNow - paidThen - (!line || moved ? paidAsTyped(profile, paid) : 0)
      const settled = settledFor(
        paid,
        lines.filter(one => !seen || savedAt(one) > seen.saved),
      )
      const isOlder = run.daysKnownIn === undefined
      // nobody was absent before their first day
      const daysOff =
        moved && isOlder && line?.attendance && colleague
          ? deductedDays(call, `${paid}-01`, monthEnd(`${paid}-01`), [person])(colleague).days
          : undefined
      const dearer =
        dearerDaysOff(known, paid, [...lines, { attendance: daysLeft }]) +
        (more && isOlder ? dearerThen(now, line, daysOff) : 0)
      // earlier versions settled days off as well: nobody gives that back
      const owed = isOlder && settled === more ? 0 : more - dearer - settled
      return owed ? [[paid, owed]] : []
    })
    const first = changed.find(({ month }) => month === missed[0]?.[0])
    // a change dated back further may have changed nothing until then
    const since = first && shortDate([first.since, `${first.month}-01`].sort()[1] ?? '')
    const why = first && first.since === moved && ({ byDates: true } as const)
    if (sumOf(missed, ([, owed]) => owed) > 0)
      return { ...paidFrom, arrears: { ...noteOf(missed, `owed since ${since}`), ...why } }
    const ofDays =
      moved && moved > joined
        ? colleague?.lastDay && `paid for days after ${shortDate(colleague.lastDay)}`
        : `paid for days before they began on ${shortDate(joined)}`
    const tooMuchFor = (why && ofDays) || `paid too much since ${since}`
    // what other months owe them comes off first: more than that and `most` isn't taken back
    const tooMuch = upTo(
      most,
      missed
        .toSorted(([, one], [, other]) => Number(one < 0) - Number(other < 0))
        .map(([paid, owed]) => [paid, -owed]),
    )
    return {
      ...paidFrom,
      ...(tooMuch.length && { recovery: { ...noteOf(tooMuch, tooMuchFor), ...why } }),
    }
  }
}

/** The earliest day from which something changed by the end of the month beside it. */
const firstOf = (days: (readonly [month: string, day: string | undefined])[]) =>
  days.flatMap(([month, day]) => (day && day.slice(0, 7) <= month ? day : [])).sort()[0]

/**
 * What a saved line settles of earlier months, and nobody owes any more, as those were put right since: the next sheet would
 * settle it back, if there is one for them.
 */
export function settledInVain(call: ReadCall, month: string) {
  const owed = payOwed(call, month)
  const profiles = allProfiles(call)
  return ({ profile: id, arrears, recovery }: StoredLine) => {
    const profile = (arrears || recovery) && profiles.get(id)
    if (!profile) return 0
    const now = owed(profile, Number.POSITIVE_INFINITY)
    const back = Object.entries((arrears ? now.recovery : now.arrears)?.months ?? {})
    const settled = (arrears ?? recovery)?.months ?? {}
    return sumOf(back, ([of, amount]) => (settled[of] && Math.abs(amount) > ROUNDED ? Math.abs(amount) : 0))
  }
}

/**
 * What the next sheet is to bring somebody for earlier months, in words, where nothing that is set in Salary changes it: months
 * that forgot somebody are paid as they are by then.
 */
export function owedAsDecided(call: ReadCall, profile: Rec<StoredProfile>) {
  const owed = nextOwed(call, profile)
  return owed.paidFrom ? '' : ((owed.arrears ?? owed.recovery)?.text ?? '')
}

/** What the next sheet is to bring somebody for earlier months. */
export function nextOwed(call: ReadCall, profile: Rec<StoredProfile>, daysLeft?: DaysOff): Owed {
  const since = monthLater(todayBd(call.now), -MONTHS_PUT_RIGHT)
  const last = call
    .records(Runs)
    .find({ month: { from: since } }, { by: 'month', down: true })
    .find(({ status }) => status !== 'void')
  return last ? payOwed(call, monthLater(last.month, 1))(profile, Number.POSITIVE_INFINITY, daysLeft) : {}
}

type Made = Pick<StoredRun, 'month' | 'filledAt'>

interface Then {
  profile: Rec<StoredProfile>
  /** when the sheet was made */
  filledAt: string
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
  usualSum(amounts) + takenOffBasic({ attendance, recovery })

const isOnLine = (line: StoredLine, sum: number) => Math.abs(usualPart(line) - sum) <= ROUNDED

/** The same for a line of an earlier version, which doesn't tell the days: `most` of them still count. */
function dearerThen(
  { amounts, basic }: { amounts: StoredLine['amounts']; basic: number },
  { attendance }: Partial<StoredLine> = {},
  most = Number.POSITIVE_INFINITY,
) {
  const { days = 0, cut = 0, cost = cut, each } = attendance ?? {}
  if (each) return 0
  const taken = cost && cut / cost
  return Math.min(amounts.basic, Math.round((basic / DAYS_A_MONTH) * Math.min(days, most) * taken)) - cut
}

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
