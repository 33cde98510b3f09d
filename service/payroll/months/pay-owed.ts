import { monthStart, shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { GRADED_HEADS } from '../../../model/payroll/graded-pay'
import type { PayNote, SheetLine } from '../../../model/payroll/salary-month'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import type { StoredProfile } from '../profiles/profile-records'
import { usualPay } from '../profiles/usual-pay'
import { Lines, Runs, type StoredLine } from './month-records'

/** For how many months a change of pay is dated back at most. */
const MONTHS_BACK = 12

/** Each head of a sheet is rounded by itself. */
export const ROUNDED = 3

/**
 * What earlier months would have paid somebody more or less, had one known of their grade what is known now, without
 * what a sheet brought or took back since; of one that was voided, that is owed again. Nobody gives back more than
 * `most` at once.
 */
export function payOwed(call: ReadCall, month: string) {
  const { inMonth, changedFrom } = usualPay(call)
  const from = monthStart(`${month}-01`, -MONTHS_BACK).slice(0, 7)
  const to = monthStart(`${month}-01`, -1).slice(0, 7)
  const earlier = call
    .records(Runs)
    .find({ month: { from, to } }, { by: 'month' })
    .filter(({ status }) => status !== 'void')

  return (profile: Rec<StoredProfile>, most: number): Pick<SheetLine, 'arr' | 'rec'> => {
    const changed = earlier.flatMap(run => {
      const since = changedFrom(profile.person, run.filledAt)
      return since && run.month >= since.slice(0, 7) ? [{ ...run, since }] : []
    })
    if (!changed.length) return {}
    const lines = call.records(Lines).find({ profile: profile.id, month: { from }, isVoid: false })
    const missed = changed.flatMap(({ month: paid, filledAt }): OfMonth[] => {
      const line = lines.find(one => one.month === paid)
      if (!line) return []
      const paysNow = usualSum(inMonth(profile, paid).a)
      const wasPutRight = Math.abs(usualPart(line) - paysNow) <= ROUNDED
      const paidThen = wasPutRight ? paysNow : usualSum(inMonth(profile, paid, filledAt).a)
      const owed = paysNow - paidThen - settledFor(paid, lines)
      return owed ? [[paid, owed]] : []
    })
    const since = changed.map(run => run.since).sort()[0]
    if (sumOf(missed, ([, owed]) => owed) > 0)
      return { arr: noteOf(missed, `owed since ${shortDate(since)}`) }
    const tooMuch = upTo(
      most,
      missed.map(([paid, owed]) => [paid, -owed]),
    )
    return tooMuch.length ? { rec: noteOf(tooMuch, `paid too much since ${shortDate(since)}`) } : {}
  }
}

type OfMonth = [month: string, amount: number]

/** What a line paid of a usual month, before days off and what was taken back. */
export const usualPart = ({ a, att, rec }: StoredLine) => usualSum(a) + (att?.cut ?? 0) + (rec?.amount ?? 0)

export const usualSum = (a: StoredLine['a']) => sumOf(GRADED_HEADS, head => a[head])

const settledFor = (month: string, lines: StoredLine[]) =>
  sumOf(lines, ({ arr, rec }) => (arr?.months?.[month] ?? 0) - (rec?.months?.[month] ?? 0))

/** As much as can be taken back at once, the oldest month first. */
function upTo(most: number, months: OfMonth[]) {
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
