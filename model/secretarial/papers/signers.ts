import { isDay } from '../../dates'
import { answerText } from '../answers'
import type { BookPerson } from '../book'
import type { BookView } from '../book-view'
import { type DecidedItem, type PaperContext, type PaperSigner, paperSigner } from '../event-paper'
import { chairOrSigner, pickSigner } from '../people-phrases'

/** Who chairs where these directors meet. */
export function pickChair({ chair, md, directors }: BookView, present: string[]): BookPerson | undefined {
  const isThere = (person: BookPerson | undefined) => person && present.includes(person.id)
  return [chair, md, ...directors].find(isThere) ?? directors[0]
}

/** Directors who took part: where nobody was marked, all who weren't on leave. */
export const presentDirectors = ({ C, m }: Pick<PaperContext, 'C' | 'm'>) =>
  m.present?.length
    ? m.present.filter(id => C.byId.has(id))
    : C.directors.flatMap(({ id }) => (m.leave?.includes(id) ? [] : id))

export function onLeave({ C, m }: Pick<PaperContext, 'C' | 'm'>) {
  const present = presentDirectors({ C, m })
  return (m.leave ?? []).filter(id => C.byId.has(id) && !present.includes(id))
}

export const chairOf = ({ C, m }: Pick<PaperContext, 'C' | 'm'>) =>
  C.byId.get(m.chairId ?? '') ?? pickChair(C, presentDirectors({ C, m }))

export const isChairman = (C: BookView, person: BookPerson | undefined) =>
  person !== undefined && person.id === C.chair?.id

/** Signs the minutes, and each of their pages. */
export function chairSignature(context: PaperContext) {
  const chair = chairOf(context)
  const { C, kind, entry } = context
  const boardTitle = isChairman(C, chair) ? 'Chairman' : 'Chair of the meeting'
  return {
    kind: 'chair' as const,
    ...paperSigner(chair, kind === 'board' ? boardTitle : 'Chairman of the meeting'),
    entry,
  }
}

/** Gives notice of a meeting by order of the Board. */
export function byOrderSigner(C: BookView): PaperSigner {
  const person = C.secretary ?? C.md ?? C.signer
  return directorSigner(C, person)
}

/**
 * The two who certify what was decided, and none of those whom it made leave; a sole director who is also the secretary
 * signs once.
 */
export function certifiers(C: BookView, left: string[] = []): PaperSigner[] {
  const stays = (person: BookPerson | undefined) => person && !left.includes(person.id)
  const first = [C.md, C.chair, ...C.directors].find(stays)
  const second = [...C.directors, C.secretary].find(person => stays(person) && person?.id !== first?.id)
  return [first, second].flatMap(person => (person ? directorSigner(C, person) : []))
}

export const directorSigner = (C: BookView, person: BookPerson | undefined) =>
  paperSigner(person, (person && C.designation(person.id)) || 'Director')

/** Nobody tells the Registrar of their own coming or going. */
export function formXiiSigner({ C, items }: PaperContext) {
  const change = items.find(({ key, passed }) => passed !== false && CHANGES_DIRECTORS.includes(key))
  const except = change ? answerText(change.answers, 'holderId') : ''
  const id =
    change?.key === 'md-appoint' ? chairOrSigner(C, except) : pickSigner(C, change?.answers, { except })
  return directorSigner(C, C.byId.get(id))
}

const CHANGES_DIRECTORS = ['md-appoint', 'director-appoint', 'director-leave', 'gm-directors']

/** The item's own day, or that of the decision. */
export const effectiveDay = ({ answers }: Pick<DecidedItem, 'answers'>, date: string) => {
  const day = answerText(answers, 'effective')
  return isDay(day) ? day : date
}
