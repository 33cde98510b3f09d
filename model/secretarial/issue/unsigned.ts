import type { BookPerson, CompanyBook } from '../book'

/** Who was asked here to sign a resolution by circulation and hasn't: those who won't, and all others. */
export function unsignedOf({ docs, people }: CompanyBook, event = '') {
  const { declined = [], unsigned = [] } =
    docs.findLast(({ eventId, kind }) => event && eventId === event && kind === 'circular')?.signing ?? {}
  // of whoever left, the request was declined for them: they may have signed on paper
  const refused = ({ id, personId }: BookPerson) => Boolean(personId) && declined.includes(id)
  const asked = people.filter(({ id }) => unsigned.includes(id))
  return { declined: asked.filter(refused), waiting: asked.filter(person => !refused(person)) }
}
