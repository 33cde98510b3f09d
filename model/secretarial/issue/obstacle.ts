/*
 * Finds the first reason why a pack can't be issued yet and says it as one sentence. The checks
 * stand in a chain of ||, so an empty string or false passes control on, and later checks can
 * count on what earlier ones have settled. All of them read the draft and the context that
 * issuePack built from it, and none changes either. Many bite only once the draft counts as
 * decided, so a meeting that is merely being called gets through with less filled in.
 */
import { isDay } from '../../dates'
import { joinNames } from '../../names'
import { answerText, askDefaults, needsMeeting, peopleIn } from '../answers'
import type { DecisionAnswers } from '../book'
import type { DecisionQuestion } from '../decision'
import { withDecisionSpecs } from '../decisions/decisions'
import type { PaperSpec } from '../event-paper'
import { directorChanges } from '../papers/director-changes'
import { itemContext } from '../papers/meeting'
import { paperDate } from '../phrases'
import { isDecided, isGeneral } from './draft'
import { noticeFault } from './notice'
import type { IssuePack } from './pack'
import { unsignedOf } from './unsigned'

/**
 * Last sentence of the last check: when issueObstacle answers with this one, all its other checks
 * have passed.
 */
export const END_NEEDED = 'Give the time the meeting ended (BSS-3).'
const DIRECTORS_FIRST = 'Add the directors in Company first.'

/** The first thing that keeps the chosen papers from being issued, as a sentence for whoever issues; empty when nothing does. */
export const issueObstacle = (pack: IssuePack, chosen: PaperSpec[], today: string) =>
  noticeFault(pack.draft, { today, founded: pack.context.C.co.incorporated }) ||
  dayFault(pack, today) ||
  meetingChecks(pack) ||
  effectFault(pack) ||
  (chosen.some(({ key }) => key === 'form-xii') && formXiiFault(pack)) ||
  decisionFault(pack) ||
  // a circulation that was sent out before may bring no other paper
  (pack.papers.length && !chosen.length && 'Pick at least one document.') ||
  bodyFault(pack) ||
  ''

/**
 * Days are compared as text, which works because year, month and day stand in that order, as in
 * 2026-06-20. A decision dated today passes.
 */
function dayFault({ draft, context }: IssuePack, today: string) {
  const { date, items, C } = context
  if (!isDecided(draft)) return ''
  if (date > today) return `This is dated ${paperDate(date)}. Record its decisions once that day has come.`
  // A decision without a recorded outcome counts as passed; only an explicit false leaves it out.
  const moves = items.some(({ key, passed }) => passed !== false && (key === 'allot' || key === 'transfer'))
  // Voided lines don't count. The empty start sorts before any day, so a book without share lines
  // gives '' and the check below lets it pass.
  const last = C.b.shares.reduce(
    (latest, line) => (line.date > latest && !line.voided ? line.date : latest),
    '',
  )
  // The same day is allowed: if shares last moved on 2026-06-20, an allotment of 2026-06-19 is
  // held back and one of 2026-06-20 is not.
  return moves && date < last
    ? `Shares last moved on ${paperDate(last)}, and the register of members keeps their order. If this was decided before, undo that decision, record this one, then that one again.`
    : ''
}

/**
 * Who chaired, who came and when it ended. A circulation has no meeting, so it leaves at once, and
 * bodyFault looks at its directors instead.
 */
function meetingChecks({ draft, context }: IssuePack) {
  const { kind, C, m } = context
  if (kind === 'circular') return ''
  const { chairId = '', present = [], time = '', end = '' } = m
  // there is nobody yet who could chair it
  if (!C.directors.length) return DIRECTORS_FIRST
  if (isGeneral(kind)) {
    // Anybody in the company book may chair a general meeting; a board meeting takes only a
    // director.
    if (!C.byId.has(chairId)) return 'Pick who chairs the meeting from the company book.'
    // Only a list that is there and empty is refused. Without any list, m.members is undefined and
    // passes. issuePack has already dropped ids that aren't members, so a list of nothing but such
    // ids is empty too.
    if (isDecided(draft) && C.members.length && m.members?.length === 0)
      return 'Mark the members who were present.'
  } else {
    if (!C.directors.some(({ id }) => id === chairId))
      return 'Pick who chairs the meeting: one of the directors.'
    // Attendance is asked for only once the meeting is decided; before that, picking the chair is
    // enough.
    if (isDecided(draft) && !present.includes(chairId))
      return `${C.name(chairId)} chaired, so mark them as present.`
    const chairman = C.chair
    // The Chairman gives way only when absent: with the Chairman marked present, no other director
    // can be recorded in the chair.
    if (isDecided(draft) && chairman && chairman.id !== chairId && present.includes(chairman.id))
      return `${chairman.name} is the Chairman of the Board and was present, so ${chairman.name} chairs and signs the minutes. To record someone else in the chair, mark ${chairman.name} as not present.`
  }
  // Times compare as text, so they need two-digit hours: '09:30' sorts before '10:00', but '9:30'
  // would not. Equal times are refused too. A missing end passes here and is caught by bodyFault.
  return isDecided(draft) && time && end && end <= time
    ? `The meeting ends (${end}) before it starts (${time}). Check the times, using the 24-hour clock.`
    : ''
}

function effectFault({ context: { items, date } }: IssuePack) {
  // An empty string sorts before every date, so without isDay a blank answer would count as too
  // early. Rejected decisions are skipped, since they take no effect.
  const early = items.find(({ passed, answers }) => {
    const effective = answerText(answers, 'effective')
    return passed !== false && isDay(effective) && effective < date
  })
  return early
    ? `"${early.title}" can't take effect before the meeting (${date}). Pick the meeting's date or a later one.`
    : ''
}

function formXiiFault({ context }: IssuePack) {
  // Names one person at a time; the next one lacking something shows up once this one is complete.
  const lacking = formXiiNeeds(context)
  if (!lacking) return ''
  const { missing, person } = lacking
  return `Form XII needs ${person.name}'s ${joinNames(missing)}. Add ${missing.length > 1 ? 'them' : 'it'} under Company › People (open ${person.name}).`
}

/** The first whose coming or leaving the Registrar is told without all that the form asks of them. */
export const formXiiNeeds = (context: IssuePack['context']) =>
  directorChanges(context)
    .map(({ person }) => ({
      person,
      missing: FORM_XII_ASKS.flatMap(([key, words]) => (person[key] ? [] : words)),
    }))
    .find(({ missing }) => missing.length)

/**
 * Pairs of a field of the person and the words for it in the sentence. An empty field counts as
 * missing. The literal types from "as const" are what let person[key] compile.
 */
const FORM_XII_ASKS = [
  ['father', "father's or husband's name"],
  ['address', 'address'],
  ['occupation', 'occupation'],
] as const

/**
 * Goes from the event as a whole to its single decisions: whether there are any, whether they may
 * be circulated, whether they still match what was signed, and then each one's own answers.
 */
function decisionFault(pack: IssuePack) {
  const { context } = pack
  const { kind, items, C } = context
  if (!items.length) return 'Add a decision.'
  if (kind === 'circular') {
    if (C.s.circulation === 'no')
      return "Your Articles don't allow resolutions by circulation. Hold a board meeting."
    // Gathers all decisions that can't be circulated, so that one sentence names them together.
    const names = items
      .filter(({ spec, answers }) => needsMeeting(spec, answers, C))
      .map(({ spec }) => spec.name)
    if (names.length) return `${names.join(', ')} needs a board meeting, not circulation (BSS-6).`
  }
  const changed = changedSinceSigned(pack)
  if (changed)
    return `The directors signed “${changed.title}” as it was circulated. Put it back as it was, or call another resolution.`
  for (const [place, { spec, answers }] of items.entries()) {
    // Ids are kept in the answers, so a person removed from the book leaves an id that byId no
    // longer knows. This comes before the decision's own check.
    if (!peopleIn(spec, answers).every(id => C.byId.has(id)))
      return 'Somebody you picked was removed from the company book meanwhile. Pick them again.'
    // A decision type without a check of its own passes. The others get their place among the
    // items, and the first complaint ends the loop.
    const missing = spec.missing?.(answers, C, itemContext(context, place))
    if (missing) return missing
  }
  return ''
}

function bodyFault(pack: IssuePack) {
  const { draft, context } = pack
  const { kind, C, m } = context
  // Only a circulation can still be stopped here, because meetingChecks has already turned away
  // any meeting without directors.
  if (!isGeneral(kind) && !C.directors.length) return DIRECTORS_FIRST
  if (isDecided(draft) && kind === 'circular') {
    // An answer given here outweighs a tick made by hand: a director who declined can't be
    // recorded as assenting.
    const dissenter = unsignedOf(C.b, draft.eventId).declined.find(({ id }) => m.assent?.includes(id))
    if (dissenter)
      return `${dissenter.name} answered that they won't sign this. Untick them under “Signed in assent by”.`
    // issuePack keeps only directors in the assent list and counts each once, so the length is a
    // fair count. With a quorum of 2, one tick is too few; no list at all counts as 0.
    if ((m.assent?.length ?? 0) < C.signatureQuorum) return 'Not enough directors have signed for it to pass.'
  }
  if (isGeneral(kind) && !C.members.length) return 'Record the shareholders in Company first.'
  return isDecided(draft) && kind !== 'circular' && !m.end ? END_NEEDED : ''
}

/** What a circulation asked for and is recorded as something else; only its days may follow that on which it passed. */
function changedSinceSigned({ draft, context: { kind, C, date, no } }: IssuePack) {
  // Only a circulation recorded after it was sent out has something signed to compare with.
  if (kind !== 'circular' || draft.stage !== 'record') return undefined
  const signed = C.b.events.find(({ id }) => id === draft.eventId)?.data.items ?? []
  // Compares by place, so swapping two decisions counts as a change. One that is gone from the
  // draft leaves "now" undefined, and its wording then differs.
  return withDecisionSpecs(signed).find(({ spec, answers, wording }, place) => {
    const now = draft.items[place]
    const then = askDefaults(spec, answers, C, { kind, date, no, certs: [] })
    // The kind here is that of the question and hides the kind of the event outside. An answer
    // absent from the draft falls back to the signed one and so counts as unchanged.
    const isSame = ({ key, kind }: DecisionQuestion) =>
      kind === 'date' || isSameAnswer(now?.answers[key] ?? then[key], then[key])
    return now?.wording !== wording || !spec.asks.every(isSame)
  })
}

/**
 * Undefined, '' and an empty list all count as no answer. Lists are compared by content through
 * JSON, so their order matters: ['a','b'] differs from ['b','a'].
 */
const isSameAnswer = (one: DecisionAnswers[string], other: DecisionAnswers[string]) =>
  JSON.stringify(one?.length ? one : '') === JSON.stringify(other?.length ? other : '')
