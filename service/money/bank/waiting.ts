/*
 * Turns what the bank inbox still holds into a badge number and into entries for the money home.
 * Both are counted afresh through the call they are given. The badge is left out without the money
 * right, and an entry without anything to count.
 */
import type { NeedItem } from '../../../model/money/overview'
import { RECORDS_MONEY } from '../../../model/money/rights'
import { poisha } from '../../../model/poisha'
import { plural } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { Places } from '../places/place-records'
import { BankLines, Imports } from './bank-records'

/** Lines to sort, for those who may. */
export const inboxBadge = (call: ReadCall): Record<string, number> =>
  hasRight(call, RECORDS_MONEY) ? { 'money.review': call.records(BankLines).count({ state: 'waiting' }) } : {}

/** What waits in the inbox, for the money home. */
export function bankNeeds(call: ReadCall): NeedItem[] {
  const lines = call.records(BankLines)
  const waiting = lines.count({ state: 'waiting' })
  const files = call.records(Imports).count({ status: 'quarantined' })
  // Taka alone is added up: a line of a dollar account still counts in the text, but not in the
  // sum.
  const inTaka = call
    .records(Places)
    .find()
    .filter(({ currency }) => currency === 'BDT')
    .map(({ id }) => id)
  // Called for money in and money out apart, whose difference adds up sizes: lines of 500 and −300
  // give 500 − (−300) = 800, where one sum would give 200.
  const sumOf = (amount: { from: number } | { to: number }) =>
    lines.sum('amount', { state: 'waiting', place: { in: inTaka }, amount })
  const base = { urgency: 0 as const, go: { page: 'money.review', params: {} } }
  return [
    ...(waiting
      ? [
          {
            ...{
              ...base,
              key: 'bank-lines',
              verb: 'Sort',
              money_p: poisha(sumOf({ from: 1 }) - sumOf({ to: -1 })),
            },
            text: `Say what ${plural(waiting, 'bank line')} ${waiting === 1 ? 'was' : 'were'}`,
            why: 'they came with a statement',
          },
        ]
      : []),
    ...(files
      ? [
          {
            ...{ ...base, key: 'bank-files', verb: 'Fix', money_p: poisha(0) },
            text: `${plural(files, 'statement')} ${files === 1 ? "doesn't" : "don't"} add up`,
            why: 'nothing from it reached the books',
          },
        ]
      : []),
  ]
}
