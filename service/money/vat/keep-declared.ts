import type { VatTime } from '../../../model/company/details'
import { earlierOf, monthEnd, monthStart, monthYear, shortDate, todayBd } from '../../../model/dates'
import { monthsOf } from '../../../model/periods'
import { vatFiledAt } from '../../compliance'
import type { ChangeCall } from '../../kernel/call'
import { renewVat, standingOn, vatStandings, vatStandingsAt } from '../../kernel/company-details'
import { refuse } from '../../kernel/refusal'
import { booksOf } from '../books'
import { closedAt } from '../close/month-records'

/**
 * No date rewrites a month that is closed, or whose return was filed, other than back to what it was declared with. Where
 * the company was registered in it, the date is that of a newer certificate.
 */
export function keepDeclared(call: ChangeCall, { before }: { before: VatTime[] }) {
  const { books_from } = booksOf.get(call)
  if (!books_from) return
  const now = vatStandings(call)
  const turns = [...before, ...now].map(({ since }) => since)
  const changed = monthsOf(books_from.slice(0, 7), todayBd(call.now).slice(0, 7)).flatMap(month => {
    const first = `${month}-01`
    const days = [first, ...turns.filter(day => first < day && day <= monthEnd(first))]
    const moments = [closedAt(call, month), vatFiledAt(call, month)].filter(moment => moment !== undefined)
    const declared = [before, ...moments.flatMap(moment => (moment ? [vatStandingsAt(call, moment)] : []))]
    const isChanged = (one: string) => declared.every(then => standingOn(then, one) !== standingOn(now, one))
    return (moments.length && days.find(isChanged)) || []
  })
  const [last] = changed.slice(-1)
  if (!last) return
  const began = before.findLast(({ status }) => status === 'registered')?.since
  if (began !== undefined && changed.every(day => standingOn(before, day) === 'registered'))
    return renewVat(call, began)
  const earliest = earlierOf(monthStart(last, 1), began || todayBd(call.now))
  refuse(
    `${monthYear(last)} is closed, or its VAT return filed, and stays as it was. “VAT registered from” can be ${shortDate(earliest)} or later.`,
  )
}
