/*
 * Gathers what somebody needs to choose the use of a document in Money: the suggested use, the
 * options, and lists of entries, invoices and instruments it could belong to. The document has to
 * pass usablePaper first; provenBy then gives the probable records, the surest first. Their ids go
 * into each list, where likelyFirst puts them on top, and the surest of them decides what is
 * suggested.
 */
import { dayMonthShort } from '../../../model/dates'
import { FOUNDER_KINDS } from '../../../model/money/founder'
import { type MoneyRoute, PAPER_USES, type PaperUse } from '../../../model/money/papers'
import { isCashBox } from '../../../model/money/place'
import { formatMoney } from '../../../model/money-text'
import { modelObstacle } from '../../assistant'
import { isOfBooks, linksOf } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { Files } from '../../kernel/files/stored-file'
import { partyNames } from '../contacts/parties'
import { Invoices } from '../invoices/invoice-records'
import { Journals } from '../ledger/ledger-records'
import { Payments } from '../ledger/payments'
import { Instruments } from '../owners/founder-records'
import { Places } from '../places/place-records'
import { openMonths } from './missing-papers'
import { paperFacts } from './paper-facts'
import { usablePaper } from './paper-in-money'
import { HAVE_NO_BILL, provenBy } from './proven-entry'
import { partsOf } from './record-papers'

/** As many as somebody looks through. */
const MOST = 60
/** From here on it is more likely than a payment that nobody has recorded. */
const LIKELY = 45

/** What a document can be used as in Money, with what it probably proves before everything else. */
export function paperRoute(call: ReadCall, id: string): MoneyRoute {
  const document = usablePaper(call, id)
  // An entry made by an invoice is offered as that invoice, under the invoice's id and not the
  // journal's, because the lists below are searched by these ids.
  const proven = provenBy(call, document).map(({ record, confidence }) => {
    const [kind, ref] = partsOf(record)
    const invoice = kind === 'acc_journal' && call.records(Invoices).first({ journal: ref })
    if (invoice) return { as: 'invoice' as const, id: invoice.id, confidence }
    return { as: kind === 'acc_journal' ? ('entry' as const) : ('instrument' as const), id: ref, confidence }
  })
  // The list is sorted by confidence, so the first over the limit is the surest. A bill of the
  // same amount, 1 day from an entry that has a bill already, weighs 70 - 1 - 20 = 49 and counts;
  // at 6 days it weighs 44 and doesn't.
  const likely = proven.find(({ confidence }) => confidence >= LIKELY)
  const provenAs = (use: PaperUse) => proven.flatMap(({ as, id }) => (as === use ? id : []))
  const proves = linksOf(call, id).flatMap(link => (isOfBooks(link) ? link.label : []))
  const isStatement = paperFacts(document).type === 'bank_statement'
  const instruments = foundersMoney(call, provenAs('instrument'))
  const obstacle = modelObstacle(call) ?? ''
  // The suggestion falls back step by step: a likely record, then an entry if the paper is linked
  // in the books already, then a statement by its type, then a receipt. Only a likely record fills
  // found.
  return {
    // to record what it proves already would book it twice
    suggested: likely?.as ?? (proves.length ? 'entry' : isStatement ? 'statement' : 'receipt'),
    found: likely?.id ?? '',
    options: (Object.keys(PAPER_USES) as PaperUse[])
      .filter(as => as !== 'instrument' || instruments.length)
      .map(as => ({ as, label: PAPER_USES[as] })),
    places: openPlaces(call),
    entries: entriesToProve(call, provenAs('entry')),
    invoices: invoicesToProve(call, provenAs('invoice')),
    instruments,
    proves,
    importable: !call.records(Files).need(document.file).mime.startsWith('image/'),
    moves: document.module === 'hub' && document.access !== 'everyone',
    ai: { can: !obstacle, why: obstacle },
  }
}

const openPlaces = (call: ReadCall) =>
  call
    .records(Places)
    .find()
    .flatMap(({ id, name, closedOn, kind }) => (closedOn ? [] : { id, label: name, sends: !isCashBox(kind) }))

/** The likely ones, then the latest that have no document. */
function entriesToProve(call: ReadCall, likely: string[]) {
  // The limit works on the payments without proof in open months, so likely entries have to be
  // added by id below: they may be older, or proven.
  const waiting = call
    .records(Payments)
    .find({ month: { in: openMonths(call) }, proven: 'none' }, { by: 'date', down: true, limit: MOST })
  // Intents that have no bill are dropped here, after the limit, so fewer than 60 may be left. A
  // likely entry stays whatever its intent.
  const entries = call
    .records(Journals)
    .find({ id: { in: [...likely, ...waiting.map(({ id }) => id)] } })
    .filter(({ id, intent }) => likely.includes(id) || !HAVE_NO_BILL.includes(intent))
    .sort((one, other) => other.date.localeCompare(one.date))
  return likelyFirst(entries, likely).map(({ id, no, what, text, amount, date }) => ({
    id,
    label: `${text || what} · ${formatMoney(amount)} · ${dayMonthShort(date)} (${no})`,
  }))
}

function invoicesToProve(call: ReadCall, likely: string[]) {
  const invoices = call.records(Invoices)
  const sent = { kind: 'invoice', status: 'recorded' } as const
  const latest = invoices.find(sent, { by: 'issuedOn', down: true, limit: MOST })
  // A likely invoice may be older than the latest 60 and is then fetched by itself. Those among
  // the latest are left out here, or they would stand in the list twice.
  const found = invoices.find({ id: { in: likely } }).filter(({ id }) => !latest.some(one => one.id === id))
  return likelyFirst([...found, ...latest], likely).map(({ id, number, party, total }) => ({
    id,
    label: `${number} · ${partyNames(call)(party)} · ${formatMoney(total)}`,
  }))
}

function foundersMoney(call: ReadCall, likely: string[]) {
  // A removed instrument is gone before the sorting, so likelyFirst can't bring it back by its id.
  const open = call
    .records(Instruments)
    .find()
    .filter(({ removed }) => !removed)
  return likelyFirst(open, likely).map(({ id, kind, party }) => ({
    id,
    label: `${FOUNDER_KINDS[kind].label} · ${partyNames(call)(party)}`,
  }))
}

/**
 * Keeps the order of the likely ids, then that of the items. An id without an item is passed over:
 * items a, b, c with likely c, x give c, a, b.
 */
const likelyFirst = <Item extends { id: string }>(items: Item[], likely: string[]) => [
  ...likely.flatMap(id => items.find(item => item.id === id) ?? []),
  ...items.filter(({ id }) => !likely.includes(id)),
]
