import { justLookedUp } from './after-answer/last-used'
import { timesCompared } from './days/times-compared'
import type { Piece, Use } from './engine'
import type { Thinking } from './thinking'

/** "How many people work here?", "more than last month?": neither that answer again nor the sales of both months. */
export function answerToCompared(thinking: Thinking, uses: Use[]): Piece[] {
  const compared = timesCompared(thinking.request)
  const { skill } = justLookedUp(thinking) ?? {}
  // with nothing said before, it may be about anything, also what only others may see
  if (!compared || compared.what) return []
  if (!skill)
    return uses.length
      ? []
      : [{ text: `What do you want to compare with “${compared.than}”? Ask me in one sentence.` }]
  const isOfLast = uses.some(use => use.skill === skill.name || use.skill === skill.comparedBy?.skill)
  return isOfLast
    ? []
    : [{ text: `I can't compare that with “${compared.than}”. What do you want to know of that time?` }]
}
