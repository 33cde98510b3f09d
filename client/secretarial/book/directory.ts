import type { BookPerson } from '../../../model/secretarial/book'
import type { DirectoryEntry } from '../../../model/secretarial/methods'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

/** The colleagues, for whoever adds people to the book; without them, people are typed in. */
export const useCosecDirectory = () =>
  useLoaded(() => rpc('cosec.directory'), [], { live: false, seenAs: 'cosec.directory' }).data ?? []

/** Colleagues who aren't in the book yet. */
export function useCandidates(people: BookPerson[]) {
  const known = new Set(people.map(({ personId }) => personId))
  return useCosecDirectory().filter(({ id, bookId }) => !bookId && !known.has(id))
}

const MOST_OFFERED = 12

/** The same while they are few enough to be offered by name; among more, the sheet for somebody new finds them. */
export function useOfferedColleagues(people: BookPerson[]) {
  const candidates = useCandidates(people)
  return candidates.length > MOST_OFFERED ? [] : candidates
}

/** What the book takes over of a colleague; the rest is on their NID. */
export const draftOf = ({ id, name, email, title }: DirectoryEntry): Partial<BookPerson> => ({
  kind: 'person',
  personId: id,
  name,
  email,
  occupation: title && `Service (${title})`,
})
