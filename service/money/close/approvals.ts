/*
 * Settles what waits for a second person: entries held back from the ledger, and wishes to open a
 * closed month again. Both decisions go through checkDecision first; an approval then reopens the
 * month or posts the held entries, while a refusal discards them and tells the writer why. The
 * rest reads the same requests for display, once as a list with their outcome and once as waiting
 * items with the full entry. A request for a month carries no entry, so the readers either skip it
 * or fall back to the month itself.
 */
import { monthYear } from '../../../model/dates'
import type { AskedEntry, MoneyApproval } from '../../../model/money/close'
import { FINANCE } from '../../../model/money/rights'
import { formatMoney } from '../../../model/money-text'
import { poisha } from '../../../model/poisha'
import { lowerFirst } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { waitsIn } from '../../kernel/waits'
import { notify } from '../../notify'
import { checkDecision, everyone, waitsForOthers } from '../../people'
import { partyNames } from '../contacts/parties'
import { shownLine } from '../entries/preview-entry'
import { countApproved } from '../invoices/count-approved'
import { hangsOn } from '../invoices/undo-invoice'
import { forgetAsked } from '../ledger/ask-second-person'
import { Journals } from '../ledger/ledger-records'
import { discard, postHeld } from '../ledger/post'
import { type MoneyRequest, Requests } from '../ledger/requests'
import { followTerms } from '../owners/founder-money'
import { Places } from '../places/place-records'
import { approversOf } from '../rights'
import { reopenMonth } from './close-month'
import { noteEvent } from './month-records'

type RequestKind = MoneyRequest['kind']

/** Approves what somebody else wrote or asked for. */
export function approve(call: ChangeCall, id: string, kind: RequestKind) {
  // The request is marked approved before its effect is carried out. A reopening ends early,
  // because it has a month and nothing to post.
  const request = call.records(Requests).need(id)
  const decided = checkDecision(call, request, { ...waiting(request, kind), hands: handsOf(call, request) })
  call.records(Requests).change(id, { state: 'approved', decided: { ...decided, why: '' } })
  forgetAsked(call, id)
  if (kind === 'reopen') return reopenMonth(call, request.month, request.reason)
  // Asked again at approval: since the request was written, something may have come to depend on
  // what it undoes. The text that hangsOn gives back becomes the refusal.
  const obstacle = request.undoes && hangsOn(call, request.undoes)
  if (obstacle) refuse(obstacle)
  for (const entry of request.entries) {
    // Lines without a place drop out through the empty list, and the first closed place among the
    // others stops the approval.
    const closed = entry.lines
      .flatMap(({ place }) => (place ? call.records(Places).need(place) : []))
      .find(({ closedOn }) => closedOn)
    if (closed) refuse(`${closed.name} was closed meanwhile. Open it again first, or decline this.`)
    const journal = postHeld(call, entry)
    followTerms(call, journal.id)
    countApproved(call, journal)
  }
}

export function decline(call: ChangeCall, id: string, kind: RequestKind, why: string) {
  const request = call.records(Requests).need(id)
  const decided = checkDecision(call, request, waiting(request, kind))
  const { by, month, entries, reason } = request
  // A reopening has nothing held in the ledger, so its state, the reminder and the month's history
  // are dealt with here. For the other kinds discard takes the id and the reason.
  if (kind === 'reopen') {
    call.records(Requests).change(id, { state: 'declined', decided: { ...decided, why } })
    forgetAsked(call, id)
    noteEvent(call, month, 'reopen_declined', { reason: why })
  } else discard(call, id, why)
  const what = kind === 'reopen' ? `Reopening ${monthYear(month)}` : `“${reason || titleOf(call, entries)}”`
  // An entry written by a job has no writer to tell.
  if (!by) return
  notify(call, {
    ...{ to: by, kind: 'decision', event: 'money.declined', link: 'money.close' },
    text: `${what} was declined: ${why}`,
  })
}

/**
 * Counts requests before those without an entry are dropped, so the list can be shorter: 100
 * requests with 4 reopenings among them give at most 96 rows.
 */
const MOST_LISTED = 100

/** Whoever sees the books sees what waits to get into them, and whoever wrote it learns what became of it. */
export function askedEntries(call: ReadCall): AskedEntry[] {
  const { nameOf } = everyone(call)
  return call
    .records(Requests)
    .find({}, { by: 'at', down: true, limit: MOST_LISTED })
    .flatMap(request => {
      const { by, at, kind, state, decided, entries } = request
      const entry = entries.at(-1)
      // A reopening has no entry and a journal may be gone; either way the request is left out
      // rather than shown half empty.
      const journal = entry && call.records(Journals).get(entry.journal)
      if (!journal) return []
      // The writer is taken out even with the right to approve, so the names shown are those of
      // other people.
      const able = approversOf(call, kind).filter(id => id !== by)
      return {
        ...{ journal_id: journal.id, what: journal.what, date: journal.date, amount_p: journal.amount },
        ...{
          state,
          at,
          by: { id: by, name: writerOf(call)(by) },
          able: able.map(id => ({ id, name: nameOf(id) })),
        },
        ...(decided && {
          decided: { by_name: writerOf(call)(decided.by), at: decided.at, why: decided.why },
        }),
      }
    })
}

/**
 * The caller names the kind it means to decide, and a request of another kind doesn't count as
 * waiting. An id of a held entry sent as 'reopen' therefore can't open a month.
 */
const waiting = (request: MoneyRequest, kind: RequestKind) => ({
  waits: request.kind === kind && request.state === 'waiting',
  decidedBy: request.decided?.by,
})

const handsOf = (call: ReadCall, { by, kind }: MoneyRequest) => ({
  taken: [by],
  able: () => approversOf(call, kind),
  concerned: { id: by, agrees: true },
})

export const waits = {
  'money.approval': waitsIn<MoneyRequest, 'money.approval'>(Requests, {
    badge: 'time.approvals',
    answeredBy: 'acc.manual.approve',
    where: call => ({ state: hasRight(call, FINANCE) ? 'waiting' : '' }),
    by: 'at',
    // Names are looked up once for the whole list; the function given back then turns each request
    // into an item.
    item(call) {
      const nameOf = writerOf(call)
      return request => {
        const record = seenRequest(call, request)
        return {
          ...{ title: `${record.by} asks to ${wishOf(record)}`, sub: record.memo, record },
          about: { start: record.date, end: record.date },
          ...{ since: request.at, from: { id: request.by, name: nameOf(request.by) } },
          ...{ page: 'time.approvals', params: {} },
        }
      }
    },
  }),
}

const wishOf = ({ kind, what, date, amount_p }: MoneyApproval) =>
  kind === 'reopen'
    ? `open ${what} again`
    : `record ${formatMoney(amount_p, { decimals: 0 })} in ${monthYear(date)}: ${lowerFirst(what)}`

/**
 * Without an entry the month fills the gaps: for 2025-03 the date becomes 2025-03-01, the amount 0
 * and the lines an empty list. Lines are sorted by net from high to low on a copy, so debits come
 * before credits and the stored order stays.
 */
function seenRequest(call: ReadCall, request: Rec<MoneyRequest>): MoneyApproval {
  const { id, kind, month, entries, reason, by } = request
  const nameOf = partyNames(call)
  // a correction comes with the reversal of what it corrects, and stands last
  const entry = entries.at(-1)
  const journal = entry && call.records(Journals).need(entry.journal)
  const replaced = journal?.corrects && call.records(Journals).get(journal.corrects)
  return {
    ...(replaced && { replaces: { no: replaced.no, amount_p: replaced.amount } }),
    ...{ id, kind, by: writerOf(call)(by) },
    what: journal?.what ?? monthYear(month),
    date: journal?.date ?? `${month}-01`,
    memo: kind === 'closed' ? [journal?.text, journal?.why].filter(Boolean).join(' · ') : reason,
    amount_p: journal?.amount ?? poisha(0),
    lines: (entry?.lines ?? [])
      .toSorted((one, other) => other.net - one.net)
      .map(line => ({
        ...shownLine(call, line),
        ...{ party: nameOf(line.party ?? ''), text: line.text ?? '' },
      })),
    waits: waitsForOthers(call, handsOf(call, request)),
  }
}

/** A job writes entries too. */
function writerOf(call: ReadCall) {
  const { nameOf } = everyone(call)
  return (id: string) => (id ? nameOf(id) : 'VexoKX')
}

const titleOf = (call: ReadCall, entries: MoneyRequest['entries']) =>
  entries[0] ? call.records(Journals).need(entries[0].journal).what : ''
