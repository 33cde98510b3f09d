import type { ComplianceEvents } from '../../../model/compliance/events'
import { todayBd } from '../../../model/dates'
import { yearOfBooks } from '../../../model/money/financial-year'
import type { ChangeCall } from '../../kernel/call'
import { booksOf } from '../books'

/** The books have the years for which Compliance asks for returns; those that are over stay as they were. */
export function followYearEnd(call: ChangeCall, { yearEnd, from }: ComplianceEvents['compliance.yearend']) {
  const books = booksOf.get(call)
  if (books.state === 'off') return
  const fy_start = yearEnd === '31 December' ? 1 : 7
  const turns = (books.turns ?? []).filter(turn => turn.from < from)
  const isSo = (turns.at(-1) ?? books).fy_start === fy_start
  const year = yearOfBooks({ ...books, turns }, from || todayBd(call.now))
  booksOf.save(call, { turns: isSo ? turns : [...turns, { from: year.from, fy_start }] })
}
