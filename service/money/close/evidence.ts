/*
 * Shows how far papers prove the payments of an account in a month, and keeps what proves or
 * explains them. The reading side takes its state from evidenceIn, for a grid of months or for one
 * month with its open payments. The writing side goes through notePlaceMonth, which keeps one
 * record for each account and month with the spans that statements cover and the explanation.
 * storeStatement files the paper first, since coverMonths needs its id to link it and note the
 * spans; uncoverMonths takes the same spans out again.
 */
import { monthEnd, monthStart, monthYear, todayBd } from '../../../model/dates'
import {
  type EvidenceLine,
  type EvidenceMap,
  lacksEvidence,
  type PlaceMonthEvidence,
  type StatementDetails,
} from '../../../model/money/evidence'
import { isCashBox } from '../../../model/money/place'
import type { Paper } from '../../../model/money/proof'
import { FINANCE, RECORDS_MONEY } from '../../../model/money/rights'
import { poisha } from '../../../model/poisha'
import { Documents, linkDocument, unlinkDocument } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import { booksOf } from '../books'
import { countProofs, paperFrom } from '../entries/proofs'
import { Journals } from '../ledger/ledger-records'
import { Payments } from '../ledger/payments'
import { likelyLinks } from '../papers/suggested-links'
import { noteBalance } from '../places/change-places'
import { checkStatements, mayStoreStatements } from '../places/own-account'
import { Places } from '../places/place-records'
import { callerOf } from '../rights'
import type { Span } from './books-checks'
import { spanOf } from './close-todo'
import { monthOf, statusOf } from './month-records'
import { evidenceIn, type PlaceMonth, PlaceMonths, placeMonthId, unproven } from './place-months'

const MONTHS_SHOWN = 12
/**
 * Caps the list of open payments only. The total beside it comes from evidenceIn, so it can be
 * larger than the number of lines shown.
 */
const MOST_LISTED = 100

/** A square for each account and month: whether papers prove what moved. */
export function evidenceMap(call: ReadCall): EvidenceMap {
  const { books_from, state } = booksOf.get(call)
  if (state === 'off') return { months: [], rows: [] }
  const today = todayBd(call.now)
  // Dates are compared as text, so sorting puts the later one last. The running month counts as
  // one of the twelve: in December the grid starts in January, but books that began on 10 May
  // start it on 1 May.
  const first = [monthStart(today, 1 - MONTHS_SHOWN), monthStart(books_from)].sort().at(-1) ?? today
  const months: string[] = []
  for (let day = first; day <= today; day = monthStart(day, 1)) months.push(monthOf(day))
  const squareOf = evidenceIn(call, months)
  const rows = call
    .records(Places)
    .find()
    .map(({ id, name, closedOn }) => ({
      row: { id, name, cells: months.map(month => squareOf(id, month)) },
      closedOn,
    }))
  // A closed account stays in the grid as long as one of the months shown has a count in its
  // square.
  return {
    months,
    rows: rows.filter(({ row, closedOn }) => !closedOn || row.cells.some(({ n }) => n)).map(({ row }) => row),
  }
}

/** One account's month: what proves it, and the payments that still need papers. */
export function placeMonth(call: ReadCall, place: string, month: string): PlaceMonthEvidence {
  const own = call.records(Places).need(place)
  const { name, holder, kind } = own
  const { s: state, missing: total } = evidenceIn(call, [month])(place, month)
  const known = call.records(PlaceMonths).get(placeMonthId(place, month))
  // coverMonths appends, so the last span belongs to the statement that was noted most recently,
  // not to the one with the latest dates.
  const last = known?.covered.at(-1)
  const statement = last && call.records(Documents).get(last.statement)
  const open = lacksEvidence(state)
    ? call
        .records(Payments)
        .find(unproven(place, month, known), { by: 'date', down: true, limit: MOST_LISTED })
    : []
  const proofs = countProofs(
    call,
    open.map(({ id }) => id),
  )
  // The links are gathered once for the whole list, and not at all if no payment is open.
  const matchOf = open.length ? likelyProofs(call) : undefined
  return {
    ...{ place: { name, own: Boolean(holder) }, state, total },
    explained: known?.explained ?? '',
    statement: statement ? { id: statement.id, title: statement.title } : null,
    lines: open.map(({ id }) => {
      // A payment and its journal share one id, so the ids found in Payments also look up the
      // journal and the count of its papers.
      const { no, date, text, what, dir, amount } = call.records(Journals).need(id)
      return {
        ...{ journal_id: id, no, entry_date: date, text: text || what },
        amount_p: dir === 'in' ? amount : poisha(-amount),
        attachments: proofs.get(id) ?? 0,
        match: matchOf?.(id),
      }
    }),
    can: {
      finance: hasRight(call, FINANCE) && statusOf(call, month) !== 'closed',
      record: hasRight(call, RECORDS_MONEY),
      // nobody sends one for a cash box
      statement: hasRight(call, RECORDS_MONEY) && !isCashBox(kind) && mayStoreStatements(call, own),
    },
  }
}

function likelyProofs(call: ReadCall) {
  const links = likelyLinks(call)
  return (journal: string): EvidenceLine['match'] => {
    // Takes the first link that names this journal. Without one, paper is undefined and the
    // payment gets no match.
    const { paper, proven } = links.find(({ proven }) => proven.record === `acc_journal:${journal}`) ?? {}
    return paper && { doc_id: paper.id, title: paper.title, confidence: proven?.confidence ?? 0 }
  }
}

interface Where {
  place: string
  month: string
}

/** The statement of a month proves all its payments at once. */
export function storeStatement(
  call: ChangeCall,
  { place, month }: Where,
  paper: Paper,
  file: ReceivedFile | undefined,
  { closing_p, redacted }: StatementDetails,
) {
  const own = call.records(Places).need(place)
  const { name, kind } = own
  checkStatements(call, own)
  const today = todayBd(call.now)
  const { from, to: end } = spanOf(month)
  if (from > today) refuse('Pick this month or an earlier one.')
  // A statement of the running month proves nothing after today. Stored on the 10th, it covers the
  // 1st to the 10th, and the closing balance below is dated the 10th too.
  const to = end < today ? end : today
  const title = `Statement of ${monthYear(month)} · ${name}${redacted ? ' (other lines hidden)' : ''}`
  const statement = paperFrom(call, paper, file, { kind: 'statement', title })
  coverMonths(call, place, { from, to }, statement)
  // Tested against undefined because a closing balance of 0 is a real balance and has to be noted.
  if (closing_p !== undefined && kind !== 'personal')
    noteBalance(call, { place_id: place, as_of: to, balance_p: closing_p })
}

/** One statement counts for every month it reaches into, from its first day to its last; several add up. */
export function coverMonths(call: ChangeCall, place: string, { from, to }: Span, statement: string) {
  const { name } = call.records(Places).need(place)
  // Starts from the first day of the month, so a range that begins mid-month still reaches it. 20
  // January to 5 March gives three turns: January, February and March.
  for (let day = monthStart(from); day <= to; day = monthStart(day, 1)) {
    const month = monthOf(day)
    const label = `Statement of ${monthYear(month)} · ${name}`
    linkDocument(call, statement, { kind: 'acc_month', ref: placeMonthId(place, month), label })
    // Cuts the range to this month. From 20 January to 5 March, January gets the 20th to the 31st,
    // February all its days, and March the 1st to the 5th.
    const own = { statement, from: from > day ? from : day, to: to < monthEnd(day) ? to : monthEnd(day) }
    const known = call.records(PlaceMonths).get(placeMonthId(place, month))?.covered ?? []
    // Sending the same or a shorter range of a statement again changes nothing. Any other range
    // replaces the one this statement had in the month; the two are not joined.
    const isKnown = known.some(
      span => span.statement === statement && span.from <= own.from && own.to <= span.to,
    )
    if (!isKnown) notePlaceMonth(call, { place, month }, { covered: [...without(known, statement), own] })
  }
}

/** Payments that a statement proved need papers again, as soon as it's taken back. */
export function uncoverMonths(call: ChangeCall, place: string, { from, to }: Span, statement: string) {
  // Takes out the statement's whole span in each month the range touches, even if the range covers
  // just a day of it.
  for (let day = monthStart(from); day <= to; day = monthStart(day, 1)) {
    const month = monthOf(day)
    unlinkDocument(call, statement, { kind: 'acc_month', ref: placeMonthId(place, month) })
    const { covered = [] } = call.records(PlaceMonths).get(placeMonthId(place, month)) ?? {}
    const left = without(covered, statement)
    // Months that never held this statement are not written, so their record keeps its by and at.
    if (left.length < covered.length) notePlaceMonth(call, { place, month }, { covered: left })
  }
}

const without = (covered: PlaceMonth['covered'], statement: string) =>
  covered.filter(span => span.statement !== statement)

/** Payments can stay without evidence, if somebody with Finance says why; it goes on the close report. */
export function explainMonth(call: ChangeCall, { place, month }: Where, explained: string) {
  call.records(Places).need(place)
  if (statusOf(call, month) === 'closed') refuse(`${monthYear(month)} is closed already.`, 'stale')
  // The number of payments lacking papers is stored with the explanation, so it stays known how
  // many the reason was given for.
  const { s, missing: covers } = evidenceIn(call, [month])(place, month)
  if (!lacksEvidence(s)) refuse('Nothing is missing here.', 'stale')
  notePlaceMonth(call, { place, month }, { explained, covers })
}

function notePlaceMonth(
  call: ChangeCall,
  { place, month }: Where,
  fields: Partial<Pick<PlaceMonth, 'covered' | 'explained' | 'covers'>>,
) {
  const id = placeMonthId(place, month)
  // Fields that are not passed keep their value: a new statement leaves the explanation alone, and
  // an explanation leaves the spans alone. by and at are replaced each time, so they tell who
  // changed the record last, not who explained it.
  const before = call.records(PlaceMonths).get(id) ?? { covered: [], explained: '', covers: 0 }
  const [by, at] = [callerOf(call), call.now.toISOString()]
  call.records(PlaceMonths).put({ ...before, ...fields, id, place, month, by, at })
}
