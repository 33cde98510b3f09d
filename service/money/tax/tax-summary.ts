import { addDays, daysBetween, monthEnd, shortDate, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { KEPT_THINGS } from '../../../model/money/chart'
import { DEPOSITS } from '../../../model/money/intents'
import { SOLD_ACCOUNTS } from '../../../model/money/invoices'
import type {
  CustomerWithholding,
  TaxDocRow,
  TaxDocuments,
  TaxGroup,
  TaxSummary,
  WithholdingGroup,
} from '../../../model/money/tax'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { partyNames, standingFor } from '../contacts/parties'
import { countProofs } from '../entries/proofs'
import { keptBesideInvoices } from '../invoices/certificates'
import { keptSince } from '../invoices/kept-since'
import { depositedSince } from '../ledger/deposited-since'
import { type Journal, Journals, type Line, Lines } from '../ledger/ledger-records'
import { paidMonths } from '../ledger/paid-months'
import { type BookSums, bookSums } from '../reports/book-sums'
import { claimObstacle, claimsInVain } from '../vat/unclaimable'
import { owesVat } from '../vat/usual-vat'
import { carriedInto, owedOn } from './carried-vat'
import { boughtIn } from './is-bought'
import { challansOfSalaries } from './salary-tax-deposits'
import { hasReturn } from './tax-periods'
import { taxRuleOn } from './tax-rules'

const [ON_SALES, TO_CLAIM, FROM_SUPPLIERS, FROM_ABROAD, BY_CUSTOMERS] = [
  '2110',
  '1310',
  '2120',
  '2150',
  '1320',
]
const PAID_AHEAD = '2210'
const OTHER_INCOME = '4090'
const SOLD = [...SOLD_ACCOUNTS, PAID_AHEAD, OTHER_INCOME, ...KEPT_THINGS]
const CUSTOMERS = '1210'
const FINAL_TAX = '7040'
const WITHHELD = [
  { key: 'tds', label: 'Tax kept from suppliers', pays: 'supplier_tds' },
  { key: 'vds', label: 'VAT kept from suppliers', pays: 'supplier_vds' },
  { key: 'salary', label: 'Tax kept from salaries', pays: 'salary_tds' },
] as const
const READ = [
  ...SOLD,
  ON_SALES,
  TO_CLAIM,
  FROM_SUPPLIERS,
  FROM_ABROAD,
  BY_CUSTOMERS,
  '2130',
  '2140',
  '1330',
  '1340',
  FINAL_TAX,
]

/** An entry with what it did to each account; one that took back an earlier return's reads as that one did. */
interface Entry {
  journal: Rec<Journal>
  /** -1 where it takes back */
  counts: 1 | -1
  note: string
  /** the id and the day of what it is, or takes back */
  original: string
  day: string
  on(account: string): number
  /** what was sold or bought, before VAT */
  value: Poisha
  /** it brought money for something that was sold */
  sells: boolean
  /** a sale that was paid in foreign money is zero-rated */
  isExport: boolean
}

/** A folder for auditors has a whole year, and a company's first one can have 18 months. */
const MOST_DAYS = 548

/** The figures of a VAT return, the documents behind them, and what was kept for the government. */
export function taxSummary(call: ReadCall, from: string, to: string): TaxSummary {
  if (daysBetween(from, to) > MOST_DAYS) refuse('Pick 18 months at most.')
  const entries = standingEntries(call, from, to)
  const documents = documentsOf(call, entries)
  const vatOf = (...groups: TaxGroup[]) => totalOf(groups, group => documents[group].vat_p)
  const [output_p, input_p] = [vatOf('sales'), vatOf('purchases')]
  // without a return, what was kept from suppliers is paid by itself
  const increasing_p = vatOf(
    'reverse_charge',
    ...(hasReturn(call, from, to) ? (['vds_from_suppliers'] as const) : []),
  )
  const decreasing_p = vatOf('credit_notes', 'certificates_66')
  const books = bookSums(call)
  const carried_p = carriedInto(call, books, from)
  const net_p = poisha(output_p - input_p + increasing_p - decreasing_p - carried_p)
  const deposits = entries.filter(isDeposit)
  const { byEntry } = challansOfSalaries(call)
  const challanOf = ({ id, card }: Rec<Journal>) => card?.challan || (byEntry.get(id) ?? '')
  const rules = (['vat', 'vat_period', 'vat_certificate'] as const).map(key => taxRuleOn(call, key, to))
  return {
    unverified: rules.filter(({ verified }) => !verified).length,
    totals: {
      ...{ output_p, input_p, increasing_p, decreasing_p, carried_p, net_p },
      vat_deposited_p: paidOf(call, books, net_p, to),
      sales_value_p: documents.sales.value_p,
      purchase_value_p: documents.purchases.value_p,
    },
    documents,
    withholding: WITHHELD.map(group => withheld(call, group, { books, entries, to, challanOf })).filter(
      ({ deducted_p, deposited_p, to_deposit_p }) => deducted_p || deposited_p || to_deposit_p,
    ),
    kept_by_customers: keptByCustomers(call, books, entries, to),
    deposits: deposits.map(({ journal, counts }) => {
      const { id, date, no, card, amount } = journal
      return {
        ...{ journal_id: id, date, no, amount_p: poisha(amount * counts), challan: challanOf(journal) },
        what: card?.what ? DEPOSITS[card.what].label : 'Tax or VAT',
      }
    }),
  }
}

/** The documents behind a period's return, for the registers that go with it. */
export const returnDocuments = (call: ReadCall, from: string, to: string) =>
  documentsOf(call, standingEntries(call, from, to))

/** A return is paid after its period, and the oldest one first: how much of this one is by now. */
function paidOf(call: ReadCall, books: BookSums, net: Poisha, to: string) {
  const since = call
    .records(Journals)
    .find({ intent: 'tax', date: { from: addDays(to, 1) }, posted: { from: 1 } })
    .filter(({ reversedBy, card }) => !reversedBy && (card?.what === 'vat' || card?.what === 'supplier_vds'))
  const owed = owedOn(call, books, to)
  const open = owed - totalOf(since, ({ amount }) => amount)
  const ofThisReturn = Math.max(0, net) - Math.max(0, Math.min(net, open))
  // over several returns, more can be paid than they come to together
  return poisha(Math.max(ofThisReturn, net - owed))
}

/**
 * What was undone within the same days was never declared: neither it nor what undid it counts. What was undone after
 * its month closed stays on that month's return, and comes off the one of the month in which it was undone.
 */
function standingEntries(call: ReadCall, from: string, to: string): Entry[] {
  const touched = call
    .records(Lines)
    .totals(['journal'], { where: { account: { in: READ }, date: { from, to } } })
    .map(({ journal }) => String(journal))
  const lines = groupBy(call.records(Lines).find({ journal: { in: touched } }), ({ journal }) => journal)
  const journals = call.records(Journals)
  const found = journals.find({ id: { in: touched } }, { by: 'date' })
  const within = new Set(found.map(({ id }) => id))
  return found
    .filter(({ reversedBy, reverses }) => !within.has(reversedBy) && !within.has(reverses))
    .map(journal => {
      const own = lines.get(journal.id) ?? []
      const undone = journal.reverses && journals.get(journal.reverses)
      if (!undone)
        return { ...entryOf(journal, own), counts: 1, note: '', original: journal.id, day: journal.date }
      const { id, date, no } = journal
      const before = own.map(line => ({ ...line, net: poisha(-line.net) }))
      return {
        ...entryOf({ ...undone, id, date, no }, before),
        ...{ counts: -1, note: `Takes back ${undone.no} of ${shortDate(undone.date)}` },
        ...{ original: undone.id, day: undone.date },
      }
    })
}

function entryOf(journal: Rec<Journal>, lines: Line[]): Omit<Entry, 'counts' | 'note' | 'original' | 'day'> {
  const sum = (fits: (line: Line) => boolean) => lines.filter(fits).reduce((total, { net }) => total + net, 0)
  const on = (account: string) => sum(line => line.account === account)
  const isCredited = (code: string) => on(code) < 0
  // a supplier may pay back what a machine cost
  const sellsThings = journal.intent !== 'refund' && KEPT_THINGS.some(isCredited)
  const sells =
    journal.dir === 'in' &&
    (SOLD_ACCOUNTS.some(isCredited) || sellsThings || [ON_SALES, OTHER_INCOME].every(isCredited))
  const isSale = sells || SOLD_ACCOUNTS.some(on) || (journal.shape === 'invoice' && on(PAID_AHEAD) !== 0)
  return {
    ...{ journal, on, sells, isExport: isSale && lines.some(({ fc }) => fc) },
    value: isSale ? poisha(-sum(({ account }) => SOLD.includes(account)) || 0) : boughtIn(lines),
  }
}

const isDeposit = ({ journal }: Entry) => journal.intent === 'tax'

/** Once a return is known, an accountant may set what it claims off against what it owes: that changes nothing of it. */
const isSetOff = ({ journal, on, value }: Entry) =>
  journal.shape === 'manual' && !value && on(ON_SALES) * on(TO_CLAIM) < 0

/** Where each entry stands on the return; one bill can be in several places. */
function documentsOf(call: ReadCall, entries: Entry[]): TaxSummary['documents'] {
  const found: Record<TaxGroup, TaxDocRow[]> = {
    ...{ sales: [], purchases: [], reverse_charge: [], vds_from_suppliers: [] },
    ...{ credit_notes: [], certificates_66: [], to_check: [] },
  }
  const nameOf = partyNames(call)
  const standing = standingFor(call)
  const needsVat = ({ journal, isExport }: Entry) => !isExport && owesVat(call, journal.date)
  const proofs = countProofs(
    call,
    entries.filter(entry => entry.on(TO_CLAIM) > 0).map(({ journal }) => journal.id),
  )
  const row = ({ journal, value, counts, note }: Entry, vat: number, check = ''): TaxDocRow => ({
    ...{ journal_id: journal.id, date: journal.date, doc: journal.ref, no: journal.no, note: note || check },
    party: nameOf(standing(journal.party)),
    ...{ value_p: poisha(value * counts || 0), vat_p: poisha(vat * counts || 0) },
  })
  for (const entry of entries) {
    const { journal, on } = entry
    const [sold, claimed, fromAbroad] = [on(ON_SALES), on(TO_CLAIM), on(FROM_ABROAD)]
    if (isDeposit(entry) || isSetOff(entry)) continue
    // an accountant may have written one as a journal, or have taken one back
    if (on(BY_CUSTOMERS) * sold < 0 && !entry.sells && !SOLD_ACCOUNTS.some(on)) {
      found.certificates_66.push(row(entry, sold, lateness(call, entry)))
      continue
    }
    if (journal.shape === 'invoice') {
      // as a month of a service ends, nothing new is sold
      if (journal.dir === 'out')
        found.credit_notes.push(row({ ...entry, value: poisha(-entry.value || 0) }, sold))
      else if (journal.dir === 'in' && on(CUSTOMERS) > 0) found.sales.push(row(entry, -sold))
      continue
    }
    if (entry.sells) found.sales.push(row(entry, -sold, sold || !needsVat(entry) ? '' : 'Sold without VAT'))
    else if (sold > 0 && journal.dir === 'out' && SOLD_ACCOUNTS.some(code => on(code) > 0))
      found.credit_notes.push(row({ ...entry, value: poisha(-entry.value) }, sold))
    else if (sold) found.to_check.push(row(entry, -sold))
    const isProven = claimed < 0 || proofs.get(journal.id)
    const obstacle = claimed && claimObstacle(call, entry.day)
    // what a supplier paid back comes off, unless its bill was never on a return
    if (obstacle && (claimed > 0 || isRefundInVain(call, entry)))
      found.to_check.push(
        row(entry, -claimed, `${obstacle}: change this entry, and its VAT is part of the cost`),
      )
    else if (claimed * entry.value > 0)
      found.purchases.push(row(entry, claimed, isProven ? '' : 'No VAT invoice (6.3) attached'))
    else if (claimed && isClaimBeside(entry))
      found.purchases.push(
        row({ ...entry, value: poisha(0) }, claimed, 'What was bought is in another entry'),
      )
    else if (claimed) found.to_check.push(row(entry, -claimed))
    if (fromAbroad) found.reverse_charge.push(row(entry, -fromAbroad))
    if (on(FROM_SUPPLIERS)) found.vds_from_suppliers.push(row(entry, -on(FROM_SUPPLIERS)))
  }
  const groups = Object.entries(found).map(([group, rows]) => [group, addedUp(rows)])
  return Object.fromEntries(groups) as TaxSummary['documents']
}

/** What the VAT office may say to a certificate that came long after the payment it is for. */
function lateness(call: ReadCall, { journal: { party }, original, day, on }: Entry) {
  // an accountant took one back
  if (on(BY_CUSTOMERS) > 0) return ''
  const bar = lastDayToClaim(call, keptSince(call, { journal: original, day, party }) ?? day)
  return day > bar ? `Came after ${shortDate(bar)}: ask your VAT adviser whether it still counts` : ''
}

const lastDayToClaim = (call: ReadCall, day: string) =>
  monthEnd(day, Number(taxRuleOn(call, 'vat_certificate', day).setting))

/** A journal takes the VAT out of a cost that was recorded with it, or claims what a service from abroad owes. */
const isClaimBeside = ({ journal, on, value }: Entry) =>
  journal.shape === 'manual' && on(TO_CLAIM) * (value || on(FROM_ABROAD)) < 0

const isRefundInVain = (call: ReadCall, { journal: { intent }, original, day }: Entry) =>
  intent === 'refund' && claimsInVain(call, day).some(({ journal }) => journal === original)

const addedUp = (rows: TaxDocRow[]): TaxDocuments => ({
  ...{ count: rows.length, rows },
  value_p: totalOf(rows, ({ value_p }) => value_p),
  vat_p: totalOf(rows, ({ vat_p }) => vat_p),
})

interface Withheld {
  books: BookSums
  entries: Entry[]
  to: string
  challanOf(deposit: Rec<Journal>): string
}

function withheld(
  call: ReadCall,
  { key, label, pays }: (typeof WITHHELD)[number],
  { books, entries, to, challanOf }: Withheld,
): WithholdingGroup {
  const { account } = DEPOSITS[pays]
  const paymentsOf = paidMonths(call, pays)
  const challansOf = remembered((month: string) => [
    ...new Set(paymentsOf(month).flatMap(payment => challanOf(payment) || [])),
  ])
  const nameOf = partyNames(call)
  const standing = standingFor(call)
  const kept = entries.filter(entry => entry.on(account) && !isDeposit(entry))
  const deducted = totalOf(kept, entry => poisha(-entry.on(account) * entry.counts))
  // it is paid in the weeks after the period, and the oldest first
  const owed = books.sum({ accounts: [account], sign: -1, to })
  const open = owed > 0 ? Math.max(0, owed - depositedSince(call, account, addDays(to, 1))) : owed
  return {
    ...{ key, label, pays },
    deducted_p: deducted,
    deposited_p: poisha(Math.max(0, deducted - open)),
    to_deposit_p: poisha(open),
    rows: kept.map(({ journal: { id, date, no, party }, on, counts }) => ({
      ...{ journal_id: id, date, no, party: nameOf(standing(party)) },
      ...{ challans: challansOf(date.slice(0, 7)), amount_p: poisha(-on(account) * counts) },
    })),
  }
}

const BESIDE_INVOICES = ['sale', 'paid_ahead']

function keptByCustomers(
  call: ReadCall,
  books: BookSums,
  entries: Entry[],
  to: string,
): CustomerWithholding[] {
  const nameOf = partyNames(call)
  const paid = entries.filter(
    ({ journal, on }) => journal.dir === 'in' && (on(BY_CUSTOMERS) || on('1330') || on(FINAL_TAX)),
  )
  const timeBar = lastDayToClaim(call, to)
  return [...groupBy(paid, ({ journal }) => books.standing(journal.party))].map(([party, own]) => {
    const keptAs = (account: string) => totalOf(own, entry => poisha(entry.on(account) * entry.counts))
    const kept = keptAs(BY_CUSTOMERS)
    const uncovered = books.sum({ accounts: [BY_CUSTOMERS], party })
    const beside =
      party && uncovered > 0
        ? totalOf(own, ({ journal, on, counts }) =>
            poisha(BESIDE_INVOICES.includes(journal.intent) ? on(BY_CUSTOMERS) * counts : 0),
          )
        : poisha(0)
    return {
      ...{ party_id: party, party: nameOf(party) || 'Nobody named', vds_kept_p: kept },
      vds_beside_p: beside && poisha(Math.min(beside, keptBesideInvoices(call, party))),
      vds_open_p: poisha(Math.max(0, Math.min(kept, uncovered))),
      ...{ tax_final_p: keptAs(FINAL_TAX), tax_adjustable_p: keptAs('1330') },
      ...{ time_bar: timeBar, expired: todayBd(call.now) > timeBar },
    }
  })
}
