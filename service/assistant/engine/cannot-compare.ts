import { changes } from './changes'
import type { Piece, Use } from './engine'
import { isJustBefore } from './follow-up'
import type { Thinking } from './thinking'
import { timesCompared } from './times-compared'

/** "How many people work here?", "more than last month?": neither that answer again nor the sales of both months. */
export function answerToCompared({ call, turn, request, last }: Thinking, uses: Use[]): Piece[] {
  const compared = timesCompared(request)
  const skill = turn.skills.find(({ name }) => name === last?.skill)
  if (!compared || compared.what || !skill || changes(call, skill) || !isJustBefore(turn, last)) return []
  const isOfLast = uses.some(use => use.skill === skill.name || use.skill === skill.comparedBy?.skill)
  return isOfLast
    ? []
    : [{ text: `I can't compare that with “${compared.than}”. What do you want to know of that time?` }]
}
