import { asks, comparable, counts } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { justLookedUp } from './last-used'
import { OF_THEM } from './of-them'
import { lastTold } from './points-told'

/** "How much do we owe suppliers?" (none waits for money), "which of them are overdue?": none, and not those who owe the company. */
export function noneOfThose(thinking: Thinking): string | undefined {
  const { turn, request } = thinking
  const told = justLookedUp(thinking) ? lastTold(turn.messages) : ''
  const isAsked = request.words.some(word => asks(word) || counts(word)) || ANY.test(request.text)
  if (!NONE.test(told) || !isAsked || !OF_THEM.test(request.text)) return undefined
  // "how many of them are late?" (nobody), "how many of them are on leave?" is still about those before
  const place = turn.messages.findLastIndex(({ who }) => who === 'skill')
  const before = turn.messages.slice(0, place).findLast(({ who }) => who === 'person')
  return OF_THEM.test(comparable(before?.text ?? '')) ? undefined : `None. ${told}`
}

/** With nothing else in it that “them” could be */
const NONE = /^(?:No|None|Nobody|Nothing)\b[^\n:]*$/
const ANY = writtenSo('(?<![\\p{L}\\p{M}])(?:any(?:body|one)?|keu|kono|কেউ|কোনো?)(?![\\p{L}\\p{M}])')
