import { nextQuarter, todayBd } from '../../../model/dates'
import { vatReturnTurns } from '../../compliance'
import type { ChangeCall } from '../../kernel/call'
import { booksOf } from '../books'
import { TaxRuleRows, taxRuleOn } from './tax-rules'

/** Before it everybody filed each month. */
const FIRST_QUARTER = '2026-07-01'

/** New books have quarters, until somebody says otherwise. */
export function beginReturns(call: ChangeCall) {
  if (vatReturnTurns(call)) followReturns(call)
  else fileFrom(call, 'quarterly', FIRST_QUARTER)
}

/** The books have exactly the periods for which Compliance has tasks, whatever they had before. */
export function followReturns(call: ChangeCall) {
  const turns = vatReturnTurns(call) ?? []
  if (booksOf.get(call).state === 'off') return
  const days = [...turns, ...ownRows(call).map(({ effective_from }) => ({ from: effective_from }))]
    .flatMap(({ from }) => from || [])
    .sort()
  for (const day of days) {
    const turn = turns.findLast(({ from }) => from <= day)
    if (turn) fileFrom(call, turn.returns, day)
  }
}

/** Books went by a rule of their own, before they followed the answer. */
export function joinReturns(call: ChangeCall) {
  if (vatReturnTurns(call)) followReturns(call)
  else if (booksOf.get(call).state !== 'off' && !ownRows(call).length)
    fileFrom(call, 'quarterly', nextQuarter(todayBd(call.now)))
}

const ownRows = (call: ChangeCall) =>
  call
    .records(TaxRuleRows)
    .find()
    .filter(({ key }) => key === 'vat_period')

function fileFrom(call: ChangeCall, returns: 'monthly' | 'quarterly', effective_from: string) {
  const setting = returns === 'monthly' ? 'month' : 'quarter'
  if (taxRuleOn(call, 'vat_period', effective_from).setting === setting) return
  call.records(TaxRuleRows).add({
    ...{ key: 'vat_period', setting, effective_from, verified: false },
    source: vatReturnTurns(call)
      ? 'As answered in Compliance'
      : 'Quarterly unless the company chose monthly returns',
    ...{ by: '', at: call.now.toISOString() },
  })
}
