import type { PaperUse, UsedAs, UsedPaper } from '../../../model/money/papers'
import { defaultProofKind, type ProofKind } from '../../../model/money/proof'
import { type Document, takeForBooks } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { storeStatement } from '../close/evidence'
import { DOCUMENT_TYPES, fileWaiting } from '../entries/proofs'
import { Invoices } from '../invoices/invoice-records'
import { paperFacts } from './paper-facts'
import { usablePaper } from './paper-in-money'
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

export function usePaper(call: ChangeCall, id: string, use: UsedAs): UsedPaper {
  const document = usablePaper(call, id)
  const { as, place_id = '', month = '' } = use
  if (document.status === 'review') fileWaiting(call, document, DOCUMENT_TYPES[KINDS[as]])
  takeForBooks(call, id)
  if (as === 'receipt' || as === 'income') return { draft: draftOf(document, use), evidence: false }
  const paper = { doc_id: id }
  if (as === 'statement') {
    if (!place_id) refuse('Pick the account that it is from.')
    if (month) storeStatement(call, { place: place_id, month }, paper, undefined, {})
    return { import: { place_id }, evidence: Boolean(month) }
  }
  linkPaper(call, recordOf(call, use), paper, undefined)
  return { evidence: false }
}

/** Nothing is in the books before somebody has looked at it. */
function draftOf(document: Rec<Document>, { as, place_id }: UsedAs): UsedPaper['draft'] {
  const { amount, day } = paperFacts(document)
  const dir = as === 'income' ? 'in' : 'out'
  return {
    ...{ dir, ...(place_id && { place_id }), ...(amount && { amount_p: amount }), date: day },
    paper: { id: document.id, title: document.title, kind: defaultProofKind('', dir) },
  }
}

/** The papers of an invoice are those of its entry. */
function recordOf(call: ChangeCall, { as, journal_id, invoice_id, instrument_id }: UsedAs) {
  if (as === 'instrument' && instrument_id) return `acc_instrument:${instrument_id}` as const
  const entry = as === 'invoice' && invoice_id ? call.records(Invoices).need(invoice_id).journal : journal_id
  return `acc_journal:${entry || refuse('Pick what it proves.')}` as const
}
