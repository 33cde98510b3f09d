import { addDays } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { isCommissionPayment } from '../ledger/commission-paid'
import { MARKED_WITHIN, NEAR } from '../ledger/commission-sent'
import { type Journal, Journals, Lines } from '../ledger/ledger-records'
import { placeOf } from '../places/place-records'
import { type BankLine, BankLines, SharedLines } from './bank-records'
import { isTakenBack } from './take-back-lines'

type MovedMoney = Pick<BankLine, 'place' | 'date' | 'amount'>

/** Entries that moved the same amount through the same account about then, and that no line of a statement stands for yet. */
export function likeEntries(call: ReadCall, { place, date, amount }: MovedMoney): Rec<Journal>[] {
  const isForeign = placeOf(call, place).currency !== 'BDT'
  const known = { from: addDays(date, -NEAR), to: addDays(date, MARKED_WITHIN) }
  const sides = call
    .records(Lines)
    .find({ place, date: known, ...(isForeign ? { fc: amount } : { net: amount }) })
  if (!sides.length) return []
  const ids = sides.map(({ journal }) => journal)
  const apart = (day: string) => Math.abs(Date.parse(day) - Date.parse(date))
  return freeEntries(call, place, ids)
    .filter(entry => entry.date <= addDays(date, NEAR) || isCommissionPayment(entry))
    .sort((one, other) => apart(one.date) - apart(other.date))
}

/** Payments among these that no line of this account stands for. */
export function freeEntries(call: ReadCall, place: string, ids: string[]) {
  const sorted = { place, state: 'sorted' } as const
  const lines = call.records(BankLines)
  const taken = new Set(lines.find({ ...sorted, journal: { in: ids } }).map(({ journal }) => journal))
  return call
    .records(Journals)
    .find({ id: { in: ids.filter(id => !taken.has(id)) }, reversedBy: '' })
    .filter(
      ({ id, shape }) => !NO_PAYMENTS.includes(shape) && !lines.first({ ...sorted, others: { has: id } }),
    )
}

/**
 * A line of another statement that is sorted and moved the same on the same day. It is another payment only where one of
 * the two files has both: earlier versions noted nothing of that, but there the balances lead from one to the other.
 */
export function sortedTwin(call: ReadCall, line: Rec<BankLine>) {
  const { id, import: upload, place, date, amount } = line
  const sharedBy = (file: string) => call.records(SharedLines).get(file)?.lines ?? []
  return call
    .records(BankLines)
    .find({ place, date, amount })
    .find(
      other =>
        other.state === 'sorted' &&
        other.import !== upload &&
        !sharedBy(upload).includes(other.id) &&
        !sharedBy(other.import).includes(id) &&
        !leadsTo(call, other, line) &&
        !leadsTo(call, line, other),
    )
}

/** Whether the balances of a day go on from one line to a later one. */
function leadsTo(call: ReadCall, from: Rec<BankLine>, to: Rec<BankLine>) {
  const lines = call
    .records(BankLines)
    .find({ place: to.place, date: to.date })
    .filter(({ withdrawn, balance }) => !withdrawn && balance !== null)
  let [line, left]: [Rec<BankLine> | undefined, number] = [to, lines.length]
  while (line && line.id !== from.id && left--) {
    const held: number = (line.balance ?? 0) - line.amount
    line = lines.find(({ balance }) => balance === held)
  }
  return line?.id === from.id
}

const NO_PAYMENTS = ['opening', 'reversal', 'terms', 'loan']

/** Lines of other accounts that took in what this one gave, or the other way round. */
export function otherSides(call: ReadCall, { place, date, amount }: MovedMoney): Rec<BankLine>[] {
  const near = { from: addDays(date, -NEAR), to: addDays(date, NEAR) }
  const currencyOf = (id: string) => placeOf(call, id).currency
  return call
    .records(BankLines)
    .find({ state: 'waiting', amount: -amount })
    .filter(
      line =>
        line.place !== place &&
        line.date >= near.from &&
        line.date <= near.to &&
        currencyOf(line.place) === currencyOf(place) &&
        !isTakenBack(call, line),
    )
}
