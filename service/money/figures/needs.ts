/*
 * Gathers what waits for a person from the bank, tax tasks, invoices, bills, requests and owners'
 * money into one list. The caller's rights decide which sources are asked at all. Each source
 * gives no items where nothing waits, so the lists can simply be joined. Filings and late bills
 * are worked out beforehand and handed in; the rest is read through the call.
 */
import { daysBetween, shortDay } from '../../../model/dates'
import { type NeedItem, NO_PAYMENT, type OverviewFigures } from '../../../model/money/overview'
import { FINANCE, RECORDS_MONEY } from '../../../model/money/rights'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import { plural, pluralWord } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { bankNeeds } from '../bank/waiting'
import { lateInvoices } from '../invoices/seen-invoices'
import { balances, netOf } from '../ledger/balances'
import { Journals } from '../ledger/ledger-records'
import { type MoneyRequest, Requests } from '../ledger/requests'
import { unansweredMoney } from '../owners/founder-money'
import { unpostedNeeds } from './unposted-needs'

/**
 * Figures that the caller has already worked out, so that this list agrees with them.
 */
interface Due extends Pick<OverviewFigures, 'today' | 'filings'> {
  /** what the company owes others for too long */
  late_p: Poisha
}

/** What waits for a person, most money first. */
export function needsOf(call: ReadCall, due: Due): NeedItem[] {
  // Somebody with neither right gets an empty list, and somebody with both gets the two groups
  // together.
  const needs = [
    ...(hasRight(call, RECORDS_MONEY)
      ? [...bankNeeds(call), ...paymentsDue(due), ...lateCustomers(call), ...lateBills(due)]
      : []),
    ...(hasRight(call, FINANCE)
      ? [...entriesToApprove(call), ...termsToAnswer(call), ...openingToExplain(call), ...unpostedNeeds(call)]
      : []),
  ]
  // Urgency has no part in the order. Items with equal money stay in the order in which they were
  // gathered, as the sort is stable.
  return needs.sort((one, other) => other.money_p - one.money_p)
}

const SOON_DAYS = 7

/** What the books owe with a task of Compliance that the caller may open. */
const paymentsDue = ({ today, filings }: Due) =>
  filings.flatMap(({ id, title, due_on, amount_p, seen, done }): NeedItem[] => {
    // Negative once the day has passed. For a task due on the 10th it is 7 on the 3rd, which is
    // shown, and 8 on the 2nd, which isn't yet.
    const left = daysBetween(today, due_on)
    // An amount of null isn't known and one of 0 needs no payment; neither makes an item. There is
    // no limit backwards, so an overdue payment stays until its amount is gone. A task marked as
    // done also stays while it has an amount, with a note on the missing payment.
    if (!seen || !amount_p || left > SOON_DAYS) return []
    return [
      {
        ...{ key: `due:${id}`, text: title, money_p: amount_p, verb: 'Open' },
        ...{
          urgency: left > 0 ? 2 : 3,
          why: `${left < 0 ? 'was due' : 'due'} ${shortDay(due_on)}${done ? `, ${NO_PAYMENT}` : ''}`,
        },
        go: { page: 'compliance.tasks', params: { task: id } },
      },
    ]
  })

/**
 * All overdue invoices make one item with their sum, however many there are.
 */
function lateCustomers(call: ReadCall): NeedItem[] {
  const { count, owed } = lateInvoices(call)
  if (!count) return []
  return [
    {
      ...{ key: 'late-invoices', money_p: owed, urgency: 3, verb: 'Look' },
      text: `${plural(count, 'invoice')} ${pluralWord(count, 'is', 'are')} overdue`,
      why: 'remind the customer, or record what they paid',
      go: { page: 'money.invoices', params: {} },
    },
  ]
}

/**
 * One item for all late bills; which of them are late was decided where the sum was made.
 */
const lateBills = ({ late_p }: Due): NeedItem[] =>
  late_p > 0
    ? [
        {
          ...{ key: 'late-bills', money_p: late_p, urgency: 3, verb: 'Look' },
          text: 'Pay what the company owes',
          why: 'for more than 30 days',
          go: { page: 'money.owed', params: { tab: 'we' } },
        },
      ]
    : []

function entriesToApprove(call: ReadCall): NeedItem[] {
  // Requests to reopen are left out of both the number and the sum.
  const waiting = call.records(Requests).find({ state: 'waiting', kind: { not: 'reopen' } })
  if (!waiting.length) return []
  return [
    {
      ...{ key: 'approvals', urgency: 1, verb: 'Look', money_p: amountOf(call, waiting) },
      text: `${plural(waiting.length, 'entry', 'entries')} ${pluralWord(waiting.length, 'waits', 'wait')} for approval`,
      why: 'the books don’t count what nobody else approved',
      go: { page: 'time.approvals', params: {} },
    },
  ]
}

/**
 * Only the last entry of a request counts: one that went from 500 to 450 adds 450, not 950. A
 * request without entries adds nothing.
 */
const amountOf = (call: ReadCall, requests: MoneyRequest[]) =>
  totalOf(
    requests.flatMap(({ entries }) => entries.at(-1) ?? []),
    ({ journal }) => call.records(Journals).need(journal).amount,
  )

/**
 * Each unanswered payment has its own item, and its id goes along to the page so that the right
 * one can be answered.
 */
const termsToAnswer = (call: ReadCall) =>
  unansweredMoney(call).map(
    ({ id, name, received_p }): NeedItem => ({
      ...{ key: id, money_p: received_p, urgency: 1, verb: 'Answer' },
      text: `Say how ${name}'s money came in`,
      why: 'until then it counts as a debt of the company',
      go: { page: 'money.owed', params: { tab: 'dir', answer: id } },
    }),
  )

function openingToExplain(call: ReadCall): NeedItem[] {
  // The balance can be on either side of the account, and the list needs a positive sum to sort
  // by. At exactly zero there is nothing to explain.
  const opening = Math.abs(toConfirm(call))
  if (!opening) return []
  return [
    {
      ...{ key: 'opening', money_p: poisha(opening), urgency: 0, verb: 'Look' },
      text: 'Say where the opening money came from',
      why: 'it is neither a loan nor anybody’s shares yet',
      go: { page: 'money.settings', params: {} },
    },
  ]
}

/** Opening balances that came from nobody knows where. */
export const toConfirm = (call: ReadCall) => netOf(balances(call, { accounts: ['3060'] }))
