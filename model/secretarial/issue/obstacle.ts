import { isDay } from '../../dates'
import { joinNames } from '../../names'
import { answerText, needsMeeting, peopleIn } from '../answers'
import type { PaperSpec } from '../paper-spec'
import { directorChanges } from '../papers/director-changes'
import { itemContext } from '../papers/meeting'
import { paperDate } from '../phrases'
import { isDecided, isGeneral } from './draft'
import { noticeFault } from './notice'
import type { IssuePack } from './pack'

export const END_NEEDED = 'Give the time the meeting ended (BSS-3).'

/** The first thing that keeps the chosen papers from being issued, as a sentence for whoever issues; empty when nothing does. */
export const issueObstacle = (pack: IssuePack, chosen: PaperSpec[], today: string) =>
  noticeFault(pack.draft, today) ||
  dayFault(pack, today) ||
  meetingFault(pack) ||
  effectFault(pack) ||
  (chosen.some(({ key }) => key === 'form-xii') && formXiiFault(pack)) ||
  decisionFault(pack) ||
  (!chosen.length && 'Pick at least one document.') ||
  bodyFault(pack) ||
  ''

function dayFault({ draft, context }: IssuePack, today: string) {
  const { date, items, C } = context
  if (!isDecided(draft)) return ''
  if (date > today) return `This is dated ${paperDate(date)}. Record its decisions once that day has come.`
  const moves = items.some(({ key, passed }) => passed !== false && (key === 'allot' || key === 'transfer'))
  const last = C.b.shares.reduce(
    (latest, line) => (line.date > latest && !line.voided ? line.date : latest),
    '',
  )
  return moves && date < last
    ? `Shares last moved on ${paperDate(last)}. Date this decision that day or later: the register of members keeps their order.`
    : ''
}

function meetingFault({ draft, context }: IssuePack) {
  const { kind, C, m } = context
  if (kind === 'circular') return ''
  const { chairId = '', present = [], time = '', end = '' } = m
  if (isGeneral(kind)) {
    if (!C.byId.has(chairId)) return 'Pick who chairs the meeting from the company book.'
  } else {
    if (!C.directors.some(({ id }) => id === chairId))
      return 'Pick who chairs the meeting: one of the directors.'
    if (isDecided(draft) && !present.includes(chairId))
      return `${C.name(chairId)} chaired, so mark them as present.`
    const chairman = C.chair
    if (isDecided(draft) && chairman && chairman.id !== chairId && present.includes(chairman.id))
      return `${chairman.name} is the Chairman of the Board and was present, so ${chairman.name} chairs and signs the minutes. To record someone else in the chair, mark ${chairman.name} as not present.`
  }
  return isDecided(draft) && time && end && end <= time
    ? `The meeting ends (${end}) before it starts (${time}). Check the times, using the 24-hour clock.`
    : ''
}

function effectFault({ context: { items, date } }: IssuePack) {
  const early = items.find(({ passed, answers }) => {
    const effective = answerText(answers, 'effective')
    return passed !== false && isDay(effective) && effective < date
  })
  return early
    ? `"${early.title}" can't take effect before the meeting (${date}). Pick the meeting's date or a later one.`
    : ''
}

function formXiiFault({ context }: IssuePack) {
  const lacking = lackingForFormXii(context)
  if (!lacking) return ''
  const { missing, person } = lacking
  return `Form XII needs ${person.name}'s ${joinNames(missing)}. Add ${missing.length > 1 ? 'them' : 'it'} under Company › People (open ${person.name}).`
}

/** The first whose coming or leaving the Registrar is told without all that the form asks of them. */
export const lackingForFormXii = (context: IssuePack['context']) =>
  directorChanges(context)
    .map(({ person }) => ({
      person,
      missing: FORM_XII_ASKS.flatMap(([key, words]) => (person[key] ? [] : words)),
    }))
    .find(({ missing }) => missing.length)

const FORM_XII_ASKS = [
  ['father', "father's or husband's name"],
  ['address', 'address'],
  ['occupation', 'occupation'],
] as const

function decisionFault({ context }: IssuePack) {
  const { kind, items, C } = context
  if (!items.length) return 'Add a decision.'
  if (kind === 'circular') {
    if (C.s.circulation === 'no')
      return "Your Articles don't allow resolutions by circulation. Hold a board meeting."
    const names = items
      .filter(({ spec, answers }) => needsMeeting(spec, answers, C))
      .map(({ spec }) => spec.name)
    if (names.length) return `${names.join(', ')} needs a board meeting, not circulation (BSS-6).`
  }
  for (const [place, { spec, answers }] of items.entries()) {
    if (!peopleIn(spec, answers).every(id => C.byId.has(id)))
      return 'Somebody you picked was removed from the company book meanwhile. Pick them again.'
    const missing = spec.missing?.(answers, C, itemContext(context, place))
    if (missing) return missing
  }
  return ''
}

function bodyFault({ draft, context: { kind, C, m } }: IssuePack) {
  if (!isGeneral(kind) && !C.directors.length) return 'Add the directors in Company first.'
  if (isDecided(draft) && kind === 'circular' && (m.assent?.length ?? 0) < assentNeeded(C))
    return 'Not enough directors have signed for it to pass.'
  if (isGeneral(kind) && !C.members.length) return 'Record the shareholders in Company first.'
  return isDecided(draft) && kind !== 'circular' && !m.end ? END_NEEDED : ''
}

/** Directors who have to sign for a circulated resolution to pass. */
export const assentNeeded = ({ s, directors }: IssuePack['context']['C']) =>
  s.sigQuorum || Math.max(2, Math.floor(directors.length / 2) + 1)
