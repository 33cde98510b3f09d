/*
 * Makes a stored document a paper of the books, or prepares the entry that will do so. A document
 * still in review is filed first, then control takes one of three paths. A drafted use returns a
 * prefilled entry for somebody to check, a statement goes to its place and month, and any other
 * use is linked to a record that exists already. The draft takes its values from the reading first
 * and from the document's own facts second, and its note names what neither could tell.
 */
import { isDrafted, type MoneyUseResult, type PaperUse, type UsedAs } from '../../../model/money/papers'
import { defaultProofKind, type ProofKind } from '../../../model/money/proof'
import { type Document, takeForBooks } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { storeStatement } from '../close/evidence'
import { partyCalled } from '../contacts/party-called'
import { DOCUMENT_TYPES, fileWaiting } from '../entries/proofs'
import { Invoices } from '../invoices/invoice-records'
import { owesVat } from '../vat/usual-vat'
import { paperFacts } from './paper-facts'
import { usablePaper } from './paper-in-money'
import type { PaperReading } from './read-paper'
import { linkPaper } from './record-papers'

/** What the paper is where nothing else tells. */
const KINDS: Record<PaperUse, ProofKind> = {
  entry: 'receipt',
  receipt: 'receipt',
  income: 'invoice',
  invoice: 'invoice',
  instrument: 'agreement',
  statement: 'statement',
}

/**
 * The answer tells the caller what comes next: a draft to save, a place to import into, or nothing
 * more. The evidence flag is true only for a statement stored under a month.
 */
export function usePaper(
  call: ChangeCall,
  id: string,
  use: UsedAs,
  reading: PaperReading | undefined,
): MoneyUseResult {
  const document = usablePaper(call, id)
  const { as, place_id = '', month = '' } = use
  // Filing comes before the paths part, so a paper that is only drafted leaves review as well.
  // KINDS gives the type by the use that was picked.
  if (document.status === 'review') fileWaiting(call, document, DOCUMENT_TYPES[KINDS[as]])
  // what is drafted becomes Money's with its entry, if somebody saves that
  if (isDrafted(as)) return draftFrom(call, document, use, reading)
  takeForBooks(call, id)
  const paper = { doc_id: id }
  if (as === 'statement') {
    if (!place_id) refuse('Pick the account that it is from.')
    // Without a month the statement is not stored as evidence; only the place is handed on for the
    // import.
    if (month) storeStatement(call, { place: place_id, month }, paper, undefined, {})
    return { import: { place_id }, evidence: Boolean(month) }
  }
  // The record is worked out before linkPaper runs, so a use without a target is refused before
  // any link is made.
  linkPaper(call, recordOf(call, use), paper, undefined)
  return { evidence: false }
}

/** Nothing is in the books before somebody has looked at it. */
function draftFrom(
  call: ChangeCall,
  document: Rec<Document>,
  { as, place_id }: UsedAs,
  reading: PaperReading | undefined,
): MoneyUseResult {
  const facts = paperFacts(document)
  // The facts step in only where the reading leaves a field undefined. An empty day or a zero
  // amount from the reading stays as it is here.
  const { vendor = '', day = facts.issued, amount = facts.amount, vat } = reading ?? {}
  const dir = as === 'income' ? 'in' : 'out'
  const party = vendor && partyCalled(call, vendor)
  // nobody else gets it back
  const claims = dir === 'out' && owesVat(call, day || facts.day)
  // Empty values are left out of the draft altogether. The date falls back to facts.day, while the
  // note below still gets the day before that fallback, so a draft can carry a date and yet ask
  // for it.
  return {
    draft: {
      ...{ dir, ...(place_id && { place_id }), ...(amount && { amount_p: amount }), date: day || facts.day },
      ...(party && { party_id: party.id }),
      ...(vat && claims && { vat_p: vat }),
      paper: { id: document.id, title: document.title, kind: defaultProofKind('', dir) },
    },
    ...(reading && { read: { note: leftOpen({ vendor, isKnown: Boolean(party), day, amount }) } }),
    evidence: false,
  }
}

/** What is for somebody to type; nothing where all was clear. */
function leftOpen({ vendor, isKnown, day, amount }: Omit<PaperReading, 'vat'> & { isKnown: boolean }) {
  // With a vendor who is no contact, a day and no amount, the note asks for the total and adds
  // that the vendor is no contact yet. With everything known it is an empty text.
  const open = [!vendor && 'who it is from', !day && 'its date', !amount && 'its total'].filter(Boolean)
  return [
    open.length > 0 && `Vexo couldn’t tell ${open.join(', ')}: type what is missing.`,
    vendor && !isKnown && `It is from ${vendor}, who is no contact yet.`,
  ]
    .filter(Boolean)
    .join(' ')
}

/** The papers of an invoice are those of its entry. */
function recordOf(call: ChangeCall, { as, journal_id, invoice_id, instrument_id }: UsedAs) {
  // An instrument or invoice named without its own id falls through to journal_id. If no entry
  // comes out of that either, the use is refused.
  if (as === 'instrument' && instrument_id) return `acc_instrument:${instrument_id}` as const
  const entry = as === 'invoice' && invoice_id ? call.records(Invoices).need(invoice_id).journal : journal_id
  return `acc_journal:${entry || refuse('Pick what it proves.')}` as const
}
