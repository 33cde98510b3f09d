import { addDays, monthLater } from '../../../model/dates'
import { DEPOSITS, type Deposit } from '../../../model/money/intents'
import { Documents } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { balances, netOf } from '../ledger/balances'
import { paperFacts } from '../papers/paper-facts'
import type { BankLine } from './bank-records'

const FAR = 20
const MOST = 100

/** What is kept from people and suppliers in a month goes to the government in the next one. */
const KEPT: Deposit[] = ['salary_tds', 'supplier_tds', 'supplier_vds']

/** Tells which tax a line paid: its amount is what was owed, and a challan in Documents says the same. */
export function taxFinder(call: ReadCall) {
  const challans = call
    .seen(Documents)
    // few are challans: asked for a hundred that are about nobody, SQLite would look through half of all papers
    .find({ type: 'challan', status: 'filed' }, { by: 'at', down: true })
    .filter(({ personId }) => !personId)
    .slice(0, MOST)
    .map(paperFacts)
    .filter(({ number }) => number)
  return ({ amount, date }: BankLine) => {
    const near = { from: addDays(date, -FAR), to: addDays(date, FAR) }
    const challan = challans.find(
      paper => paper.amount === -amount && near.from <= paper.day && paper.day <= near.to,
    )
    const owed = (what: Deposit) =>
      -netOf(balances(call, { accounts: [DEPOSITS[what].account], to: monthLater(date.slice(0, 7), -1) }))
    const fitting = challan ? KEPT.filter(what => owed(what) === -amount) : []
    return challan && fitting.length === 1 && fitting[0]
      ? { what: fitting[0], challan: challan.number }
      : undefined
  }
}
