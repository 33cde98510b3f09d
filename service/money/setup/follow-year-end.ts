import type { ComplianceEvents } from '../../../model/compliance/events'
import { todayBd } from '../../../model/dates'
import { yearOfBooks } from '../../../model/money/financial-year'
import { periodOf } from '../../../model/periods'
import { setupAnswers } from '../../compliance'
import type { ChangeCall } from '../../kernel/call'
import { booksOf } from '../books'

/** The books have the years for which Compliance asks for returns; those that are over stay as they were. */
export function followYearEnd(call: ChangeCall, { yearEnd, from }: ComplianceEvents['compliance.yearend']) {
  const books = booksOf.get(call)
  if (books.state === 'off') return
  const fy_start = yearEnd === '31 December' ? 1 : 7
  const today = todayBd(call.now)
  // it was always so, and the dates of the books can still be put right
  if (!from && today <= books.rebaseUntil) {
    const firstEnd = (begins: number) => periodOf(books.first_from, 12, begins).to
    const isUsual = books.first_to === firstEnd(books.fy_start)
    return booksOf.save(call, { fy_start, turns: [], ...(isUsual && { first_to: firstEnd(fy_start) }) })
  }
  const turns = (books.turns ?? []).filter(turn => turn.from < from)
  const isSo = (turns.at(-1) ?? books).fy_start === fy_start
  const year = yearOfBooks({ ...books, turns }, from || today)
  booksOf.save(call, { turns: isSo ? turns : [...turns, { from: year.from, fy_start }] })
}

/** Books that began before they followed have years from July, whatever Compliance was told. */
export function joinYearEnds(call: ChangeCall) {
  const { fy_start, turns } = booksOf.get(call)
  const yearEnd = setupAnswers(call)?.yearEnd
  if (yearEnd === '31 December' && fy_start === 7 && !turns?.length)
    followYearEnd(call, { yearEnd, from: '' })
}
