import { dayMonthShort } from '../../../model/dates'
import { FOUNDER_KINDS } from '../../../model/money/founder'
import {
  PAPER_USES,
  type PaperRoute,
  type PaperUse,
  type ProvenRecord,
  type UsedAs,
  type UsedPaper,
} from '../../../model/money/papers'
import { isCashBox } from '../../../model/money/place'
import { defaultProofKind, type ProofKind } from '../../../model/money/proof'
import { formatMoney } from '../../../model/money-text'
import { type Document, seenDocument, takeForBooks } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Files } from '../../kernel/files/stored-file'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { storeStatement } from '../close/evidence'
import { partyNames } from '../contacts/parties'
import { DOCUMENT_TYPES, fileWaiting } from '../entries/proofs'
import { Invoices } from '../invoices/invoice-records'
import { Journals } from '../ledger/ledger-records'
import { Payments } from '../ledger/payments'
import { Instruments } from '../owners/founder-records'
import { Places } from '../places/place-records'
import { openMonths } from './missing-papers'
import { paperFacts } from './paper-facts'
import { canUse } from './paper-in-money'
import { HAVE_NO_BILL, provenBy } from './proven-entry'
import { linkPaper, partsOf } from './record-papers'

/** As many as somebody looks through. */
const MOST = 60
/** From here on it is more likely than a payment that nobody has recorded. */
const LIKELY = 45

/** What a document can be used as in Money, with what it probably proves before everything else. */
export function paperRoute(call: ReadCall, id: string): PaperRoute {
  const document = usable(call, id)
  const proven = provenBy(call, document)
  const likely = proven.find(({ confidence }) => confidence >= LIKELY)
  const idsOf = (kind: string) =>
    proven.flatMap(({ record }) => (partsOf(record)[0] === kind ? partsOf(record)[1] : []))
  const instruments = call
    .records(Instruments)
    .find()
    .filter(({ removed }) => !removed)
  const { mime } = call.records(Files).need(document.file)
  return {
    ...suggestedUse(document, likely),
    options: (Object.keys(PAPER_USES) as PaperUse[])
      .filter(as => as !== 'instrument' || instruments.length > 0)
      .map(as => ({ as, label: PAPER_USES[as] })),
    places: call
      .records(Places)
      .find()
      .flatMap(({ id, name, closedOn, kind }) =>
        closedOn ? [] : { id, label: name, sends: !isCashBox(kind) },
      ),
    entries: entriesToProve(call, idsOf('acc_journal')),
    invoices: invoicesToProve(call, idsOf('acc_invoice')),
    instruments: likelyFirst(instruments, idsOf('acc_instrument')).map(({ id, kind, party }) => ({
      id,
      label: `${FOUNDER_KINDS[kind].label} · ${partyNames(call)(party)}`,
    })),
    importable: !mime.startsWith('image/'),
    moves: document.module === 'hub' && document.access !== 'everyone',
  }
}

function usable(call: ReadCall, id: string) {
  const document = seenDocument(call, id)
  return canUse(call, document) ? document : refuse("This document can't be used in Money.", 'forbidden')
}

const RECORD_USES: Record<string, PaperUse> = {
  acc_journal: 'entry',
  acc_invoice: 'invoice',
  acc_instrument: 'instrument',
}

function suggestedUse(document: Rec<Document>, likely: ProvenRecord | undefined) {
  const [kind, found] = likely ? partsOf(likely.record) : []
  const use = kind && RECORD_USES[kind]
  if (use && found) return { suggested: use, found }
  return {
    suggested: paperFacts(document).type === 'bank_statement' ? 'statement' : 'receipt',
    found: '',
  } as const
}

/** The likely ones, then the latest that have no document. */
function entriesToProve(call: ReadCall, likely: string[]) {
  const waiting = call
    .records(Payments)
    .find({ month: { in: openMonths(call) }, proven: 'none' }, { by: 'date', down: true, limit: MOST })
  const journals = call.records(Journals).find({ id: { in: [...likely, ...waiting.map(({ id }) => id)] } })
  return likelyFirst(
    journals
      .filter(({ id, intent }) => likely.includes(id) || !HAVE_NO_BILL.includes(intent))
      .sort((one, other) => other.date.localeCompare(one.date)),
    likely,
  ).map(({ id, no, what, amount, date }) => ({
    id,
    label: `${what} · ${formatMoney(amount)} · ${dayMonthShort(date)} (${no})`,
  }))
}

function invoicesToProve(call: ReadCall, likely: string[]) {
  const invoices = call.records(Invoices)
  const latest = invoices.find({ kind: 'invoice' }, { by: 'issuedOn', down: true, limit: MOST })
  const found = invoices.find({ id: { in: likely } }).filter(({ id }) => !latest.some(one => one.id === id))
  return likelyFirst([...found, ...latest], likely).map(({ id, number, party, total }) => ({
    id,
    label: `${number} · ${partyNames(call)(party)} · ${formatMoney(total)}`,
  }))
}

const likelyFirst = <Item extends { id: string }>(items: Item[], likely: string[]) => [
  ...likely.flatMap(id => items.find(item => item.id === id) ?? []),
  ...items.filter(({ id }) => !likely.includes(id)),
]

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
  const document = usable(call, id)
  const { as, place_id = '', month = '' } = use
  if (document.status === 'review') fileWaiting(call, document, DOCUMENT_TYPES[KINDS[as]])
  takeForBooks(call, id)
  const paper = { doc_id: id }
  if (as === 'statement') {
    if (!place_id) refuse('Pick the account that it is from.')
    if (month) storeStatement(call, { place: place_id, month }, paper, undefined, {})
    return { import: { place_id }, evidence: Boolean(month) }
  }
  if (as === 'receipt' || as === 'income') return { draft: draftOf(document, use), evidence: false }
  const { journal_id, invoice_id, instrument_id } = use
  const [kind, record] = {
    entry: ['acc_journal', journal_id] as const,
    invoice: ['acc_invoice', invoice_id] as const,
    instrument: ['acc_instrument', instrument_id] as const,
  }[as]
  linkPaper(call, `${kind}:${record || refuse('Pick what it proves.')}`, paper, undefined)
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
