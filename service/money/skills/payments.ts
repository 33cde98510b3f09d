import { shortDate } from '../../../model/dates'
import { KEPT_THINGS } from '../../../model/money/chart'
import type { DrillPage, DrillSpec } from '../../../model/money/drill'
import { SOLD_ACCOUNTS } from '../../../model/money/invoices'
import type { MoneyPlace, PlaceKind } from '../../../model/money/place'
import { poisha, totalOf } from '../../../model/poisha'
import { pointsOf } from '../../kernel/points'
import { oneOf, someForm, type Work } from '../../kernel/skill'
import { CASH_ACCOUNTS } from '../ledger/ledger-records'
import { BOUGHT, during } from './result-skills'
import { taka } from './taka'

export type Days = Pick<DrillSpec, 'from' | 'to' | 'label'>
type Lines = DrillPage['lines']

/** All customers together, or all suppliers. */
export type Side = 'customers' | 'suppliers'

export const SIDES_CALLED = {
  customers: ['customer', 'কাস্টমারদের', 'বায়ার', 'বায়ারদের', 'গ্রাহক', 'grahok'],
  suppliers: ['supplier', 'সাপ্লায়ারদের', 'সরবরাহকারীদের'],
}

export const someSide = oneOf(
  'only what is between the company and its customers, or its suppliers',
  SIDES_CALLED,
)

/** "Customer ra amader": no customer is called so */
export const sideCalled = (typed: string): Side | undefined =>
  SIDES.find(([, names]) => names.test(typed.normalize('NFKC')))?.[0]

const SIDES: [Side, RegExp][] = [
  ['customers', allOf('customers?|buyers?|clients?|grahok|কাস্টমার|ক্রেতা|বায়ার|গ্রাহক')],
  ['suppliers', allOf('suppliers?|vendors?|সাপ্লায়ার|সরবরাহকারী')],
]

function allOf(names: string) {
  const pattern = `^(?:(?:the|our|all) )*(?:${names}) ?(?:ra|der|রা|দের)?(?: (?:amader|amra|আমাদের|আমরা))?$`
  return new RegExp(pattern.normalize('NFKC'), 'iu')
}

/** A wallet, bank account or cash box, as people call it: “the bank” may be any of them. */
const PLACE =
  '(?:(?:bkash|nagad|rocket|বিকাশ|নগদ|রকেট)(?:ে|ের|-?e|-?te)?|petty cash|(?:by|in) cash|(?<=(?:from|into|to|in|on|by|via|through) )(?!(?:the|our|a|any|which|my) )[a-z]+ bank(?! (?:charges?|loans?|interest|fees?)))'
export const somePlace = someForm(
  'only what moved one wallet, bank account or cash box, by name',
  new RegExp(`(?<![\\p{L}\\p{M}])${PLACE}(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu'),
)

export const through = (place?: MoneyPlace) => (place ? ` through ${place.name}` : '')

/** Those that somebody names: a wallet by its kind, the others by their name. */
export async function placesCalled(work: Work, typed: string) {
  const { places } = await work.ask('acc.places.summary')
  const kinds = kindsCalled(typed)
  return kinds.length
    ? places.filter(({ kind }) => kinds.includes(kind))
    : work.called(places, ({ name, bank }) => `${name} ${bank}`, typed)
}

/** "City Bank" is one bank, and "bank" all of them. */
export const kindsCalled = (typed: string) =>
  PLACE_KINDS_CALLED.find(([, names]) => names.test(typed.normalize('NFKC')))?.[0] ?? []

const PLACE_KINDS_CALLED: [PlaceKind[], RegExp][] = [
  [['bkash'], /bkash|বিকাশ/i],
  [['nagad'], /nagad|নগদ/i],
  [['rocket'], /rocket|রকেট/i],
  [['cash', 'petty'], /cash|ক্যাশ|^till$/i],
  [['bank'], /^(?:bank|ব্যাংক)$/i],
]

/** What was taken back was never paid, nor did it come in again. Of many, only the newest are read. */
export async function payments(
  work: Work,
  days: Days | undefined,
  of: Pick<DrillSpec, 'accounts' | 'party' | 'place' | 'sign'>,
) {
  const page = await work.ask('acc.drill.page', movedCash(days ?? { ...EVER, to: work.today }, of), null)
  const lines = page.lines.filter(({ undone }) => !undone)
  return { lines, count: page.count - page.lines.length + lines.length }
}

const EVER = { from: '2000-01-01', label: '' }

const movedCash = (days: Days, of: Pick<DrillSpec, 'accounts' | 'party' | 'place' | 'sign'>): DrillSpec => ({
  ...{ ...days, ...of, cash: true, hwm: Number.MAX_SAFE_INTEGER },
})

/** What came in from all customers, or went to all suppliers: the other side of each payment tells what it was for. */
export async function paidBySide(work: Work, side: Side, when: Days, place?: MoneyPlace) {
  const isIn = side === 'customers'
  const [wasFor, moved] = await Promise.all([
    everyPayment(work, when, { accounts: isIn ? FROM_CUSTOMERS : TO_SUPPLIERS }),
    everyPayment(work, when, { accounts: CASH_ACCOUNTS, place: place?.id }),
  ])
  const days = `${during(work, when)}${through(place)}`
  if (!wasFor || !moved)
    return { lines: [], text: `More was paid ${days} than I add up: ask for a shorter time` }
  // a bill that was paid in cash at a shop names no supplier
  const theirs = new Set(wasFor.flatMap(({ party, journal_id }) => (isIn || party ? journal_id : [])))
  const lines = moved.filter(({ journal_id, value_p }) => theirs.has(journal_id) && value_p > 0 === isIn)
  const total = taka(poisha(Math.abs(totalOf(lines, ({ value_p }) => value_p))))
  const [paid, nobody] = isIn
    ? ['Customers paid', 'from a customer']
    : ['The company paid its suppliers', 'to a supplier by name']
  const text = lines.length ? `${paid} **${total}** ${days}` : `No payment ${nobody} is recorded ${days}`
  return { lines, total, text }
}

const FROM_CUSTOMERS = ['1210', '2210', ...SOLD_ACCOUNTS]
const TO_SUPPLIERS = ['1220', '1350', '1410', '2010', ...KEPT_THINGS, ...BOUGHT]

/** Nothing where there are thousands. */
async function everyPayment(work: Work, days: Days, of: Pick<DrillSpec, 'accounts' | 'place'>) {
  const lines: Lines = []
  let next: string | undefined
  do {
    const page: DrillPage = await work.ask(
      'acc.drill.page',
      movedCash(days, { ...of, sign: 1 }),
      next ?? null,
    )
    if (page.count > MOST_READ) return undefined
    lines.push(...page.lines.filter(({ undone }) => !undone))
    next = page.next
  } while (next)
  return lines
}

const MOST_READ = 2000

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
