import type { CompanyBook, CosecEvent, NumberedKind } from '../book'
import type { IssueRequest } from '../methods'

/** A meeting or a circulation as somebody has put it together, before its papers are issued. */
export type IssueDraft = Pick<IssueRequest, 'stage' | 'eventId' | 'kind' | 'date' | 'meeting' | 'items'>

/** At a general meeting the members decide, else the directors. */
export const isGeneral = (kind: NumberedKind) => kind === 'agm' || kind === 'egm'

export const isDecided = ({ stage }: Pick<IssueDraft, 'stage'>) => stage !== 'call'

export const draftedEvent = (book: CompanyBook, { eventId }: Pick<IssueDraft, 'eventId'>) =>
  book.events.find(({ id }) => id === eventId)

/** An event keeps its number, also when it was undone. */
export const draftNumber = (book: CompanyBook, draft: Pick<IssueDraft, 'eventId' | 'kind'>) =>
  draftedEvent(book, draft)?.no ?? book.next[draft.kind]

/** The board meeting before this one, and what the directors resolved by circulation since then: its minutes take note of both. */
export function sinceLastMeeting({ events }: CompanyBook, { eventId, date }: IssueDraft) {
  const stood = events.filter(
    event => event.id !== eventId && ['held', 'signed'].includes(event.status) && event.date <= date,
  )
  const prev = stood
    .filter(({ kind }) => kind === 'board')
    .reduce<CosecEvent | undefined>((last, one) => (last && last.no > one.no ? last : one), undefined)
  const circulars = stood.filter(one => one.kind === 'circular' && one.date >= (prev?.date ?? ''))
  return { prev, circulars }
}
