/*
 * Compares the VAT standings from before a change with those the call now has, so the change must
 * be saved before this runs. It looks for days in closed or filed months whose standing would
 * differ from what was declared, and refuses, asks, or renews the registration from its earlier
 * beginning. Whether it asks depends on the account balances between the old and the new
 * beginning.
 */
import type { VatDate, VatTime } from '../../../model/company/details'
import { addDays, earlierOf, monthEnd, monthStart, monthYear, shortDate, todayBd } from '../../../model/dates'
import { SOLD_ACCOUNTS } from '../../../model/money/invoices'
import { monthsOf } from '../../../model/periods'
import { vatFiledAt } from '../../compliance'
import type { ChangeCall } from '../../kernel/call'
import { renewVat, standingOn, vatStandings, vatStandingsAt } from '../../kernel/company-details'
import { refuse } from '../../kernel/refusal'
import { booksOf } from '../books'
import { closedAt } from '../close/month-records'
import { balances } from '../ledger/balances'

/**
 * No date rewrites a month that is closed, or whose return was filed, other than back to what it was declared with. Where
 * the company was registered in it, the date is that of a newer certificate. In other months with sales somebody has to say
 * whether it is.
 */
export function keepDeclared(
  call: ChangeCall,
  { before, vatDate }: { before: VatTime[]; vatDate?: VatDate | undefined },
) {
  const { books_from } = booksOf.get(call)
  if (!books_from) return
  const now = vatStandings(call)
  // Within a month the standing can differ only from its first day or from a day on which either
  // list turns. With a turn on 15 August, the 1st and the 15th are enough to look at.
  const turns = [...before, ...now].map(({ since }) => since)
  const changed = monthsOf(books_from.slice(0, 7), todayBd(call.now).slice(0, 7)).flatMap(month => {
    const first = `${month}-01`
    const days = [first, ...turns.filter(day => first < day && day <= monthEnd(first))]
    const moments = [closedAt(call, month), vatFiledAt(call, month)].filter(moment => moment !== undefined)
    const declared = [before, ...moments.flatMap(moment => (moment ? [vatStandingsAt(call, moment)] : []))]
    // A day counts as changed only if it differs from the standing before and from that at each
    // closing or filing. Going back to any of these is therefore let through.
    const isChanged = (one: string) => declared.every(then => standingOn(then, one) !== standingOn(now, one))
    return (moments.length && days.find(isChanged)) || []
  })
  const [last] = changed.slice(-1)
  const began = beginningOf(before)
  if (last && (began === undefined || changed.some(day => standingOn(before, day) !== 'registered'))) {
    // With August as the last month touched, the date offered is 1 September, or the earlier
    // beginning, or today where there was none, if that comes first.
    const earliest = earlierOf(monthStart(last, 1), began || todayBd(call.now))
    refuse(
      `${monthYear(last)} is closed, or its VAT return filed, and stays as it was. “VAT registered from” can be ${shortDate(earliest)} or later.`,
    )
  }
  // As many standings as before means that one was altered rather than added; only then can the
  // two beginnings be weighed against each other.
  const begins = before.length === now.length ? beginningOf(now) : undefined
  if (began === undefined) return
  // The date may have moved either way, so the two days are sorted to make a span that runs
  // forward.
  const isUnsure =
    begins !== undefined &&
    hasSalesBetween(call, last ? [monthStart(last, 1), begins] : [began, begins].sort())
  if (isUnsure && !vatDate)
    refuse(
      'The VAT of sales in the books depends on this date. Is it that of a newer certificate, or was the one before wrong?',
      'vatdate',
    )
  if (isUnsure && last && vatDate === 'right')
    refuse(
      `${monthYear(last)} is closed, or its VAT return filed, with VAT: the company was registered by then. Save this date as that of a newer certificate, or open that month again first.`,
    )
  // The earlier beginning is handed on, not the new one.
  if (last || (isUnsure && vatDate === 'newer')) renewVat(call, began)
}

const beginningOf = (standings: VatTime[]) =>
  standings.findLast(({ status }) => status === 'registered')?.since

/**
 * Balances go by month, so both ends widen to whole months: from 10 July to 5 September looks at
 * July through September. The end itself is left out, so 1 September looks no further than August.
 * Equal days have nothing between them.
 */
const hasSalesBetween = (call: ChangeCall, [from = '', to = '']: string[]) =>
  from < to &&
  balances(call, {
    accounts: [...SOLD_ACCOUNTS, ...CLAIMED_AND_OWED],
    ...{ from: from.slice(0, 7), to: addDays(to, -1).slice(0, 7) },
  }).length > 0

const CLAIMED_AND_OWED = ['1310', '2110']
