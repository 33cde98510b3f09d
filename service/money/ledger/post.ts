import { monthYear, shortDate, todayBd } from '../../../model/dates'
import { accountOf, COMMISSION } from '../../../model/money/chart'
import { FINANCE } from '../../../model/money/rights'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { checkStillWaits } from '../../people'
import { needBooks } from '../books'
import { isClosed, monthOf, noteEvent, openDayFor, statusOf } from '../close/month-records'
import { proofKinds } from '../entries/proofs'
import { loanObstacle } from '../owners/tranche-records'
import { Places } from '../places/place-records'
import { callerOf } from '../rights'
import { askSecondPerson, forgetAsked } from './ask-second-person'
import {
  Balances,
  CASH_ACCOUNTS,
  CashMonths,
  DISCARDED,
  type Journal,
  Journals,
  type Line,
  Lines,
} from './ledger-records'
import { forgetPayment, needsProof, notePayment } from './payments'
import { type HeldEntry, type MoneyRequest, Requests, undoingOf } from './requests'
import { sealOf } from './seal-entry'
import { SHARE_MONEY } from './share-money'
import { concernsPaidTasks, tickPaidTasks } from './tick-paid-tasks'

export type LineDraft = Pick<Line, 'account' | 'net'> &
  Partial<Line> & {
    /** how much of it is no money that moved, as what was kept of a payment for the government */
    unmoved?: Poisha
  }
export type EntryDraft = Pick<Journal, 'date' | 'shape' | 'what' | 'amount'> & Partial<Journal>

interface HowPosted {
  movesCash?: boolean
  /** what it makes no sense without: it waits where that one does */
  after?: Rec<Journal>
}

/**
 * The one way into the books: an entry whose sides come to the same, or nothing at all. The month it falls in decides:
 * in a locked one people need Finance, and for a closed one it waits until somebody else approves it.
 */
export function post(
  call: ChangeCall,
  entry: EntryDraft,
  drafts: LineDraft[],
  // what was there as the books began came in before them
  { movesCash = entry.shape !== 'opening', after }: HowPosted = {},
): Rec<Journal> {
  const { date } = entry
  const lines = checkedLines(call, date, drafts)
  const request = after?.request ? call.records(Requests).get(after.request) : undefined
  const waiting = request?.state === 'waiting' && request
  // before it takes a number: an import goes on without what is refused, and would leave a gap
  if (!waiting) checkLock(call, date)
  const draft = numbered(call, entry)
  if (waiting) return hold(call, draft, { lines, movesCash }, waiting)
  if (isClosed(call, date)) {
    const { by, reverses: undoes } = draft
    const month = monthOf(date)
    // a statement can bring fifty of them
    const isTold = call.records(Requests).first({ month, state: 'waiting', kind: 'closed' })
    const text = isTold ? '' : `An entry for ${monthYear(date)}, which is closed, waits for your approval.`
    const request = askSecondPerson(call, { kind: 'closed', month, by, undoes, reason: '' }, text)
    return hold(call, draft, { lines, movesCash }, request)
  }
  return enter(call, draft, { lines, movesCash })
}

/** Writes an entry down that gets into the books once somebody else approves it. */
export function postOnApproval(
  call: ChangeCall,
  entry: EntryDraft,
  drafts: LineDraft[],
  { text, reason }: { text: string; reason: string },
) {
  const lines = checkedLines(call, entry.date, drafts)
  const asked = {
    kind: 'manual' as const,
    reason,
    month: monthOf(entry.date),
    by: callerOf(call),
    undoes: '',
  }
  const request = askSecondPerson(call, asked, text)
  return hold(call, numbered(call, entry), { lines, movesCash: entry.shape !== 'opening' }, request)
}

/** Undoes an entry by its mirror image; both stay in the books. */
export function reverse(
  call: ChangeCall,
  journal: Rec<Journal>,
  why: string,
  date = journal.date,
): Rec<Journal> {
  if (journal.reversedBy) refuse('This entry was undone already.', 'stale')
  if (!journal.posted) return discard(call, journal.request ?? '', why, journal.id)
  if (undoingOf(call, journal.id)) refuse(`A change of ${journal.no} waits for approval already.`)
  const obstacle = loanObstacle(call, journal)
  if (obstacle) refuse(obstacle)
  const mirrored = call
    .records(Lines)
    .find({ journal: journal.id })
    .map(({ id: _id, rev: _rev, seq: _seq, net, fc, ...line }) => ({ ...line, net: poisha(-net), fc: -fc }))
  return post(
    call,
    {
      ...{ date, shape: 'reversal', dir: journal.dir, place: journal.place },
      ...{ what: `Undone: ${journal.what}`, amount: journal.amount, reverses: journal.id, why },
    },
    mirrored,
    { movesCash: journal.shape !== 'opening' },
  )
}

/** Puts what was approved into the books: on its own day, or into the first open month after it. */
export function postHeld(call: ChangeCall, { journal: id, lines, movesCash }: HeldEntry) {
  const journal = call.records(Journals).need(id)
  const { date: meant, no } = journal
  const date = openDayFor(call, meant)
  if (date === meant) return enter(call, journal, { lines, movesCash })
  noteEvent(call, monthOf(meant), 'redirect', { reason: `${no} is in ${monthYear(date)}` })
  return enter(call, { ...journal, date, lateFor: meant }, { lines, movesCash })
}

/** What one request holds is never posted; answers the entry that was meant. */
export function discard(call: ChangeCall, request: string, why: string, journal = ''): Rec<Journal> {
  const { entries, state, decided } = call.records(Requests).need(request)
  checkStillWaits(call, { waits: state === 'waiting', decidedBy: decided?.by })
  const at = call.now.toISOString()
  call.records(Requests).change(request, {
    state: 'declined',
    decided: { by: callerOf(call), at, why, alone: false },
  })
  forgetAsked(call, request)
  for (const { journal: id } of entries) {
    call.records(Journals).change(id, { reversedBy: DISCARDED, why })
    call.tell('money.undone', { entry: id })
  }
  return call.records(Journals).need(journal || (entries[0]?.journal ?? ''))
}

function checkedLines(call: ChangeCall, date: string, drafts: LineDraft[]) {
  const books = needBooks(call)
  if (date < books.books_from)
    refuse(`The books start on ${shortDate(books.books_from)}. Pick that day or a later one.`)
  if (date > todayBd(call.now)) refuse('Pick today or an earlier day.')
  const lines = drafts.filter(({ net, fc, unmoved }) => net || fc || unmoved)
  if (totalOf(lines, ({ net }) => net)) throw new Error(`Debits and credits differ: ${JSON.stringify(lines)}`)
  if (totalOf(lines, ({ unmoved = poisha(0) }) => unmoved))
    throw new Error(`Cash would differ from what it was for: ${JSON.stringify(lines)}`)
  if (!lines.length) refuse('Type the amount.')
  const unknown = lines.find(({ account }) => !accountOf(account))
  if (unknown) throw new Error(`No account ${unknown.account}`)
  checkPlacesOpen(call, lines)
  return lines
}

/** What moves through a closed one, also by undoing what did, is missing among the company's money. */
function checkPlacesOpen(call: ChangeCall, lines: LineDraft[]) {
  const places = lines.flatMap(({ place }) => (place ? call.records(Places).need(place) : []))
  const closed = places.find(({ closedOn }) => closedOn)
  if (closed) refuse(`${closed.name} is closed. Open it again first.`)
}

function checkLock(call: ChangeCall, date: string) {
  const isLocked = statusOf(call, monthOf(date)) === 'soft_closed'
  if (isLocked && call.caller.way === 'member' && !hasRight(call, FINANCE))
    refuse(`${monthYear(date)} is locked. Somebody with Finance can record this.`, 'forbidden')
}

function numbered(call: ChangeCall, entry: EntryDraft): Journal {
  const year = entry.date.slice(0, 4)
  return {
    ...{ dir: 'out', intent: '', card: null, place: '', text: '', ref: '', party: '', source: '' },
    ...{ reverses: '', reversedBy: '', corrects: '', correctedBy: '', why: '' },
    ...entry,
    no: `JV/${year}/${String(call.next(`journal:${year}`)).padStart(4, '0')}`,
    posted: 0,
    by: entry.by ?? callerOf(call),
    at: call.now.toISOString(),
  }
}

function hold(
  call: ChangeCall,
  draft: Journal,
  held: Omit<HeldEntry, 'journal'>,
  request: Rec<MoneyRequest>,
) {
  const journal = call.records(Journals).add({ ...draft, request: request.id })
  const entries = [...request.entries, { ...held, journal: journal.id }]
  call.records(Requests).change(request.id, { entries })
  return journal
}

function enter(
  call: ChangeCall,
  draft: Journal & { id?: string },
  { lines: drafts, movesCash }: Omit<HeldEntry, 'journal'>,
) {
  const { date } = draft
  const posted = call.next('journal')
  const cash = movesCash ? cashMoved(drafts) : poisha(0)
  const lines = drafts
    .flatMap(draft => splitUnmoved(draft, cash !== 0))
    .map((line, place) => ({
      ...{ place: '', party: '', dept: '', cur: 'BDT', fc: 0, rate: '', text: '' },
      ...line,
      ...{ line: place + 1, posted, date, cash: cash !== 0 && line.cash !== false },
    }))
  const entry = { ...draft, posted, seal: sealOf(call, { ...draft, posted }, lines) }
  const journals = call.records(Journals)
  const journal = draft.id ? journals.change(draft.id, entry) : journals.add(entry)
  for (const line of lines) {
    call.records(Lines).add({ ...line, journal: journal.id })
    addToBalance(call, line)
  }
  if (cash) addToCash(call, monthOf(date), cash, Boolean(journal.reverses))
  if (concernsPaidTasks(lines)) call.later(tickPaidTasks, null, { key: 'now' })
  if (needsProof(journal)) notePayment(call, journal, draft.id ? proofKinds(call, draft.id) : [])
  settle(call, journal)
  // while one waited for approval, more people can be marked paid
  if (journal.card?.account_id === COMMISSION && (journal.shape === 'quick' || journal.lateFor))
    call.tell('money.commission', { entry: journal.id })
  const payers = lines.flatMap(({ account, party }) => (SHARE_MONEY.includes(account) && party) || [])
  for (const party of new Set(payers)) call.tell('money.forshares', { party })
  return journal
}

/** Reports of cash count only the part that moved. */
function splitUnmoved({ unmoved = poisha(0), ...line }: LineDraft, movesCash: boolean): LineDraft[] {
  const parts =
    unmoved && movesCash
      ? [
          { ...line, net: poisha(line.net - unmoved) },
          { ...line, net: unmoved, cash: false },
        ]
      : [line]
  return parts.filter(({ net, fc }) => net || fc)
}

/** Tells the entry that this one undoes or corrects. */
function settle(call: ChangeCall, { id, reverses, corrects, why }: Rec<Journal>) {
  if (corrects) {
    call.records(Journals).change(corrects, { correctedBy: id })
    call.tell('money.corrected', { entry: corrects, by: id })
  }
  if (!reverses) return
  call.records(Journals).change(reverses, { reversedBy: id, why })
  forgetPayment(call, reverses)
  call.tell('money.undone', { entry: reverses })
}

const cashMoved = (lines: LineDraft[]) =>
  totalOf(
    lines.filter(({ account }) => CASH_ACCOUNTS.includes(account)),
    ({ net }) => net,
  )

type Counted = Pick<Line, 'date' | 'account' | 'place' | 'party' | 'cash' | 'net' | 'fc'>

function addToBalance(call: ChangeCall, { date, account, place, party, cash, net, fc }: Counted) {
  const month = monthOf(date)
  const id = [month, account, place, party, Number(cash)].join('|')
  const before = call.records(Balances).get(id)
  call.records(Balances).put({
    ...{ id, month, account, place, party, cash },
    net: poisha((before?.net ?? 0) + net),
    fc: (before?.fc ?? 0) + fc,
    lines: (before?.lines ?? 0) + 1,
    last: before && before.last > date ? before.last : date,
  })
}

/** What is undone never happened: taking back a payment brings nothing in. */
function addToCash(call: ChangeCall, month: string, cash: Poisha, undoes: boolean) {
  const before = call.records(CashMonths).get(month) ?? { in: poisha(0), out: poisha(0) }
  const isIn = undoes ? cash < 0 : cash > 0
  call.records(CashMonths).put({
    id: month,
    in: poisha(before.in + (isIn ? cash : 0)),
    out: poisha(before.out - (isIn ? 0 : cash)),
  })
}
