/*
 * Books a bank line as the payment of open items: expected payments, invoices, debts or money
 * given back. Each key becomes a Payable that knows its direction, what remains and how to write
 * its own ledger lines, so payItems needn't tell them apart. The parts are checked first, then the
 * rest is worked out and one entry is booked, and only then do the items count the payment,
 * because their notes take the booked entry. Money in is positive on the bank's side, and the
 * other lines balance it.
 */
import { type BankDecision, categoryIntent, isRefund } from '../../../model/money/bank-review'
import { vatInside } from '../../../model/money/intents'
import { movedFor, type PaidPart, restAccounts } from '../../../model/money/open-items'
import { formatMoney } from '../../../model/money-text'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import { upperFirst } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { standingFor } from '../contacts/parties'
import { moneyLine } from '../entries/money-line'
import { recordEntry } from '../entries/record-entry'
import type { StoredInvoice } from '../invoices/invoice-records'
import { noteReceipt, receiptLines } from '../invoices/receive-payment'
import { needBookedInvoice } from '../invoices/record-invoice'
import { spendFreeMoneyLater } from '../invoices/spend-free-money'
import type { Journal } from '../ledger/ledger-records'
import { type LineDraft, post } from '../ledger/post'
import { settleSalaries } from '../ledger/settle-salaries'
import type { Place } from '../places/place-records'
import { type BankLine, dirOf } from './bank-records'
import { needItem, payExpected } from './open-items'
import { DEBT, INVOICE, invoiceItem, openDebts } from './payable'
import { vatOf, vatOnCard } from './vat-of'

/** Something open, and how a payment of it is booked. */
interface Payable {
  dir: 'in' | 'out'
  label: string
  /**
   * Empty for an expected payment, which is therefore no second contact when it is ticked beside
   * somebody's invoice.
   */
  party: string
  remaining: Poisha
  /** what the payment does to the books beside the money that moved */
  lines(part: PaidPart): LineDraft[]
  /** counts it, once it is booked */
  note?(part: PaidPart, journal: Rec<Journal>): void
  /** the account of an expected payment */
  account?: string
  vat_bp?: number | undefined
}

const NOTHING = poisha(0)

interface Paid {
  item: Payable
  part: PaidPart
}

type Match = Extract<BankDecision, { kind: 'match' }>

/** Puts a line into the books as what it pays. What it doesn't reach stays owed, as old as it was. */
export function payItems(call: ChangeCall, line: BankLine, place: Rec<Place>, match: Match) {
  if (place.currency !== 'BDT' || place.kind === 'personal') refuse('Only a line in taka pays these.')
  const paid = paidBy(call, line, match)
  const rest = restOf(line, paid, match.rest)
  // A single expected payment with no rest is tried as an ordinary entry first; whatever
  // bookExpected declines is posted as one journal made of the lines of its parts.
  const entry = (!rest && bookExpected(call, line, paid)) || bookParts(call, line, place, { paid, rest })
  for (const { item, part } of paid) item.note?.(part, entry)
  if (rest?.account === '2210') spendFreeMoneyLater(call, entry.party)
  return entry
}

/** What is open, and how much of it the line pays, between the company and one contact. */
function paidBy(call: ChangeCall, line: BankLine, { keys, parts = {} }: Match): Paid[] {
  // A key that comes twice counts once, or the same debt would be paid double. Without a typed
  // part the item is paid in full with nothing kept.
  const paid = [...new Set(keys)].map(key => {
    const item = payable(call, key, line.date)
    return { item, part: parts[key] ?? { amount_p: item.remaining, vds_p: NOTHING, tds_p: NOTHING } }
  })
  if (paid.some(({ item }) => item.dir !== dirOf(line))) refuse('Tick what this line pays.')
  if (partiesOf(paid).length > 1)
    refuse('One payment settles what is open with one contact. Tick only theirs.')
  for (const { item, part } of paid) checkPart(item, part)
  return paid
}

/** What moved beyond that, or is missing of it, is what somebody says it is. */
function restOf(line: BankLine, paid: Paid[], account = ''): LineDraft | undefined {
  // Only what moved counts here, not what was kept as tax. A line of -5,000 whose parts moved
  // 4,500 leaves 500; parts that moved 5,200 leave -200.
  const rest = Math.abs(line.amount) - totalOf(paid, ({ part }) => movedFor(part))
  if (!rest) return undefined
  const [party] = partiesOf(paid)
  if (!restAccounts(dirOf(line), rest, party).includes(account))
    refuse('What is ticked doesn’t add up to this line. Say what the rest is.')
  // The sign is turned against the money: that line of -5,000 gives the rest a net of 500, a line
  // of 5,000 would give it -500, and so the entry comes to zero.
  return { account, party: party ?? '', net: poisha(line.amount > 0 ? -rest : rest) }
}

const partiesOf = (paid: Paid[]) => [...new Set(paid.flatMap(({ item }) => item.party || []))]

/** One expected payment that came as expected is an entry like any other, and can be changed like one. */
function bookExpected(call: ChangeCall, line: BankLine, [first, ...others]: Paid[]) {
  const { account, vat_bp, remaining, label = '' } = first?.item ?? {}
  const amount_p = poisha(Math.abs(line.amount))
  const intent = account && categoryIntent(account, dirOf(line), false)
  // Undefined sends the line on to bookParts: for an account without such an intent, for several
  // items, and for a payment in part, since the card below takes the whole amount of the line.
  if (!intent || others.length || amount_p !== remaining) return undefined
  const card = { place_id: line.place, amount_p, account_id: account, text: label }
  return recordEntry(call, intent, { ...card, ...vatOnCard(intent, amount_p, vat_bp) }, line.date, '')
}

const bookParts = (
  call: ChangeCall,
  line: BankLine,
  place: Rec<Place>,
  { paid, rest }: { paid: Paid[]; rest: LineDraft | undefined },
) =>
  post(
    call,
    {
      ...{
        date: line.date,
        shape: 'bank',
        dir: dirOf(line),
        place: place.id,
        party: partiesOf(paid)[0] ?? '',
      },
      ...{ what: `Paid: ${wordsFor(paid)}`, amount: poisha(Math.abs(line.amount)) },
    },
    [
      moneyLine(place, { taka: poisha(line.amount), fc: 0, rate: '' }),
      ...paid.flatMap(({ item, part }) => item.lines(part)),
      ...(rest ? [rest] : []),
    ],
  )

function wordsFor(paid: Paid[]) {
  // Up to three labels are written out; four become the first one "and 3 more".
  const [first = '', ...others] = paid.map(({ item }) => item.label)
  return others.length > 2 ? `${first} and ${others.length} more` : [first, ...others].join(' + ')
}

function checkPart({ label, remaining }: Payable, part: PaidPart) {
  // Written as a negation so that NaN is refused along with zero and less.
  if (!(part.amount_p > 0)) refuse(`${upperFirst(label)}: type what this line pays of it.`)
  if (part.amount_p > remaining)
    refuse(
      remaining > 0
        ? `${upperFirst(label)}: only ${formatMoney(remaining)} is open. Type that, and say what the rest is.`
        : `${upperFirst(label)}: this is paid already.`,
    )
  if (movedFor(part) < 0) refuse('What was kept is more than the payment.')
}

function payable(call: ChangeCall, key: string, day: string): Payable {
  // What has neither prefix is taken as the key of an expected payment, and needItem looks it up.
  if (key.startsWith(INVOICE)) return invoice(call, key.slice(INVOICE.length), day)
  return key.startsWith(DEBT) ? debt(call, key) : expected(call, key, day)
}

function invoice(call: ChangeCall, id: string, day: string): Payable {
  const found = needBookedInvoice(call, id)
  // Less than zero owed means the customer has paid too much, so the same kind of key then stands
  // for money going out.
  if (found.owed < 0) return givenBack(call, found, day)
  // Used for the ledger lines and again for the note, so both take the same gross, vds and tds.
  const receipt = ({ amount_p: gross, vds_p: vds, tds_p: tds }: PaidPart) => ({ day, gross, vds, tds })
  return {
    ...{ dir: 'in', label: invoiceItem(call, found).label, remaining: found.owed },
    party: standingFor(call)(found.party),
    lines: part => receiptLines(call, found, receipt(part)),
    note: (part, journal) => noteReceipt(call, found, receipt(part), journal),
  }
}

/** Money that a customer gets back counts on their invoice as less received. */
function givenBack(call: ChangeCall, invoice: Rec<StoredInvoice>, day: string): Payable {
  // Here owed is below zero: -300 makes 300 remaining, and giving all of it back is noted as a
  // receipt of -300.
  const { party, owed } = invoice
  const nothing = { vds: NOTHING, tds: NOTHING }
  return {
    ...{ dir: 'out', label: `back: ${invoiceItem(call, invoice).label}`, remaining: poisha(-owed) },
    party: standingFor(call)(party),
    lines({ amount_p, vds_p, tds_p }) {
      if (vds_p || tds_p) refuse('No tax is kept of what a customer gets back.')
      return [{ account: '1210', party, net: amount_p }]
    },
    note: ({ amount_p }, journal) =>
      noteReceipt(call, invoice, { day, gross: poisha(-amount_p), ...nothing }, journal),
  }
}

/** What is kept of a supplier's money is owed to the government in their place. */
function debt(call: ChangeCall, key: string): Payable {
  // Looked up anew at booking: a debt that was paid since somebody ticked it is no longer in the
  // list and is refused as stale.
  const {
    account,
    label,
    kept,
    party_id: party,
    remaining_p: remaining,
  } = openDebts(call).find(item => item.key === key) ?? refuse('Nothing is owed there any more.', 'stale')
  return {
    ...{ dir: 'out', label, party, remaining },
    lines({ amount_p, vds_p, tds_p }) {
      if (!kept && (vds_p || tds_p)) refuse('Tax is kept only of what suppliers are paid.')
      // Of 10,000 with 500 vds and 300 tds, the debt's account takes 10,000 while 2120 and 2130
      // take -500 and -300, which leaves 9,200 for the bank. The unmoved amounts, 800, -500 and
      // -300, come to zero.
      return [
        { account, party, net: amount_p, unmoved: poisha(vds_p + tds_p) },
        { account: '2120', party, net: poisha(-vds_p), unmoved: poisha(-vds_p) },
        { account: '2130', party, net: poisha(-tds_p), unmoved: poisha(-tds_p) },
      ]
    },
  }
}

function expected(call: ChangeCall, key: string, day: string): Payable {
  const item = needItem(call, key)
  const { id, dir, label, account, amount } = item
  const vat_bp = vatOf(call, { ...item, account_id: account, day, text: `${label} ${item.ref}` })
  const vatAccount = isRefund(account, dir) ? '1310' : '2110'
  const signed = (amount: number) => poisha(dir === 'in' ? -amount : amount)
  return {
    ...{ dir, label, account, vat_bp, party: '', remaining: poisha(amount) },
    lines({ amount_p, vds_p, tds_p }) {
      if (vds_p || tds_p) refuse(`Record ${label} in full: tax was kept of it.`)
      // VAT is taken out of the amount, not put on top: 11,500 coming in with 1,500 inside gives
      // -10,000 and -1,500, together what moved.
      const vat = vatInside(amount_p, vat_bp ?? 0)
      const side = { account, text: label, net: signed(amount_p - vat) }
      return [...settleSalaries(call, side, { date: day }), { account: vatAccount, net: signed(vat) }]
    },
    note: ({ amount_p }, { id: journal }) => payExpected(call, id, amount_p, journal),
  }
}
