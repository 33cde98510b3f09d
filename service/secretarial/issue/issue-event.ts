/*
 * Turns a request to call or record a company decision into written papers and an entry in the
 * book, in two steps. The reading step, writeEvent, checks the stage and the numbers the request
 * carries, has the chosen papers written and returns them with the version of the book it read.
 * The changing step, issueEvent, goes on only if that version still holds, because writing is
 * awaited and the book can change meanwhile. It saves the event first, then applies its decisions,
 * sends word and files the papers.
 */
import { todayBd } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import type { DecisionItem, EventStatus } from '../../../model/secretarial/book'
import { eventTitle, isDecided } from '../../../model/secretarial/issue/draft'
import { filingsDue } from '../../../model/secretarial/issue/filings-due'
import { issueObstacle } from '../../../model/secretarial/issue/obstacle'
import { type IssuePack, issuePack, paperDay } from '../../../model/secretarial/issue/pack'
import type { IssueRequest, IssueResult } from '../../../model/secretarial/methods'
import { resolutionNo } from '../../../model/secretarial/papers/numbering'
import { renderPaper } from '../../../model/secretarial/render-paper'
import { inkSignersOf } from '../../../model/secretarial/sign-blocks'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Outdated, refuse } from '../../kernel/refusal'
import { illustratedBook } from '../book/company-book'
import { Events } from '../book/records'
import { applyDecisions } from '../decisions/apply-decisions'
import { tellOfMeeting } from '../minutes/tell-of-meeting'
import { eventLink } from '../papers/event-link'
import { CODES } from '../papers/references'
import { fileWritten } from './file-papers'
import { paperReferences } from './paper-references'
import { bookVersion, type ToWrite, type Written, writePapers } from './write-papers'

/**
 * Extends whatever outcomeOf returns, so a field added there reaches issueEvent by itself, but is
 * stored only once the fields there name it.
 */
interface WrittenPack extends ReturnType<typeof outcomeOf> {
  papers: Written[]
  /** of the book that they were written from */
  version: number
}

/** Judges the event as the screen did, and writes the papers that were chosen. */
export async function writeEvent(call: ReadCall, request: IssueRequest): Promise<WrittenPack> {
  checkStage(call, request)
  // Taken before the first await, so that a change made while the papers are written shows as
  // another version in issueEvent.
  const version = bookVersion(call)
  const today = todayBd(call.now)
  const { seal, letterhead } = request
  const pack = issuePack(illustratedBook(call), request, { today, me: call.me.id, seal })
  checkIsAsSeen(pack, request)
  const chosen = pack.papers.filter(({ key }) => request.papers.some(paper => paper.key === key))
  // Three keys asked for and two found means that the pack no longer offers one of them. A key
  // sent twice is refused as well, since filter takes a paper of the pack only once.
  if (chosen.length < request.papers.length) refuse(CHANGED, 'stale')
  const obstacle = issueObstacle(pack, chosen, today)
  if (obstacle) refuse(obstacle)

  const { context } = pack
  // References are matched to papers by their place in chosen, so the map below must go through
  // the same list in the same order.
  const refs = paperReferences(call, request.eventId, CODES[context.kind], chosen)
  const toWrite = chosen.map((paper, place): ToWrite => {
    const { key, kind, title, category } = paper
    const { ref = '', keepsRef } = refs[place] ?? {}
    const date = paperDay(paper, context, today)
    const body = request.papers.find(one => one.key === key)?.body
    // The key cert-2 finds the certificate whose certNo is 2. For other papers, such as minutes,
    // this stays undefined.
    const certificate = context.certs.find(({ certNo }) => key === `cert-${certNo}`)
    const draw = () => renderPaper({ paper, view: context.C, ref, date, seal, body, certificate, letterhead })
    const inInk = inkSignersOf(paper.layout.sign)
    return { key, kind, title, category, ref, keepsRef, date, inInk, draw }
  })
  const papers = await writePapers(call, toWrite, request)
  return { ...outcomeOf(pack, papers), papers, version }
}

/** What the event leaves in the book. */
function outcomeOf(pack: IssuePack, papers: Written[]) {
  const { draft, context } = pack
  const { kind, no, date, certs } = context
  // Needs both: minutes marked isSigned and nobody left in their signers. If the minutes weren't
  // chosen this is false, and a decided meeting is entered as held.
  const signed = papers.some(paper => paper.kind === 'minutes' && paper.isSigned && !paper.signers.length)
  return {
    ...{ kind, no, date, certs, signed },
    eventId: draft.eventId,
    meeting: draft.meeting,
    items: itemsOf(pack),
    decided: isDecided(draft),
    filings: isDecided(draft) ? filingsDue(context) : [],
    standing: standingOf(pack, signed),
  }
}

/** Into the minute book, with all that it brings about. */
export function issueEvent(call: ChangeCall, { papers, version, ...outcome }: WrittenPack): IssueResult {
  if (version !== bookVersion(call)) throw new Outdated()
  const { kind, no, date, certs, signed, filings, decided } = outcome
  const events = call.records(Events)
  // An eventId means that the entry is rewritten under its old id. It also keeps its calledOn:
  // called on the 1st and recorded on the 10th, it still says the 1st.
  const earlier = outcome.eventId ? events.get(outcome.eventId) : undefined
  const fields = {
    kind,
    no,
    title: eventTitle(kind, no),
    date,
    data: {
      items: outcome.items,
      meeting: outcome.meeting,
      calledOn: earlier?.data.calledOn ?? todayBd(call.now),
    },
    at: call.now.toISOString(),
    by: call.me.id,
    filings,
    changes: [],
    ...outcome.standing,
  }
  // Saved before the rest, because applying, telling and filing all take the stored event.
  const event = earlier ? events.change(earlier.id, fields) : events.add(fields)
  if (decided) applyDecisions(call, event, certs)
  if (decided) tellOfMeeting(call, event)
  if (filings.length) call.tell('secretarial.filings', { event: eventLink(event), filings })
  return {
    eventId: event.id,
    no,
    filings: filings.map(({ title, due }) => ({ t: title, due })),
    signed,
    ...fileWritten(call, event, papers),
  }
}

/** A new event is called or recorded at once, a called one is recorded, and an undone one begins anew. */
function checkStage(call: ReadCall, { eventId, stage, kind, items }: IssueRequest) {
  if (!eventId) return stage === 'record' && refuse(CHANGED, 'stale')
  const event = call.records(Events).need(eventId)
  const before: EventStatus = stage === 'record' ? 'called' : 'undone'
  // An existing event can't be called again. Stage 'record' needs it called, any other needs it
  // undone, and the kind has to be the same.
  if (stage === 'call' || event.status !== before || event.kind !== kind) refuse(CHANGED, 'stale')
  const keysOf = (list: Pick<DecisionItem, 'key'>[]) => list.map(({ key }) => key).join()
  // Keys are compared in order, so the same items rearranged are refused too. An undone event
  // skips this and may come back with other items.
  if (stage === 'record' && keysOf(items) !== keysOf(event.data.items))
    refuse('Only what the notice or the circulation named can be decided on it. Call another for the rest.')
}

/** Somebody else may have taken the numbers that stand in these papers. */
function checkIsAsSeen({ context }: IssuePack, { no, certs }: IssueRequest) {
  // Certificate 2 for shares 1001 to 1500 reads '2: 1001 to 1500'. If another allotment took those
  // first, the new pack reads '3: 1501 to 2000' and the two differ.
  const numbersOf = (lines: IssueRequest['certs']) =>
    lines.map(({ certNo, from, to }) => `${certNo}: ${from} to ${to}`).join()
  if (no !== context.no || numbersOf(certs) !== numbersOf(context.certs))
    refuse(
      'Someone recorded another decision meanwhile, so the numbers changed. Close this and start again from the book.',
      'stale',
    )
}

const CHANGED = 'This has changed since you opened it. Close it and start again from the book.'

/** While it's only called, a resolution that nobody reworded is drafted again when it's recorded: it names other numbers then. */
const itemsOf = ({ draft, context }: IssuePack): DecisionItem[] =>
  context.items.map((item, place) => {
    const { key, title, answers, wording, passed, special } = item
    // Matched by uid, since one meeting can hold several items with the same key.
    const own = draft.items.find(({ uid }) => uid === item.uid)?.wording ?? ''
    return {
      key,
      title,
      answers,
      wording: isDecided(draft) ? wording : own,
      ...(passed === false && { passed }),
      ...(special && { special }),
      ...(isDecided(draft) && { no: resolutionNo(context, place) }),
    }
  })

/**
 * A meeting that is only held writes out an empty signedBy, so that rewriting an undone event
 * replaces the name it was signed by.
 */
function standingOf({ draft, context }: IssuePack, isSigned: boolean) {
  const { kind, C, m } = context
  if (!isDecided(draft)) return { status: 'called' as const }
  // it passed as the directors signed it
  if (kind === 'circular')
    return { status: 'signed' as const, signedBy: joinNames((m.assent ?? []).map(id => C.name(id))) }
  return isSigned
    ? { status: 'signed' as const, signedBy: C.name(m.chairId ?? '') }
    : { status: 'held' as const, signedBy: '' }
}
