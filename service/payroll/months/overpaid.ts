import { monthLater, monthYear } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { MONTHS_PUT_RIGHT } from '../../../model/payroll/graded-pay'
import { netPay, typedTaka } from '../../../model/payroll/salary-line'
import type { PayNote, SheetLine } from '../../../model/payroll/salary-month'
import type { ReadCall } from '../../kernel/call'
import { allProfiles } from '../profiles/all-profiles'
import { backSince } from '../profiles/back-since'
import { paidUnder } from '../profiles/paid-under'
import { heldOf } from './held-before'
import { Runs, type StoredLine, type StoredRun } from './month-records'
import { type OfMonth, upTo } from './pay-owed'
import { countedLines, linesOf } from './runs'

/** Who had been paid more of a month than it came to in the end, and owes that to the company. */
export function overpaidIn(run: Pick<StoredRun, 'takenOff' | 'wasPaid'>, lines: StoredLine[]) {
  const gone = new Map(run.takenOff?.map(one => [one.profile, heldOf(run, one) ?? 0]))
  const there = lines.map(line => {
    const paid = line.paid ?? gone.get(line.profile) ?? 0
    gone.delete(line.profile)
    return { profile: line.profile, amount: paid && paid - (line.net ?? netPay(line)) }
  })
  return [...there, ...[...gone].map(([profile, amount]) => ({ profile, amount }))].filter(
    ({ amount }) => amount > 0,
  )
}

/** Who would have less of an open month than they got of it already: a later sheet keeps the difference back. */
export function lessThanHad(run: StoredRun, lines: StoredLine[]) {
  const { takenOff = [] } = run
  const names = new Map([...takenOff, ...lines].map(({ profile, name }) => [profile, name]))
  const asOpen = lines.map(({ net: _net, ...line }) => ({
    ...line,
    paid: heldOf(run, line.opened ?? line.before),
  }))
  return overpaidIn(run, asOpen).map(({ profile, amount }) => ({ name: names.get(profile) ?? '', amount }))
}

/** What of that no later sheet has kept back yet; nobody gives back more than `most` at once. */
export function stillOverpaid(call: ReadCall, month: string) {
  const from = monthLater(month, -MONTHS_PUT_RIGHT)
  const corrected = call
    .records(Runs)
    .find({ month: { from, to: monthLater(month, -1) }, status: 'approved' }, { by: 'month' })
    .filter(({ version, wasPaid }) => version > 1 || wasPaid)
  const owed = groupBy(
    corrected.flatMap(run =>
      overpaidIn(run, linesOf(call, run.id)).map(one => ({ ...one, month: run.month })),
    ),
    ({ profile }) => profile,
  )
  const counted = countedLines(call)
  const idsOf = paidUnder(call)
  const began = backSince(call, month)
  return (profile: string, most: number): PayNote | undefined => {
    const ids = idsOf(profile)
    const all = ids.flatMap(id => owed.get(id) ?? [])
    const back = all.length ? began(allProfiles(call).get(profile)?.person ?? '') : ''
    const theirs = all.filter(one => one.month >= back)
    if (!theirs.length) return undefined
    const lines = ids.flatMap(id => counted.find({ profile: id, month: { from } }))
    const left = [...groupBy(theirs, one => one.month)]
      .map(
        ([ofMonth, all]): OfMonth => [
          ofMonth,
          Math.max(0, sumOf(all, ({ amount }) => amount) - keptOf(lines, ofMonth)),
        ],
      )
      .sort(([one], [other]) => one.localeCompare(other))
    return noteOf(upTo(Math.max(0, most), left))
  }
}

/** What somebody is paid for a month in all once it pays them `net`: what was kept back of it since is theirs again. */
export function paidInAll(
  call: ReadCall,
  { profile, month }: Pick<StoredLine, 'profile' | 'month'>,
  { paid, net }: { paid: number | undefined; net: number },
) {
  if (!paid) return paid
  const later = countedLines(call).find({ profile, month: { from: monthLater(month, 1) } })
  return Math.max(paid, net + keptOf(later, month))
}

const keptOf = (lines: StoredLine[], month: string) =>
  sumOf(lines, ({ overpaid }) => overpaid?.months?.[month] ?? 0)

/** As much of it as the line still keeps back: somebody may have left the rest for a later month. */
export function stillKept({ overpaid, loan }: Pick<SheetLine, 'overpaid' | 'loan'>, now: number) {
  if (!overpaid) return undefined
  const others = typedTaka(loan) - overpaid.amount
  return noteOf(upTo(Math.max(0, now - others), Object.entries(overpaid.months ?? {})))
}

function noteOf(months: OfMonth[]): PayNote | undefined {
  const amount = sumOf(months, ([, ofMonth]) => ofMonth)
  const names = joinNames(months.map(([month]) => monthYear(`${month}-01`)))
  return months.length
    ? { amount, text: `${formatTaka(amount)} paid too much for ${names}`, months: Object.fromEntries(months) }
    : undefined
}
