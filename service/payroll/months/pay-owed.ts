import { monthEnd, monthStart } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import type { SheetLine } from '../../../model/payroll/salary-month'
import { plural } from '../../../model/words'
import { GradeEntries } from '../../grades'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import type { StoredProfile } from '../profiles/profile-records'
import { Lines, Runs } from './month-records'

/** How far back a change of pay is looked for that reached into months already paid. */
const LOOKED_BACK = 12

const NOTHING = { keys: [] }

type Entry = ReturnType<typeof changesSince>[number]

/**
 * Changes of graded pay that were decided after months they count for had been paid: what is owed for those, and after
 * one was taken back, what was paid too much.
 */
export function payOwed(call: ReadCall, month: string) {
  const since = monthStart(`${month}-01`, -LOOKED_BACK)
  const changes = groupBy(changesSince(call, since), ({ personId }) => personId)
  const savedAt = new Map(
    call
      .records(Runs)
      .find({ month: { from: since.slice(0, 7), to: monthStart(`${month}-01`, -1).slice(0, 7) } })
      .flatMap(({ month: paid, status, approved }) =>
        status === 'void' || !approved ? [] : [[paid, approved.at] as const],
      ),
  )
  return ({
    id,
    person,
    settled,
  }: Rec<StoredProfile>): Pick<SheetLine, 'arr' | 'rec'> & { keys: string[] } => {
    const own = changes.get(person)?.filter(change => !settled.includes(change.key))
    if (!own?.length) return NOTHING
    const paid = call
      .records(Lines)
      .find({ profile: id, month: { from: since.slice(0, 7) }, isVoid: false })
      .filter(line => savedAt.has(line.month))
    const months = ({ effective, from, until }: Entry) =>
      paid.filter(line => {
        const at = savedAt.get(line.month) ?? ''
        return monthEnd(`${line.month}-01`) >= effective && at >= from && at < until
      }).length
    const notes = own
      .map(change => ({ ...change, months: months(change) }))
      .filter(change => change.months > 0)
    const owed = sumOf(notes, ({ raise, months: count }) => raise * count)
    if (!owed) return NOTHING
    const keys = notes.map(({ key }) => key)
    const what = plural(
      sumOf(notes, change => change.months),
      'month',
    )
    const amount = Math.abs(owed)
    return owed > 0
      ? { keys, arr: { amount, text: `${formatTaka(amount)} owed for ${what} since a change of pay` } }
      : { keys, rec: { amount, text: `${formatTaka(amount)} paid too much in ${what}` } }
  }
}

/** By how much a month's pay rose, and between which moments months were paid without it; less than nothing where it was taken back. */
function changesSince(call: ReadCall, since: string) {
  return call
    .records(GradeEntries)
    .find({ effective: { from: since } }, { by: 'effective' })
    .flatMap(entry => {
      const { id, personId, effective, gross, at, removed } = entry
      const before = call
        .records(GradeEntries)
        .find({ personId, effective: { to: effective } }, { by: 'effective' })
        .findLast(other => other.id !== id && !other.removed && other.gross !== null)
      if (gross === null || !before?.gross || gross === before.gross) return []
      const change = { personId, effective, raise: gross - before.gross }
      if (!removed) return [{ ...change, key: id, from: '', until: at }]
      return [{ ...change, key: `${id}-removed`, raise: -change.raise, from: at, until: removed.at }]
    })
}
