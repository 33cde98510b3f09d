/*
 * Takes the books from off through setup to final, and tells the screens how far they are.
 * switchOn checks the answers, saves them and then books what other parts of the company already
 * know. Until finishSetup or the last day for corrections, correctDates can move the start: it
 * reverses the openings, saves the new dates and posts the openings anew. The booking functions
 * run after the dates are saved, in both cases.
 */
import { isDeepStrictEqual } from 'node:util'
import { addDays, daysBetween, shortDate, todayBd } from '../../../model/dates'
import type { EntryShape } from '../../../model/money/entry'
import { isCashBox, paysPeople } from '../../../model/money/place'
import { FINANCE } from '../../../model/money/rights'
import {
  type BookDates,
  type BooksStart,
  correctableUntil,
  type Sells,
  type SetupState,
  type SwitchOn,
} from '../../../model/money/setup'
import { changeVatStanding, knownAnswers } from '../../compliance'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails, vatStanding } from '../../kernel/company-details'
import { refuse } from '../../kernel/refusal'
import { checkRight } from '../../kernel/rights'
import { approvedMonths } from '../../payroll'
import { BankLines } from '../bank/bank-records'
import { booksOf, needBooks } from '../books'
import { Months } from '../close/month-records'
import { coveredTo } from '../close/place-months'
import { Invoices } from '../invoices/invoice-records'
import { bookApprovedIncentives } from '../ledger/book-incentives'
import { bookApprovedSalaries } from '../ledger/book-salaries'
import { Journals, Lines } from '../ledger/ledger-records'
import { post, reverse } from '../ledger/post'
import { bookKnownShares } from '../owners/book-shares'
import { takeFiledPapers } from '../papers/filed-papers'
import { Places } from '../places/place-records'
import { seenPlaces } from '../places/seen-places'
import { beginReturns } from '../tax/follow-returns'
import { usualVats } from '../vat/usual-vat'
import { heldAnything, lastOpening, OPENING, openingEntries } from './opening'
import { settleAnew } from './settle-anew'

const ASK_AFTER_DAYS = 90

export function setupState(call: ReadCall): SetupState {
  const books = booksOf.get(call)
  const today = todayBd(call.now)
  const isOn = books.state !== 'off'
  const days = isOn ? daysBetween(books.switchedOn, today) : 0
  // Before the books are on, most dates are missing and the answers known to Compliance are
  // offered instead. ask_reason turns true from the 90th day in setup, until whyOpen is filled.
  // starts_at_zero holds just as long as no place has an opening balance, whatever was said
  // before.
  return {
    on: isOn,
    state: books.state,
    ...(isOn && {
      ...{ books_from: books.books_from, first_from: books.first_from, first_to: books.first_to },
      fy_start: books.fy_start,
      turns: books.turns,
    }),
    days_in_setup: days,
    rebase_until: books.rebaseUntil,
    rebase_days_left: isOn ? Math.max(0, daysBetween(today, books.rebaseUntil)) : 0,
    ask_reason: books.state === 'setup' && days >= ASK_AFTER_DAYS && !books.whyOpen,
    first_year: books.first_year,
    usual_vat: usualVats(call),
    vat: knownVat(call),
    sells: books.sells,
    start: books.start,
    ...(!isOn && {
      incorporated: knownAnswers(call).incorporated || firstPaidDay(call),
      fy_start: knownAnswers(call).yearEnd === '31 December' ? 1 : 7,
    }),
    opening: lastOpening(call),
    starts_at_zero: Boolean(books.startsAtZero) && !heldAnything(call),
    places: isOn
      ? seenPlaces(call)
          .filter(({ closed_on }) => !closed_on)
          .map(({ id, name, as_of, kind }) => ({
            ...{ name, as_of, statement_to: isCashBox(kind) ? null : coveredTo(call, id) },
          }))
      : [],
    to_sort: isOn ? call.records(BankLines).count({ state: 'waiting' }) : 0,
    incentives_paid_from: books.incentives_paid_from ?? '',
    has_closed_month: call.records(Months).count({ status: 'closed' }) > 0,
    rebases: books.rebases.map(({ at, reason }) => ({ at, reason })),
  }
}

/** A company that paid people was there by then, and its books are to hold what that cost. */
function firstPaidDay(call: ReadCall) {
  // Months are text such as 2026-03, so sorting puts the earliest first and the result is
  // 2026-03-01. Without approved months it is undefined.
  const [first] = approvedMonths(call).sort()
  return first && `${first}-01`
}

function knownVat(call: ReadCall): SetupState['vat'] {
  if (!companyDetails(call).vat) return 'registered'
  const standing = vatStanding(call)
  // The company details say none where setup says not_registered; switchOn turns it the other way
  // round.
  return standing === 'none' ? 'not_registered' : standing
}

/** What a company says of its books before they are on; afterwards it's for Finance to change. */
export function planBooks(call: ChangeCall, plan: { sells?: Sells[]; start?: BooksStart }) {
  const books = booksOf.get(call)
  // While the books are off the whole plan is saved. Once they are on, start is ignored and sells
  // needs the right to Finance.
  if (books.state === 'off') return booksOf.save(call, plan)
  const { sells } = plan
  // Compared in sorted order, so the same choices in another order save nothing and ask for no
  // right.
  if (!sells || isDeepStrictEqual([...sells].sort(), [...books.sells].sort())) return
  checkRight(call, FINANCE)
  booksOf.save(call, { sells })
}

export function startAtZero(call: ChangeCall, startsAtZero: boolean) {
  if (startsAtZero !== Boolean(booksOf.get(call).startsAtZero)) booksOf.save(call, { startsAtZero })
}

export function switchOn(call: ChangeCall, answers: SwitchOn) {
  if (booksOf.get(call).state !== 'off') refuse('Money is on already.')
  if (!answers.sells.length) refuse('Say what the company sells.')
  // Everything is checked before the first change is made.
  checkDates(answers, todayBd(call.now))
  const switchedOn = todayBd(call.now)
  const { vat_status, start, ...books } = answers
  changeVatStanding(call, vat_status === 'not_registered' ? 'none' : vat_status)
  // start is written only if it was answered, so that one saved earlier by planBooks isn't
  // overwritten with nothing.
  booksOf.save(call, {
    ...books,
    ...(start && { start }),
    ...{ state: 'setup', switchedOn, rebaseUntil: correctableUntil(switchedOn) },
  })
  beginReturns(call)
  bookKnownShares(call)
  bookApprovedSalaries(call)
  bookApprovedIncentives(call)
  takeFiledPapers(call)
}

function checkDates({ first_from, first_to, books_from }: BookDates, today: string) {
  if (first_from > today) refuse('The company can’t have been incorporated after today.')
  if (first_to <= first_from) refuse('The first financial year ends after it starts.')
  // Counted in days: a company that began on 1 January 2026 can end its first year on 3 July 2027
  // at the latest.
  if (daysBetween(first_from, first_to) > 548) refuse('A first financial year is at most 18 months long.')
  if (books_from < first_from) refuse('The books can’t start before the company did.')
  if (books_from > today) refuse('The books can’t start after today.')
}

export function finishSetup(call: ChangeCall, firstYear: 'yes' | 'no') {
  if (needBooks(call).state !== 'setup') refuse('Setup is finished already.')
  // From here on correctDates refuses, and enterOpening sends its corrections to approval.
  booksOf.save(call, { state: 'final', first_year: firstYear })
}

/** What the books keep in step with their first day by themselves. */
const FOLLOW: EntryShape[] = ['opening', 'shares', 'salary']

/** The dates are put right: opening balances move to the new start, and the old dates stay on record. */
export function correctDates(call: ChangeCall, dates: BookDates, reason: string) {
  const books = needBooks(call)
  const today = todayBd(call.now)
  if (books.state !== 'setup' || today > books.rebaseUntil)
    refuse('The dates are final. Correct mistakes with entries.')
  checkDates(dates, today)
  // Looks for an invoice from before the present start, not the new one. It blocks a move of the
  // first day, but not a correction of the other dates.
  const older = call
    .records(Invoices)
    .first(
      { kind: 'invoice', status: 'recorded', issuedOn: { to: addDays(books.books_from, -1) } },
      { by: 'issuedOn' },
    )
  if (older && dates.books_from !== books.books_from)
    refuse(
      `Invoice ${older.number} is from before the books. Cancel it first, and record it anew after this.`,
    )
  const early = call
    .records(Journals)
    .find({ date: { to: addDays(dates.books_from, -1) } }, { by: 'date' })
    .filter(({ reversedBy, reverses }) => !reversedBy && !reverses)
  // Openings, shares and salaries are reversed below without asking. Anything else before the new
  // start was entered by somebody, who has to delete it first.
  const typed = early.find(({ shape }) => !FOLLOW.includes(shape))
  if (typed)
    refuse(`${typed.no} is from ${shortDate(typed.date)}, before the books would start. Delete it first.`)
  const opening = openingEntries(call)
  // Read before the reversal, because openingEntries no longer finds the openings afterwards.
  const sides = opening.map(({ id }) => call.records(Lines).find({ journal: id }))
  for (const journal of opening) reverse(call, journal, reason)
  // When the start moves from 1 July to 1 August, the openings of 1 July are in early too. They
  // were reversed just above and must not be reversed twice.
  for (const journal of early) if (journal.shape !== 'opening') reverse(call, journal, reason)
  const { first_from, first_to, books_from, fy_start } = books
  const before = { first_from, first_to, books_from, fy_start }
  const rebases = [...books.rebases, { at: call.now.toISOString(), reason, before }]
  booksOf.save(call, { ...dates, turns: undefined, rebases })
  // Here place is the position in the list, which pairs each opening with its lines in sides.
  opening.forEach(({ what, amount, shape, dir }, place) => {
    const lines = sides[place] ?? []
    // The copied lines drop their old id, so that they are stored as new ones. They are posted
    // directly, without approval, as the books are still in setup.
    post(
      call,
      { what, amount, shape, dir, source: OPENING, date: dates.books_from, why: reason },
      lines.map(({ id: _id, ...line }) => line),
    )
  })
  // books still holds the values read at the top, so books_from is the old first day, while
  // settleAnew reads the new one itself.
  settleAnew(call, books_from, reason)
  bookKnownShares(call)
  bookApprovedSalaries(call)
  bookApprovedIncentives(call)
}

/** What waited for it is booked now; a payment that was booked keeps the account from which it was sent. */
export function payIncentivesFrom(call: ChangeCall, id: string) {
  needBooks(call)
  const place = call.records(Places).need(id)
  if (place.closedOn) refuse(`${place.name} is closed. Choose another account.`)
  if (!paysPeople(place)) refuse('Choose a bank account, a wallet or cash of the company, in taka.')
  // Saved before the booking, so that the incentives booked next find the new account.
  booksOf.save(call, { incentives_paid_from: id })
  bookApprovedIncentives(call)
}
