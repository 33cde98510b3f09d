/*
 * Builds a month's VAT registers from two sources: documents that the VAT return counts, and
 * purchases added by hand. Both become records of one shape, are weighed against the profile that
 * held in that month, and are sorted by date. Details that somebody filled in go before what the
 * journal and the contact tell. The same records then give the counts, the totals and the rows of
 * each form, so these agree with one another.
 */
import { monthEnd, monthStart, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { TaxDocRow } from '../../../model/money/tax'
import type { VatBook, VatDetails, VatProfile, VatRecord, VatRegister } from '../../../model/money/vat'
import { poisha, totalOf } from '../../../model/poisha'
import { vatReturnTask } from '../../compliance'
import { Documents } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { vatStandingWithin } from '../../kernel/company-details'
import type { Rec } from '../../kernel/store/kind'
import { allParties, standingFor } from '../contacts/parties'
import { Proofs } from '../entries/proofs'
import { type Journal, Journals, Lines } from '../ledger/ledger-records'
import { standingOn } from '../ledger/standing-on'
import { returnDocuments } from '../tax/tax-summary'
import { claimObstacle } from './unclaimable'
import { exemptionOn } from './usual-vat'
import { EntryVatDetails, storedProfile, VatPurchases, vatKindIn, vatProfile } from './vat-records'
import { dayOf, fitsBooks, type ProfileThen, sumOfLines, weighRecord } from './weigh-record'

/** The registers of a month: what its VAT return counts, and the purchases that somebody added beside the books. */
export function vatBook(call: ReadCall, month: string): VatBook {
  // Two profiles are at work: today's goes back to the caller as it is, while the month's own
  // standing and kind decide how records are weighed and which registers there are.
  const now = vatProfile(call)
  const { exemptBefore } = storedProfile.get(call)
  const profile: ProfileThen = {
    ...{ ...now, status: standingIn(call, month), kind: vatKindIn(call, month) },
    ...(exemptBefore && { exemptBefore }),
  }
  const documents = returnDocuments(call, `${month}-01`, monthEnd(`${month}-01`))
  // These are kept apart from the booked records, as their VAT has to be added to the total of the
  // return's purchases and checked against the books.
  const added = addedPurchases(call, month, profile)
  const docs = [...bookedRecords(call, month, documents, profile), ...added].sort((one, other) =>
    one.entry_date.localeCompare(other.entry_date),
  )
  const missing = docs.filter(one => one.missing.length).length
  const flagged = docs.filter(({ flags }) => flags.length)
  // A month without records counts as ready, since nothing is missing or flagged. The SRO shown is
  // the one in force on the day of the first flagged record, or empty if there is none.
  return {
    ...{ docs, profile: now, kind: profile.kind, registers: registersOf(profile, docs) },
    counts: {
      ...{
        records: docs.length,
        missing,
        flagged: flagged.length,
        big: docs.filter(({ big }) => big).length,
      },
      ready: !missing && !flagged.length,
    },
    exempt_under: flagged[0] ? (exemptionOn(profile, dayOf(flagged[0]))?.sro ?? '') : '',
    totals: {
      input_vat_p: poisha(documents.purchases.vat_p + totalOf(added, ({ vat_p }) => vat_p)),
      output_vat_p: documents.sales.vat_p,
    },
    unbooked: unbookedOf(call, month, added),
    deadline: vatReturnTask(call, month),
  }
}

/** The return goes by the books. They have the VAT of an import with a bill, or as it was paid at customs. */
function unbookedOf(call: ReadCall, month: string, added: VatRecord[]) {
  // Without VAT, or on a day when it can't be claimed, there is nothing that the books would have
  // to hold.
  const claimed = added.filter(({ vat_p, entry_date }) => vat_p > 0 && !claimObstacle(call, entry_date))
  const first = `${month}-01`
  // The booking may fall in another month than the invoice: for August it is looked for from 1
  // July to 30 November.
  const date = { from: monthStart(first, -1), to: monthEnd(first, 3) }
  // An added purchase has no link to a journal, so the exact amount of its VAT is what it is
  // recognised by.
  const alike = { in: claimed.map(({ vat_p }) => vat_p) }
  const onBills = call.records(Lines).find({ account: '1310', date, net: alike })
  const bills = onBills.map(({ journal }) => journal)
  // A bill that was taken back since no longer accounts for the VAT, so only entries that still
  // stand today count.
  const standing = standingOn(call, bills, todayBd(call.now))
  const paid = call.records(Journals).find({ intent: 'tax', date, posted: { from: 1 }, amount: alike })
  // Amounts found on standing bills and in VAT payments that weren't reversed go into one set;
  // either way of booking is enough.
  const booked = new Set([
    ...onBills.filter(({ journal }) => standing.has(journal)).map(({ net }) => net),
    ...paid.filter(({ reversedBy, card }) => !reversedBy && card?.what === 'vat').map(({ amount }) => amount),
  ])
  return claimed.filter(({ vat_p }) => !booked.has(vat_p)).map(({ number, cp_name }) => number || cp_name)
}

/**
 * Turns the return's rows into register records. Journals, proofs and contacts are fetched once
 * for the whole month, so that a row mostly needs lookups in maps.
 */
function bookedRecords(
  call: ReadCall,
  month: string,
  { sales, credit_notes, purchases, reverse_charge }: ReturnType<typeof returnDocuments>,
  profile: ProfileThen,
) {
  // Rows without VAT make no record below, so their journals aren't fetched either.
  const rows = [...sales.rows, ...credit_notes.rows, ...purchases.rows].filter(({ vat_p }) => vat_p)
  const ids = rows.map(({ journal_id }) => journal_id)
  const journals = new Map(
    call
      .records(Journals)
      .find({ id: { in: ids } })
      .map(journal => [journal.id, journal]),
  )
  const proofs = proofsAmong(call, ids)
  const fromAbroad = new Set(reverse_charge.rows.map(({ journal_id }) => journal_id))
  const fill = detailsFrom(call)
  // Gives a function for one side and kind, which answers a list so that `flatMap` can drop rows
  // that make no record.
  const recordOf = (side: VatRecord['side'], kind: VatRecord['kind'] = 'invoice') => {
    // the return lists what a credit note takes off; in a register it comes off
    const sign = kind === 'credit_note' ? -1 : 1
    return (row: TaxDocRow): VatRecord[] => {
      const journal = journals.get(row.journal_id)
      if (!journal || !row.vat_p) return []
      // A credit note that the return lists with 1,000 and VAT of 150 stands here as -1,000 and
      // -150.
      const amounts = { value_p: poisha(row.value_p * sign), vat_p: poisha(row.vat_p * sign) }
      // The revision is that of the filled-in details, not of the journal, and is 0 until somebody
      // saves some. Saving compares against this number.
      const record = {
        ...({ id: journal.id, side, kind, status: 'open', source: 'books', period: month } as const),
        rev: call.records(EntryVatDetails).get(journal.id)?.rev ?? 0,
        ...{ journal_no: journal.no, entry_date: journal.date, ...amounts },
        ...fill(journal, row, amounts),
        reverse_charge: side === 'purchase' && fromAbroad.has(journal.id),
        proofs: proofs.get(journal.id) ?? [],
      }
      return [weighRecord(record, profile)]
    }
  }
  return [
    ...sales.rows.flatMap(recordOf('sale')),
    ...credit_notes.rows.flatMap(recordOf('sale', 'credit_note')),
    ...purchases.rows.flatMap(recordOf('purchase')),
  ]
}

/**
 * Maps each journal to the documents that prove it. Proofs that were removed are left out by the
 * query, and journals without any have no key, so callers need a fallback.
 */
function proofsAmong(call: ReadCall, journals: string[]) {
  const proofs = call.records(Proofs).find({ journal: { in: journals }, removed: '' })
  const titles = new Map(
    call
      .records(Documents)
      .find({ id: { in: proofs.map(({ document }) => document) } })
      .map(({ id, title }) => [id, title]),
  )
  return new Map(
    [...groupBy(proofs, ({ journal }) => journal)].map(([journal, own]) => [
      journal,
      own.flatMap(({ document }) => {
        // A document that can't be found has no title and is left out; one whose title is empty
        // stays.
        const title = titles.get(document)
        return title === undefined ? [] : [{ id: document, title }]
      }),
    ]),
  )
}

/** What somebody filled in; until then what the books and earlier records tell. */
function detailsFrom(call: ReadCall) {
  // Both lookups are made once here and shared by each record that the returned function fills.
  const parties = allParties(call)
  const standing = standingFor(call)
  return (
    journal: Rec<Journal>,
    { doc, party }: TaxDocRow,
    amounts: Pick<VatRecord, 'value_p' | 'vat_p'>,
  ): VatDetails => {
    // Filled-in details are taken whole. Nothing is mixed in from the contact, so a field that
    // somebody left empty stays empty.
    const known = filledIn(call, journal)
    if (known) return known
    const { address = '', bin = '', nid = '' } = parties.get(standing(journal.party))?.forVat ?? {}
    // Only an invoice's own date is surely the date of issue, so other entries leave it open. The
    // journal's text becomes a single line with the full amounts, and without a text there are no
    // lines.
    return {
      ...{ number: doc, issued_on: journal.shape === 'invoice' ? journal.date : null, note: '' },
      ...{ cp_name: party, cp_address: address, cp_bin: bin, cp_nid: nid },
      lines: journal.text
        ? [{ description: journal.text, code: '', unit: '', qty: null, sd_p: poisha(0), ...amounts }]
        : [],
    }
  }
}

/** A correction is of the same invoice, and so is what takes an entry back. */
function filledIn(call: ReadCall, { id, reverses, corrects }: Rec<Journal>): VatDetails | undefined {
  // Details of its own win. Otherwise the search goes back through the entry that this one
  // reverses or corrects, and on from there, until some are found or the chain ends.
  const own = call.records(EntryVatDetails).get(id)
  if (own) return detailsOf(own)
  const before = call.records(Journals).get(reverses || corrects)
  const known = before && filledIn(call, before)
  if (!known || !reverses) return known
  // A reversal takes off what the first entry added, so a line with VAT of 150 becomes -150.
  // Negating 0 gives -0 in JavaScript, which `|| 0` turns back into plain 0. A correction keeps
  // the lines as they were.
  const lines = known.lines.map(({ value_p, sd_p, vat_p, ...line }) => ({
    ...line,
    ...{ value_p: poisha(-value_p || 0), sd_p: poisha(-sd_p || 0), vat_p: poisha(-vat_p || 0) },
  }))
  return { ...known, lines }
}

/**
 * Picks the fields by name so that the stored record's id, revision and other fields don't spread
 * over those of the register record.
 */
function detailsOf(details: VatDetails): VatDetails {
  const { number, issued_on, cp_name, cp_address, cp_bin, cp_nid, note, lines } = details
  return { number, issued_on, cp_name, cp_address, cp_bin, cp_nid, note, lines }
}

const addedPurchases = (call: ReadCall, month: string, profile: ProfileThen) =>
  call
    .records(VatPurchases)
    .find({ month })
    .filter(({ voided }) => !voided)
    .map(purchase => {
      // An added purchase has no entry to compare with, so its lines are the source of its
      // amounts.
      const { value, vat } = sumOfLines(purchase.lines)
      // Journal number and proofs are empty because there is no entry. Without an invoice date the
      // first of the month stands in, which keeps the record sortable.
      return weighRecord(
        {
          rev: purchase.rev,
          ...{ id: purchase.id, side: 'purchase', kind: 'invoice', status: 'open', source: 'manual' },
          ...{ period: month, journal_no: '', entry_date: purchase.issued_on ?? `${month}-01` },
          ...{ ...detailsOf(purchase), value_p: value, vat_p: vat, reverse_charge: false, proofs: [] },
        },
        profile,
      )
    })

const REGISTERS = {
  '6.1': { title: 'Purchase register', title_bn: 'ক্রয় হিসাব পুস্তক' },
  '6.2': { title: 'Sales register', title_bn: 'বিক্রয় হিসাব পুস্তক' },
  '6.2.1': { title: 'Purchase and sales register', title_bn: 'ক্রয়-বিক্রয় হিসাব পুস্তক' },
  '6.10': {
    title: 'Purchases and sales above Tk 2 lakh',
    title_bn: '২ লক্ষ টাকার অধিক মূল্যমানের ক্রয়-বিক্রয় চালানপত্রের তথ্য',
  },
}
type Form = keyof typeof REGISTERS

/** Registers are kept for a month in which the company was registered for some days alone, too. */
const standingIn = (call: ReadCall, month: string) =>
  vatStandingWithin(call, `${month}-01`, monthEnd(`${month}-01`))

/**
 * The status is the one worked out for the month, so a company that has deregistered since still
 * gets its earlier registers. A trader has purchases and sales in one register, other kinds in
 * two; 6.10 comes with both.
 */
function registersOf({ status, kind }: VatProfile, docs: VatRecord[]): VatRegister[] {
  if (status === 'none') return []
  const forms: Form[] = kind === 'trader' ? ['6.2.1', '6.10'] : ['6.1', '6.2', '6.10']
  return forms.map(form => ({ form, ...REGISTERS[form], rows: registerRows(form, docs).length }))
}

/** What stands in a register: a row for each thing bought or sold, and in 6.10 one for each invoice. */
export function registerRows(form: string, docs: VatRecord[]) {
  // 6.10 takes big records of either side, and 6.2.1 takes everything. Of the rest, 6.1 has the
  // purchases and any other form the sales.
  const isIn = ({ side, big }: VatRecord) =>
    form === '6.10' ? big : form === '6.2.1' || side === (form === '6.1' ? 'purchase' : 'sale')
  return docs.filter(isIn).flatMap(record => {
    const { value_p, vat_p, lines } = record
    const sd_p = totalOf(lines, line => line.sd_p)
    // Stands for the whole invoice in one row, with the amounts of the record itself. Code, unit
    // and quantity belong to single lines and stay blank.
    const whole = { code: '', unit: '', qty: null, value_p, sd_p, vat_p }
    const names = lines.map(({ description }) => description).join(', ')
    // lines that don't come to what the books have would make the register differ from the return
    const isSplit = form !== '6.10' && lines.length > 0 && fitsBooks(record)
    // For a record of 1,000, lines of 600 and 400 give two rows if their VAT fits too. Lines of
    // 600 and 300 give one row of 1,000 with both descriptions joined by a comma.
    return (isSplit ? lines : [{ ...whole, description: names }]).map(line => ({ record, line }))
  })
}
