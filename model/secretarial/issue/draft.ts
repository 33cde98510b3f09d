import type { CompanyBook, CosecEvent, NumberedKind } from '../book'
import type { IssueRequest } from '../methods'
import { ordinal } from '../phrases'

/** A meeting or a circulation as somebody has put it together, before its papers are issued. */
export type IssueDraft = Pick<IssueRequest, 'stage' | 'eventId' | 'kind' | 'date' | 'meeting' | 'items'>

/** At a general meeting the members decide, else the directors. */
export const isGeneral = (kind: NumberedKind) => kind === 'agm' || kind === 'egm'

export const isDecided = ({ stage }: Pick<IssueDraft, 'stage'>) => stage !== 'call'

/** An event keeps its number, also when it was undone. */
export const draftNumber = ({ events, next }: CompanyBook, draft: Pick<IssueDraft, 'eventId' | 'kind'>) =>
  events.find(({ id }) => id === draft.eventId)?.no ?? next[draft.kind]

/** "3rd board meeting", "Resolution by Circulation No. 3" */
export const eventTitle = (kind: NumberedKind, no: number) =>
  kind === 'circular' ? `Resolution by Circulation No. ${no}` : `${ordinal(no)} ${MEETINGS[kind]}`

const MEETINGS = {
  board: 'board meeting',
  agm: 'Annual General Meeting',
  egm: 'Extraordinary General Meeting',
}

/** The board meeting before this one, and what was resolved by circulation since then: its minutes take note of both. */
export function sinceLastMeeting(book: CompanyBook, draft: IssueDraft) {
  const { eventId, date } = draft
  const own = { date, no: draftNumber(book, draft) }
  const stood = book.events.filter(
    event => event.id !== eventId && ['held', 'signed'].includes(event.status) && event.date <= date,
  )
  const prev = stood
    .filter(event => event.kind === 'board' && isBefore(event, own))
    .reduce<CosecEvent | undefined>((last, one) => (last && isBefore(one, last) ? last : one), undefined)
  const circulars = stood.filter(one => one.kind === 'circular' && one.date >= (prev?.date ?? ''))
  return { prev, circulars }
}

/** A meeting that was called early has a lower number than those held before it. */
const isBefore = (one: Pick<CosecEvent, 'date' | 'no'>, other: Pick<CosecEvent, 'date' | 'no'>) =>
  one.date === other.date ? one.no < other.no : one.date < other.date
