/*
 * Searches the ledger entries for the given words and words the hits as linked points, with the
 * search kept apart so that it can also be used alone.
 */
import { pointsOf } from '../../kernel/points'
import type { Work } from '../../kernel/skill'

/** The newest entries that hold these words, as points of an answer. */
export async function entriesCalled(work: Work, words: string) {
  const { items, total } = await entriesHolding(work, words)
  return pointsOf(
    items,
    ({ title, sub, page, params }) => `${work.link(title, page, params)}: ${sub}`,
    work.link('the ledger', 'money.reports', { kind: 'gl' }),
    total,
  )
}

/**
 * Without an 'entries' group the result is empty with a total of 0.
 */
export async function entriesHolding(work: Work, words: string) {
  const { groups } = await work.ask('search.all', words, { only: 'entries', limit: 50 })
  return groups.find(({ key }) => key === 'entries') ?? { items: [], total: 0 }
}
