/*
 * Gathers the figures of the money home from the ledger, the places that hold money, the filings
 * and the salaries, and a smaller set for a home card. The full view first asks stillToCome which
 * months lack salaries and which filings lie ahead, then feeds those answers into the result, the
 * runway and the needs. Both views take filings from taxAhead, so they pick from one list. Today
 * and the highest posted number are read once and handed on, and nothing is written here.
 */
import { addDays, monthEnd, monthStart, todayBd } from '../../../model/dates'
import {
  type HomeCardFigures,
  type OverviewFigures,
  SIX_WEEKS,
  type StillToCome,
} from '../../../model/money/overview'
import { monthsOf } from '../../../model/periods'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import { filingsDue, setupAnswers } from '../../compliance'
import type { ReadCall } from '../../kernel/call'
import { booksOf, needBooks } from '../books'
import { lacksSalaries } from '../ledger/book-salaries'
import { unbookedSalaries } from '../ledger/booked-salaries'
import { Journals } from '../ledger/ledger-records'
import { owedSummary } from '../owners/directors'
import { placesSummary } from '../places/seen-places'
import { bookSums } from '../reports/book-sums'
import { lateOwed } from '../reports/owed'
import { sortSummary } from '../sorting/sort-list'
import { cashFlows, costsIn, daysUntil, profitIn, runwayOf, whyCashChanged } from './cash-flow'
import { monthlyDues } from './monthly-dues'
import { needsOf, toConfirm } from './needs'

/** What is owed since a quarter began is paid by then. */
const FIVE_MONTHS = 150

/** The money home: where the company stands, and what waits for a person. */
export function overview(call: ReadCall): OverviewFigures {
  const { books_from } = needBooks(call)
  const today = todayBd(call.now)
  const { without_salaries, filings, books_due } = stillToCome(call)
  const lastMonth = monthStart(today, -1)
  // Months count as lacking for two reasons, and the profit of last month is marked for either.
  // The current month is looked up in without_salaries alone.
  const lacking = [...without_salaries, ...unbookedSalaries(call)]
  const lacks_salaries = lacking.includes(lastMonth.slice(0, 7))
  const salaries_to_come = lacks_salaries || without_salaries.includes(today.slice(0, 7))
  // Entries that wait have 0 here, so the highest number is 0 until something is posted, and that
  // is what first_run tells.
  const hwm = call.records(Journals).first({}, { by: 'posted', down: true })?.posted ?? 0
  const { places, cash_p, stale } = placesSummary(call)
  const open = places.filter(({ closed_on }) => !closed_on)
  // Personal places are a part of the open ones, so they are taken off the count of places below:
  // five open with two personal gives 3.
  const held = open.filter(({ kind }) => kind === 'personal')
  const monthOf = (day: string) => ({ from: day, to: monthEnd(day), hwm })
  const profit = profitIn(call, monthOf(lastMonth))
  // In May, lastMonth is April and this is March. The change in profit stays null unless the books
  // had begun by March and neither month lacks salaries; a missing cost would look like a better
  // month.
  const before = monthStart(today, -2)
  const flows = cashFlows(call, books_from, today, hwm)
  // There is no lower bound on the days, so a filing past its due date still counts. One without
  // an amount adds 0.
  const dueSoon = poisha(
    totalOf(
      filings.filter(({ due_on }) => daysUntil(today, due_on) <= 30),
      ({ amount_p }) => amount_p ?? poisha(0),
    ),
  )
  const owed = owedSummary(call)
  const books = bookSums(call)
  // Rows that lean the other way add nothing instead of lowering the sum: with sign -1, nets of
  // -500 and 200 give 500, not 300.
  const sumOver = (rows: { net_p: Poisha }[], sign: 1 | -1) =>
    totalOf(rows, ({ net_p }) => poisha(Math.max(0, net_p * sign)))
  const we_owe_overdue_p = lateOwed(call, books, 'owed_we', today)
  return {
    ...{ first_run: !hwm, today, hwm_seq: hwm, flows, filings, salaries_to_come },
    status: stale.length
      ? `${stale.map(({ name }) => name).join(', ')}: no balance for more than a week.`
      : '',
    runway: runwayOf(call, books_from, today, cash_p, dueSoon),
    cash: {
      total_p: cash_p,
      sub: stale.length ? `${stale.length} more than 7 days old` : '',
      places: open.length - held.length,
      held: {
        total_p: totalOf(held, ({ balance_p }) => balance_p),
        places: held.map(({ name, as_of }) => ({ name, as_of })),
      },
    },
    result: {
      ...profit,
      month: lastMonth,
      prev_month: before,
      lacks_salaries,
      change_p:
        monthStart(books_from) <= before && !lacks_salaries && !lacking.includes(before.slice(0, 7))
          ? poisha(profit.profit_p - profitIn(call, monthOf(before)).profit_p)
          : null,
    },
    owed: {
      ...{ to_us_p: sumOver(owed.to_us, 1), we_owe_p: sumOver(owed.we_owe, -1) },
      to_us_overdue_p: lateOwed(call, books, 'owed_us', today),
      we_owe_overdue_p,
    },
    why: whyCashChanged(call, { from: `${flows[0]?.month ?? today.slice(0, 7)}-01`, to: today, hwm }),
    where: costsIn(call, monthOf(lastMonth)),
    where_all: costsIn(call, { from: books_from || today, to: today, hwm }),
    needs: needsOf(call, { today, filings, late_p: we_owe_overdue_p }),
    sort: sortSummary(call),
    books_due,
    tracks_filings: Boolean(setupAnswers(call)),
  }
}

/** What the figures of the books lack, and what is to be paid next. */
export function stillToCome(call: ReadCall): StillToCome {
  const { books_from } = needBooks(call)
  const today = todayBd(call.now)
  // Without a first day of the books, the range shrinks to the current month.
  return {
    books_from: books_from || today,
    without_salaries: monthsOf((books_from || today).slice(0, 7), today.slice(0, 7)).filter(month =>
      lacksSalaries(call, month),
    ),
    ...taxAhead(call, today),
  }
}

export function homeCard(call: ReadCall): HomeCardFigures {
  const { books_from, state } = booksOf.get(call)
  const today = todayBd(call.now)
  const { places, cash_p } = placesSummary(call)
  const next = taxAhead(call, today).filings.find(({ done }) => !done)
  // The filter narrows only the list of places; cash_p stays as placesSummary gave it. The runway
  // here sets nothing aside for filings, unlike the one in overview.
  return {
    cash_p,
    places: places
      .filter(({ closed_on, kind }) => !closed_on && kind !== 'personal')
      .map(({ name, as_of, stale }) => ({ name, as_of, stale })),
    runway: runwayOf(call, books_from || today, today, cash_p, poisha(0)),
    next_filing: next ?? null,
    provisional: state === 'setup' && toConfirm(call) !== 0,
  }
}

/** The next six weeks, and whatever the books owe already for a later day. */
function taxAhead(call: ReadCall, today: string) {
  const { filings, books_due } = monthlyDues(call, filingsDue(call, addDays(today, FIVE_MONTHS)))
  const soon = addDays(today, SIX_WEEKS)
  // A task 100 days off stays if it has an amount, and drops out if that is null or 0.
  return { filings: filings.filter(({ due_on, amount_p }) => due_on <= soon || amount_p), books_due }
}
