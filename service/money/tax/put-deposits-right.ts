import { DEPOSITS } from '../../../model/money/intents'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { netOf } from '../ledger/balances'
import { bookAnew, draftOf, isFixed } from '../ledger/book-anew'
import { type Journal, Journals, type Line, Lines } from '../ledger/ledger-records'
import { settleKeptVat } from './settle-kept-vat'

const [VAT, KEPT] = [DEPOSITS.vat.account, DEPOSITS.supplier_vds.account]

/**
 * For a day, paying any tax counted VAT kept from suppliers as paid too, at the cost of VAT on sales. No payment owes that
 * account more, which tells them. What was paid as VAT since then was split by those wrong figures.
 */
export function putDepositsRight(call: ChangeCall) {
  const deposits = call
    .records(Journals)
    .find({ intent: 'tax', posted: { from: 1 } }, { by: 'posted' })
    .filter(({ reversedBy }) => !reversedBy)
  const linesOf = ({ id }: Rec<Journal>) => call.records(Lines).find({ journal: id })
  const wrong = deposits.filter(deposit =>
    linesOf(deposit).some(({ account, net }) => account === VAT && net < 0),
  )
  const [first] = wrong
  if (!first) return
  const paysVat = ({ card }: Journal) => card?.what === 'vat'
  const ofVat = deposits.filter(deposit => paysVat(deposit) && deposit.posted >= first.posted)
  for (const deposit of [...wrong.filter(one => !paysVat(one)), ...ofVat]) {
    const lines = linesOf(deposit)
    if (!isFixed(call, deposit, lines)) settleAnew(call, deposit, lines)
  }
}

function settleAnew(call: ChangeCall, deposit: Rec<Journal>, lines: Line[]) {
  const { card, date } = deposit
  const isVat = ({ account }: { account: string }) => account === VAT || account === KEPT
  const [side] = lines.filter(isVat)
  if (!side) return
  const paid = { account: card?.what === 'vat' ? VAT : KEPT, net: netOf(lines.filter(isVat)) }
  const anew = settleKeptVat(call, paid, { date, replaced: lines })
  const on = (sides: typeof anew, code: string) => netOf(sides.filter(({ account }) => account === code))
  if (on(lines, VAT) === on(anew, VAT)) return
  bookAnew(
    call,
    deposit,
    [
      ...lines.filter(line => !isVat(line)).map(draftOf),
      ...anew.map(part => ({ ...draftOf(side), ...part })),
    ],
    'It counted VAT kept from suppliers as paid, which it didn’t pay',
  )
}
