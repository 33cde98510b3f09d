import type { BookPerson, CompanyBook, MeetingRecord, PaperKind } from '../book'
import { type BookView, bookView } from '../book-view'
import { planCertificates } from '../certificates'
import { withDecisionSpecs } from '../decisions/decisions'
import type { MinuteEntry, PaperContext, PaperSpec } from '../event-paper'
import { documentSet } from '../papers/document-set'
import { itemContext } from '../papers/meeting'
import { designationOr } from '../people-phrases'
import { draftNumber, type IssueDraft, isDecided, sinceLastMeeting } from './draft'
import { withNewOffices } from './new-offices'
import { noticeOf } from './notice'

interface Issuer {
  today: string
  /** id of the colleague */
  me: string
  seal: boolean
}

export interface IssuePack {
  draft: IssueDraft
  context: PaperContext
  /** every paper that the event can have */
  papers: PaperSpec[]
}

/** What a draft becomes: the screen shows it and the service writes it, both from here. */
export function issuePack(book: CompanyBook, draft: IssueDraft, issuer: Issuer): IssuePack {
  const { kind, date, stage } = draft
  const known = withDecisionSpecs(draft.items)
  // whoever sat on the board then decided, whoever sits there now
  const view = withNewOffices(bookView(book, isDecided(draft) ? date : issuer.today), known, date)
  const no = draftNumber(book, draft)
  const certs = isDecided(draft) ? planCertificates(view, known) : []
  const items = known.map((item, place) => {
    const { spec, answers, wording } = item
    const own = itemContext({ kind, date, no, items: known, certs }, place)
    return {
      ...item,
      title: spec.title(answers, view),
      wording: wording || spec.wording(answers, view, own),
    }
  })
  const notice = noticeOf(draft, { today: issuer.today, founded: book.company.incorporated })
  const m = {
    ...draft.meeting,
    ...whoDecides(view, draft.meeting),
    noticeDate: notice.day,
    shortNotice: notice.isShort,
  }
  const context: PaperContext = {
    C: view,
    kind,
    no,
    date,
    stage,
    m,
    items,
    certs,
    seal: issuer.seal,
    ...(kind === 'board' ? sinceLastMeeting(book, draft) : { circulars: [] }),
    entry: minuteEntry(view, m.chairId, issuer),
  }
  return { draft, context, papers: papersOf(book, context, issuer) }
}

/** Each counts once, and only as far as they belong there: the screen may know of an earlier board. */
function whoDecides({ directors, members }: BookView, meeting: MeetingRecord) {
  const among = (people: BookPerson[], ids: string[] | undefined) =>
    ids && people.flatMap(({ id }) => (ids.includes(id) ? id : []))
  return {
    assent: among(directors, meeting.assent),
    present: among(directors, meeting.present),
    members: among(members, meeting.members),
  }
}

/** Of the day of the meeting; all others are signed and sent by those in office now. */
const OF_THE_MEETING: PaperKind[] = ['notice', 'circular', 'proxy', 'consent', 'minutes']

function papersOf(book: CompanyBook, context: PaperContext, { today }: Issuer) {
  const papers = documentSet(context)
  if (context.C.today === today) return papers
  const C = withNewOffices(bookView(book, today), context.items, context.date)
  const now = new Map(documentSet({ ...context, C }).map(paper => [paper.key, paper]))
  return papers.map(paper => (OF_THE_MEETING.includes(paper.kind) ? paper : (now.get(paper.key) ?? paper)))
}

/** The date that a paper of the pack carries. */
export function paperDay({ kind }: PaperSpec, { m, date }: PaperContext, today: string) {
  if (kind === 'notice' || kind === 'circular') return m.noticeDate || today
  return kind === 'minutes' ? date : today
}

/** Whoever issues the minutes enters them in the minute book, as far as that is theirs to do. */
function minuteEntry(view: BookView, chairId = '', { me, today }: Issuer): MinuteEntry | undefined {
  const { directors, secretary, byId } = view
  const issuer = [...directors, ...(secretary ? [secretary] : [])].find(
    ({ personId }) => me && personId === me,
  )
  const person = issuer ?? secretary ?? byId.get(chairId)
  if (!person) return undefined
  const as = person.id === secretary?.id ? 'Company Secretary' : designationOr(view, person.id, 'Director')
  return { on: today, by: person.name, as }
}
