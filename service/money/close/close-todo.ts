/*
 * Gathers what is still open in a month from requests, bank lines, the ledger, places and
 * salaries, and returns it as one list of things to do. The helpers take the same call and month,
 * and return an empty array once their point is settled, so the results can simply be spread
 * together. An item carries a key, a text, a link and whether it blocks, and those that block come
 * first. It only reads: what counts as settled is worked out again from the records on each call.
 */
import { monthEnd, monthStart, monthYear, shortDay } from '../../../model/dates'
import type { CloseTodo } from '../../../model/money/close'
import { lacksEvidence } from '../../../model/money/evidence'
import { isCashBox } from '../../../model/money/place'
import { joinNames } from '../../../model/names'
import { plural, pluralWord } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { BankLines } from '../bank/bank-records'
import { missingLines } from '../bank/missing-lines'
import { balances, netOf } from '../ledger/balances'
import { lacksSalaries } from '../ledger/book-salaries'
import { Journals } from '../ledger/ledger-records'
import { Requests } from '../ledger/requests'
import { BalanceChecks, Places } from '../places/place-records'
import { heldOn } from '../places/seen-places'
import { openTerms } from './books-checks'
import { MonthAcks } from './month-records'
import { evidenceIn } from './place-months'

/** What a person has to do before a month closes, and after that what is worth doing. */
export function closeTodo(call: ReadCall, month: string): CloseTodo[] {
  const items = [
    ...waiting(call, month),
    ...unsorted(call, month),
    ...comingIn(call, month),
    ...unsure(call, month),
    ...ownersMoney(call, month),
    ...approvedAlone(call, month),
    ...balancesThatDiffer(call, month),
    ...unproven(call, month),
    ...salaries(call, month),
  ]
  // True counts as 1 and false as 0, so a blocking item goes before one that doesn't block.
  // Sorting is stable, so within both groups the items keep the order in which they were spread
  // above.
  return items.sort((one, other) => Number(other.blocks) - Number(one.blocks))
}

function waiting(call: ReadCall, month: string): CloseTodo[] {
  // A request to reopen is no entry of the month. With two waiting entries and one such request
  // the count is 2.
  const count = call.records(Requests).count({ month, state: 'waiting', kind: { not: 'reopen' } })
  if (!count) return []
  return [
    {
      ...{ key: 'waiting', blocks: true, link: { page: 'time.approvals', params: {} } },
      text: `${plural(count, 'entry', 'entries')} of this month ${pluralWord(count, 'waits', 'wait')} for approval`,
    },
  ]
}

function unsorted(call: ReadCall, month: string): CloseTodo[] {
  // Bank lines are found by their day, not by a month, so the month becomes its first and last
  // day.
  const count = call.records(BankLines).count({ state: 'waiting', date: spanOf(month) })
  if (!count) return []
  return [
    {
      ...{ key: 'unsorted', blocks: true, link: { page: 'money.review', params: {} } },
      text: `${plural(count, 'line')} of bank statements ${pluralWord(count, 'waits', 'wait')} to be sorted`,
    },
  ]
}

/** They would find their month closed. */
function comingIn(call: ReadCall, month: string): CloseTodo[] {
  const count = missingLines(call, spanOf(month))
  if (!count) return []
  return [
    {
      ...{ key: 'coming', blocks: true, link: { page: 'money.import', params: {} } },
      text: `${plural(count, 'line')} of an uploaded statement ${pluralWord(count, 'is', 'are')} not in yet`,
    },
  ]
}

function unsure(call: ReadCall, month: string): CloseTodo[] {
  // There is no `from`: whatever is left on 3060 from earlier months counts too, and is asked for
  // in later months until the net is zero.
  const open = netOf(balances(call, { accounts: ['3060'], to: month }))
  if (!open) return []
  return [
    {
      ...{ key: 'opening', blocks: true, link: { page: 'money.settings', params: {} } },
      text: 'Say where the opening money came from',
    },
  ]
}

function ownersMoney(call: ReadCall, month: string): CloseTodo[] {
  const open = openTerms(call, spanOf(month))
  // The first one serves twice: it is undefined when nothing is open, and otherwise its id goes
  // into the link.
  const [first] = open
  if (!first) return []
  return [
    {
      ...{ key: 'founder', blocks: true, ack: 'founder_terms' },
      text: `Say how the money of ${joinNames(open.map(({ name }) => name))} came in`,
      // the first one's questions open at once
      link: { page: 'money.owed', params: { tab: 'dir', answer: first.id } },
    },
  ]
}

function approvedAlone(call: ReadCall, month: string): CloseTodo[] {
  // One request can hold several entries, so their journal numbers are flattened into one list.
  const alone = call
    .records(Requests)
    .find({ month, state: 'approved' })
    .filter(({ decided }) => decided?.alone)
    .flatMap(({ entries }) => entries.map(({ journal }) => call.records(Journals).need(journal).no))
  // One acknowledgement covers the whole month, also for entries that were approved alone after it
  // was given.
  const isSeen = call
    .records(MonthAcks)
    .find({ month })
    .some(({ kind }) => kind === 'self_approved')
  if (!alone.length || isSeen) return []
  return [
    {
      ...{ key: 'alone', blocks: true, ack: 'self_approved' },
      text: `Approved by whoever wrote it: ${joinNames(alone)}`,
    },
  ]
}

/** The last balance that somebody gave for each account in the month is what the books say. */
function balancesThatDiffer(call: ReadCall, month: string): CloseTodo[] {
  const { from, to } = spanOf(month)
  return call
    .records(Places)
    .find()
    .flatMap((place): CloseTodo[] => {
      const { id, name, kind } = place
      const link = { page: 'money.place', params: { id } }
      // Sorted by day downwards, so with balances of the 10th and the 31st only that of the 31st
      // is compared.
      const check = call
        .records(BalanceChecks)
        .first({ place: id, asOf: { from, to } }, { by: 'asOf', down: true })
      if (!check) {
        // Without a balance the place is mentioned only if something moved in the month, and the
        // item doesn't block. Personal places and cash boxes are left out here, though a balance
        // given for them is still compared below.
        const hasMoved = balances(call, { from: month, to: month }).some(row => row.place === id)
        const isWanted = hasMoved && kind !== 'personal' && !isCashBox(kind)
        return isWanted
          ? [{ key: `balance:${id}`, blocks: false, link, text: `${name}: add the balance of a statement` }]
          : []
      }
      // The books are taken as they stood on the day of the balance, so that what moved later in
      // the month makes no difference.
      if (check.balance === heldOn(call, place, check.asOf)) return []
      const day = shortDay(check.asOf)
      return [
        {
          ...{ key: `differs:${id}`, blocks: true, link },
          text: `${name}: the books differ from ${isCashBox(kind) ? 'what was counted' : 'the statement'} on ${day}`,
        },
      ]
    })
}

function unproven(call: ReadCall, month: string): CloseTodo[] {
  // The evidence is prepared once for the month, and the function that comes back is then asked
  // for one place after another.
  const squareOf = evidenceIn(call, [month])
  return call
    .records(Places)
    .find()
    .flatMap(({ id, name }): CloseTodo[] => {
      const { s, missing } = squareOf(id, month)
      if (!lacksEvidence(s)) return []
      return [
        {
          ...{ key: `evidence:${id}`, blocks: true, link: { page: 'money.place', params: { id } } },
          text: `${name}: ${plural(missing, 'payment')} of ${monthYear(month)} ${pluralWord(missing, 'needs', 'need')} evidence`,
        },
      ]
    })
}

/** Approved after the close they would wait for the month to open again. */
function salaries(call: ReadCall, month: string): CloseTodo[] {
  if (!lacksSalaries(call, month)) return []
  return [
    {
      ...{
        key: 'salaries',
        blocks: false,
        link: { page: 'compliance.salary', params: { view: 'month', m: month } },
      },
      text: `Approve the salaries of ${monthYear(month)}: this month's books lack them`,
    },
  ]
}

/**
 * The month has to be in the form `2026-10`. The added day makes it a full date for the two
 * helpers, giving 2026-10-01 to 2026-10-31.
 */
export const spanOf = (month: string) => ({
  from: monthStart(`${month}-01`),
  to: monthEnd(`${month}-01`),
})
