import { daysBetween, shortDate } from '../../../model/dates'
import type { BankLine } from '../../../model/money/bank-review'
import type { MoneyApproval } from '../../../model/money/close'
import type { DrillPage } from '../../../model/money/drill'
import { LONGEST_PAGE } from '../../../model/page'
import { poisha } from '../../../model/poisha'
import type { LimitSaid } from '../../kernel/limit-said'
import { pointsOf } from '../../kernel/points'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { CASH_ACCOUNTS } from '../ledger/ledger-records'
import { entriesHolding } from './entries-called'
import { type Days, paymentLines, payments } from './payments'
import { taka } from './taka'

/**
 * What a contact paid or got may stand in the books without them: a bank line holds only the name of whoever sent it, and some of
 * those still wait to be sorted. Nobody should hear that a customer didn't pay whose money is there.
 */
export async function paymentsWithoutContact(
  work: Work,
  { name, known }: { name: string; known: DrillPage['lines'] },
  when?: Days,
) {
  const called = name.replace(LEGAL_FORM, '')
  const { items } = await entriesHolding(work, called)
  const holding = new Set(items.map(({ id }) => id))
  const isNamed = new Set(known.map(({ journal_id }) => journal_id))
  const moved = holding.size ? await payments(work, when, { accounts: CASH_ACCOUNTS, sign: 1 }) : undefined
  const unnamed = moved?.lines.filter(({ journal_id }) => holding.has(journal_id) && !isNamed.has(journal_id))
  const inbox = await whereOpen(work.ask('acc.review.inbox', 'all'))
  const isTheirs = ({
    description,
    ref,
    value_date,
  }: {
    description: string
    ref: string
    value_date: string
  }) =>
    `${description} ${ref}`.toLowerCase().includes(called.toLowerCase()) &&
    (!when || (when.from <= value_date && value_date <= when.to))
  // a payment that was typed is in the books before its bank line is sorted
  const isKnown = ({ amount_p, value_date }: BankLine) =>
    known.some(
      ({ value_p, entry_date }) =>
        value_p === amount_p && Math.abs(daysBetween(entry_date, value_date)) <= DAYS_TO_ARRIVE,
    )
  const waiting = inbox?.lines.filter(line => isTheirs(line) && !isKnown(line)) ?? []
  const toSort = work.link('the inbox', 'money.review')
  return [
    ...(unnamed?.length
      ? [`**By the name on the bank line, though no contact was recorded:**`, ...paymentLines(work, unnamed)]
      : []),
    ...(waiting.length ? stillToSort(waiting, toSort) : []),
  ]
}

const DAYS_TO_ARRIVE = 5

/** "What is the 18500 in the bank?" may not be in the books yet. */
export async function linesOnStatement(work: Work, { holds }: LimitSaid, when?: Days) {
  const inbox = await whereOpen(work.ask('acc.review.inbox', 'all'))
  const same = inbox?.lines.filter(
    ({ amount_p, value_date }) =>
      holds(Math.abs(amount_p) / 100) && (!when || (when.from <= value_date && value_date <= when.to)),
  )
  return same?.length ? stillToSort(same, work.link('the inbox', 'money.review')) : []
}

/** "What is the 18400 Sharmin wants to book?" is in the books only once somebody approves it. */
export async function askedForBooks(work: Work, { holds }: LimitSaid, when?: Days) {
  const waiting = await whereOpen(work.ask('waits.list', 'money.approval', { limit: LONGEST_PAGE }))
  const same = waiting?.items.filter(({ record }) => {
    const { kind, amount_p, date } = record as MoneyApproval
    return kind !== 'reopen' && holds(amount_p / 100) && (!when || (when.from <= date && date <= when.to))
  })
  const page = work.link('Approvals', 'time.approvals')
  return same?.length
    ? [
        `**Not in the books yet, as it waits for an answer in ${page}:**`,
        ...pointsOf(
          same,
          ({ title, sub, page, params }) => `${work.link(title, page, params)}${sub ? ` (${sub})` : ''}`,
          page,
        ),
      ]
    : []
}

const stillToSort = (lines: BankLine[], toSort: string) => [
  `**On the bank statement, and still to be sorted in ${toSort}:**`,
  ...pointsOf(lines, lineText, toSort),
]

/** "3 Feb 2027, POS STAR TECH LTD UTTARA: ৳18,500 paid" */
export function lineText({ value_date, description, currency, amount_p }: BankLine) {
  const amount = Math.abs(amount_p)
  const size = currency === 'BDT' ? taka(poisha(amount)) : `${currency} ${(amount / 100).toFixed(2)}`
  return `${shortDate(value_date)}, ${description}: ${size} ${amount_p < 0 ? 'paid' : 'came in'}`
}

/** Banks cut it off. */
const LEGAL_FORM = / (?:ltd|limited|ab|inc|llc|plc|gmbh|co)\.?$/i
