import { laterOf, monthStart, quarterStart, todayBd } from '../../../model/dates'
import type { Events } from '../../../model/events'
import { vatReturns } from '../../compliance'
import type { ChangeCall } from '../../kernel/call'
import { booksOf } from '../books'
import { TaxRuleRows, taxRuleOn } from './tax-rules'

/** Before it everybody filed each month. */
const FIRST_QUARTER = '2026-07-01'

/** New books have periods as the company files its returns. */
export const beginReturns = (call: ChangeCall) =>
  fileFrom(call, vatReturns(call), quarterStart(booksOf.get(call).books_from))

/** Of a company that answered otherwise than its books went, the periods that have begun stay. */
export function followReturns(call: ChangeCall, { returns, from }: Events['compliance.vatreturns']) {
  const { state, books_from } = booksOf.get(call)
  if (state === 'off') return
  const running = quarterStart(todayBd(call.now))
  fileFrom(call, returns, from || (books_from < running ? monthStart(running, 3) : running))
}

/** Books went by a rule of their own, before they followed the answer. */
export function joinReturns(call: ChangeCall) {
  const returns = vatReturns(call)
  const hasOwn = call
    .records(TaxRuleRows)
    .find()
    .some(({ key }) => key === 'vat_period')
  if (booksOf.get(call).state !== 'off' && (returns || !hasOwn))
    fileFrom(call, returns, monthStart(quarterStart(todayBd(call.now)), 3))
}

/** Returns are quarterly unless somebody chose monthly ones. */
function fileFrom(call: ChangeCall, returns: ReturnType<typeof vatReturns>, day: string) {
  const setting = returns === 'monthly' ? 'month' : 'quarter'
  const effective_from = laterOf(day, FIRST_QUARTER)
  if (taxRuleOn(call, 'vat_period', effective_from).setting === setting) return
  call.records(TaxRuleRows).add({
    ...{ key: 'vat_period', setting, effective_from, verified: false },
    source: returns ? 'As answered in Compliance' : 'Quarterly unless the company chose monthly returns',
    ...{ by: '', at: call.now.toISOString() },
  })
}
