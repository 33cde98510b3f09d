import type { Work } from '../../kernel/skill'

/** Some entries that hold these words, as points of an answer. */
export async function entriesCalled(work: Work, words: string) {
  const { groups } = await work.ask('search.all', words, { limit: 5 })
  const entries = groups.find(({ key }) => key === 'entries')?.items ?? []
  return entries.map(({ title, sub, page, params }) => `- ${work.link(title, page, params)}: ${sub}`)
}
