/*
 * Keeps one record per person and starred document, with an id joined from both, so a star is
 * looked up, added or removed without a search. People star for themselves alone, while a new
 * version takes over the stars of everybody who starred the one before.
 */
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import { seenDocument } from '../reach'

/** What people starred for themselves. */
export const Stars = kind<{ person: string; document: string }>('document_star', {
  area: 'documents',
  columns: ['person', 'document'],
  indexes: [['person'], ['document']],
  about: 'person',
})

export const starsOf = (call: ReadCall) =>
  new Set(
    call
      .records(Stars)
      .find({ person: call.me.id })
      .map(({ document }) => document),
  )

export function starDocument(call: ChangeCall, document: string, yes: boolean) {
  seenDocument(call, document)
  const star = starOf(call.me.id, document)
  const stars = call.records(Stars)
  // A second yes finds the star under the same id and adds nothing.
  if (!yes) stars.remove(star.id)
  else if (!stars.get(star.id)) stars.add(star)
}

/** What somebody starred stays starred when its next version comes. */
export function moveStars(call: ChangeCall, earlier: string, newest: string) {
  const stars = call.records(Stars)
  for (const { id, person } of stars.find({ document: earlier })) {
    // The id contains the document, so p1:d1 has to go and p1:d2 takes its place.
    stars.remove(id)
    stars.put(starOf(person, newest))
  }
}

const starOf = (person: string, document: string) => ({ id: `${person}:${document}`, person, document })
