/*
 * Turns typed words into one contact of the books: by name first, then through the general search.
 * Several fitting names throw Unclear with at most eight to choose from.
 */
import type { Party } from '../../../model/money/party'
import { Unclear, type Work } from '../../kernel/skill'

export async function partyMeant(work: Work, asked: string, slot = 'party'): Promise<Party | undefined> {
  const { items } = await work.ask('acc.parties.list')
  const named = work.called(items, ({ name }) => name, asked)
  const [only, ...others] = named
  if (!others.length) return only ?? foundByWords(work, asked, items)
  throw new Unclear(slot, {
    question: 'Which one?',
    options: named.slice(0, 8).map(({ name }) => ({ label: name })),
  })
}

/** The search also knows their phone numbers and addresses. */
async function foundByWords(work: Work, asked: string, parties: Party[]) {
  // Two hits are enough to tell one from several. Several give undefined here, not a question
  // back.
  const { groups } = await work.ask('search.all', asked, { limit: 2 })
  const [only, ...others] = groups.find(({ key }) => key === 'contacts')?.items ?? []
  return others.length ? undefined : parties.find(({ id }) => id === only?.id)
}
