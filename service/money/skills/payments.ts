/*
 * Finds the payments that moved the company's money and puts them into words. Text that names a
 * bank, wallet or cash box is turned into places, and ledger lines are then read through one
 * shared query builder. There are two ways of reading: a quick one that takes the first page per
 * place and keeps a count, and a full one that follows each page but gives up on large results.
 * Totals for customers or suppliers need the full one, as they match the cash side of each entry
 * with its other side by journal_id.
 */
import { shortDate } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { KEPT_THINGS } from '../../../model/money/chart'
import type { DrillPage, DrillSpec } from '../../../model/money/drill'
import { SOLD_ACCOUNTS } from '../../../model/money/invoices'
import type { MoneyPlace, PlaceKind } from '../../../model/money/place'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { poisha, totalOf } from '../../../model/poisha'
import { leftOutOf } from '../../kernel/left-out'
import { pointsOf } from '../../kernel/points'
import { oneOf, someForm, type Work } from '../../kernel/skill'
import { CASH_ACCOUNTS } from '../ledger/ledger-records'
import { BOUGHT, during } from './result-skills'
import type { Side } from './side-called'
import { taka } from './taka'

export type Days = Pick<DrillSpec, 'from' | 'to' | 'label'>
type Lines = DrillPage['lines']

export const SIDES_CALLED = {
  customers: [
    ...['customer', 'কাস্টমারের', 'কাস্টমারদের', 'বায়ার', 'বায়ারের', 'বায়ারদের', 'ক্রেতা', 'ক্রেতার'],
    ...['ক্রেতাদের', 'গ্রাহক', 'গ্রাহকের', 'গ্রাহকদের', 'grahok'],
  ],
  suppliers: ['supplier', 'সাপ্লায়ারের', 'সাপ্লায়ারদের', 'সরবরাহকারীর', 'সরবরাহকারীদের'],
}

export const someSide = oneOf(
  'only what is between the company and its customers, or its suppliers',
  SIDES_CALLED,
)

/** A wallet, bank account or cash box, as people call it, or all that are of one kind: "the bank" */
const PLACE =
  '(?:(?:ক্যাশ|নগদ|nogod) ?(?:বা?ক্স|ba?x|box)(?:ে|ের|e|er)?|(?:bkash|nagad|rocket|বিকাশ|নগদ|রকেট)(?:ে|ের|-?e|-?te)?|petty cash|cash ?box|(?:by|in) cash|(?:(?<=(?<!\\p{L})(?:from|into|to|in|on|by|via|through) )(?!(?:the|our|a|any|which|my) )[a-z]+ )?(?:bank(?: accounts?)?|ব্যাংক(?:ে|ের)?)(?! (?:charges?|loans?|interest|fees?|চার্জ|ঋণ|লোন|সুদ)))'
/**
 * The pattern is normalized to NFKC because Bengali letters can be encoded in more than one way.
 * The lookarounds test for letters and marks since \b knows only ASCII words, so a form inside a
 * longer word doesn't match. “Bank charges” or “bank loan” is no place either.
 */
export const somePlace = someForm(
  'only what moved one wallet, bank account or cash box, by name, or all of one kind, such as “the bank”',
  new RegExp(`(?<![\\p{L}\\p{M}])${PLACE}(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu'),
)

export const namesOf = (places: MoneyPlace[]) => joinNames(places.map(({ name }) => name))

export const through = (places: MoneyPlace[] = []) => (places.length ? ` through ${namesOf(places)}` : '')

/** Those that somebody names, by their kind or their name. */
export async function placesCalled(work: Work, typed: string) {
  const { places } = await work.ask('acc.places.summary')
  const sort = SORTS_CALLED.find(([, names]) => names.test(typed.normalize('NFKC')))?.[0]
  const ofSort = sort && places.filter(isOfSort(sort))
  // “নগদে”, where there is no such wallet
  if (sort === 'nagad' && !ofSort?.length) return places.filter(isOfSort('cash_box'))
  // An empty list is kept as it is: “bkash” without such a wallet gives no places, and isn't
  // looked up by name. Only text that fits no sort is compared with the names and banks.
  return ofSort ?? work.called(places, ({ name, bank }) => `${name} ${bank}`, typed)
}

export const SORTS_OF_PLACES = {
  ...{ bank: ['bank'], cash_box: ['cash', 'petty'] },
  ...{ bkash: ['bkash'], nagad: ['nagad'], rocket: ['rocket'] },
} satisfies Record<string, [PlaceKind, ...PlaceKind[]]>
export type SortOfPlace = keyof typeof SORTS_OF_PLACES

/**
 * The cast widens the list, as includes on the narrow tuples wouldn't accept every PlaceKind.
 */
export const isOfSort = (sort: SortOfPlace) => (place: MoneyPlace) =>
  (SORTS_OF_PLACES[sort] as PlaceKind[]).includes(place.kind)

/**
 * The first match wins, so the order matters: “নগদ বাক্স” fits both the first row and nagad, and
 * has to become a cash box. The bank row must match the whole text, so that a bank called by its
 * own name is left to the search by name.
 */
const SORTS_CALLED: [SortOfPlace, RegExp][] = [
  // before the wallet that is called “cash”
  ['cash_box', /বা?ক্স|box/iu],
  ['bkash', /bkash|বিকাশ/i],
  ['nagad', /nagad|নগদ/i],
  ['rocket', /rocket|রকেট/i],
  ['cash_box', /cash|ক্যাশ/i],
  ['bank', /^(?:bank(?: accounts?)?|ব্যাংক(?:ে|ের)?)$/i],
]

type Moved = Pick<DrillSpec, 'accounts' | 'party' | 'place' | 'sign'>

/** What was taken back was never paid, nor did it come in again. Of many, only the newest are read. */
export async function payments(work: Work, days: Days | undefined, of: Moved, places: MoneyPlace[] = []) {
  const time = days ?? { ...EVER, to: work.today }
  const each = places.length ? places.map(({ id }) => ({ ...of, place: id })) : [of]
  const pages = await Promise.all(each.map(one => work.ask('acc.drill.page', movedCash(time, one), null)))
  const read = pages.flatMap(({ lines }) => lines)
  // Each place brings its own page, so the joined lines have to be put in order again, newest
  // first.
  const lines = read.filter(isPayment).sort((one, other) => other.entry_date.localeCompare(one.entry_date))
  // The count covers unread pages too, less the lines dropped from those that were read. With 120
  // in all, 50 read and 47 kept, it is 120 - 50 + 47 = 117.
  return { lines, count: sumOf(pages, ({ count }) => count) - read.length + lines.length }
}

const isPayment = ({ undone, opening }: Lines[number]) => !undone && !opening

/** One payment may be for several things. */
export const byEntry = (lines: Lines): Lines =>
  [...groupBy(lines, ({ journal_id }) => journal_id).values()].flatMap(([first, ...others]) =>
    first ? { ...first, value_p: totalOf([first, ...others], ({ value_p }) => value_p) } : [],
  )

const EVER = { from: '2000-01-01', label: '' }

/** What went from the bank into the cash box moved both of them, though the company has as much as before. */
const movedCash = (days: Days, of: Moved): DrillSpec => ({
  ...{ ...days, ...of, hwm: Number.MAX_SAFE_INTEGER },
  ...(!of.place && { cash: true }),
})

/** What came in from all customers, or went to all suppliers: the other side of each payment tells what it was for. */
export async function paidBySide(
  work: Work,
  side: Side,
  when: Days,
  { places, without = '' }: { places?: MoneyPlace[]; without?: string } = {},
) {
  const isIn = side === 'customers'
  // The first read tells what each entry was for, the second how much money it moved. Only the
  // second is narrowed to the places, because the other side of an entry stands on no cash
  // account.
  const [wasFor, moved] = await Promise.all([
    everyPayment(work, when, isIn ? FROM_CUSTOMERS : TO_SUPPLIERS),
    everyPayment(work, when, CASH_ACCOUNTS, places),
  ])
  const names = [...new Set(wasFor?.flatMap(({ party }) => party || []))]
  const ruledOut = leftOutOf(without, name => work.called(names, one => one, name))
  const leftOut = ruledOut.flatMap(({ found }) => found)
  // A name that fits no party in these days is told in the answer, so nobody takes it as left out.
  const unknown = ruledOut.flatMap(({ name, found }) => (found.length ? [] : `“${name}”`))
  const but = [
    ...(leftOut.length ? [`, without ${joinNames(leftOut)}`] : []),
    ...(unknown.length ? [` (I find no ${joinNames(unknown)} among them)`] : []),
  ].join('')
  const days = `${during(work, when)}${through(places)}${but}`
  // Either read may be undefined for having too many lines. This result has no total or payers, so
  // callers must expect both to be missing.
  if (!wasFor || !moved)
    return { lines: [], text: `More was paid ${days} than I add up: ask for a shorter time` }
  // a bill that was paid in cash at a shop names no supplier
  const isMeant = (party = '') => (isIn || party) && !leftOut.includes(party)
  const theirs = new Set(wasFor.flatMap(({ party, journal_id }) => (isMeant(party) ? journal_id : [])))
  // Amounts come from the cash lines, so an entry split over two bills isn't counted twice. The
  // sign has to fit the side as well: money going back to a customer is below 0 and doesn't lower
  // what customers paid.
  const lines = moved.filter(({ journal_id, value_p }) => theirs.has(journal_id) && value_p > 0 === isIn)
  const total = taka(poisha(Math.abs(totalOf(lines, ({ value_p }) => value_p))))
  const [paid, nobody] = isIn
    ? ['Customers paid', 'from a customer']
    : ['The company paid its suppliers', 'to a supplier by name']
  const text = lines.length ? `${paid} **${total}** ${days}` : `No payment ${nobody} is recorded ${days}`
  const counted = new Set(lines.map(({ journal_id }) => journal_id))
  // A name comes once for each matching line, so the same payer can be in the list several times.
  const payers = wasFor.flatMap(({ party, journal_id }) => (party && counted.has(journal_id) ? party : []))
  return { lines, total, text, payers }
}

/**
 * A payment counts for a side only if its entry touches one of that side's accounts. 1220 holds
 * deposits and advances, so those count as paid to suppliers.
 */
const FROM_CUSTOMERS = ['1210', '2210', ...SOLD_ACCOUNTS]
const TO_SUPPLIERS = ['1220', '1350', '1410', '2010', ...KEPT_THINGS, ...BOUGHT]

/** Nothing where there are thousands. */
async function everyPayment(work: Work, days: Days, accounts: string[], places: MoneyPlace[] = []) {
  const lines: Lines = []
  // Without places the loop runs once with undefined, which makes movedCash ask for cash as a
  // whole.
  for (const place of places.length ? places.map(({ id }) => id) : [undefined]) {
    let next: string | undefined
    do {
      const spec = movedCash(days, { accounts, place, sign: 1 })
      const page: DrillPage = await work.ask('acc.drill.page', spec, next ?? null)
      // The limit holds for each place by itself, and exactly 2000 is still read. One place above
      // it makes the whole result undefined, as a partial sum would pass for the full one.
      if (page.count > MOST_READ) return undefined
      lines.push(...page.lines.filter(isPayment))
      next = page.next
    } while (next)
  }
  return lines
}

const MOST_READ = 2000

/**
 * Pass the count from payments where lines holds only the newest, since the default takes the
 * lines given as all there are.
 */
export const paymentLines = (work: Work, lines: Lines, count = lines.length) =>
  pointsOf(
    lines,
    ({ journal_id, entry_date, text, value_p }) => {
      const entry = work.link(text || 'Entry', 'money.entry', { id: journal_id })
      const way = value_p < 0 ? 'paid' : 'came in'
      return `${shortDate(entry_date)}, ${entry}: ${taka(poisha(Math.abs(value_p)))} ${way}`
    },
    work.link('the ledger', 'money.reports', { kind: 'gl' }),
    count,
  )
