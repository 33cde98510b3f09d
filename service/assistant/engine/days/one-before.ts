import type { ReadCall } from '../../../kernel/call'
import { isJustBefore, lastUses } from '../after-answer/how-it-stands'
import type { Turn } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { timeLike, timeOf } from './time-before'

/** "Profit this month?", "and last?", "ar agerta?", "and the one before?": the month before, and neither a payment nor the end of a list. */
export function withTimeOfOneBefore(call: ReadCall, turn: Turn): Turn {
  const { messages, skills } = turn
  const said = messages.at(-1)
  if (said?.who !== 'person') return turn
  const text = comparable(said.text).trim()
  const isLast = LAST_ALONE.test(text)
  const last = lastUses(messages).at(-1)
  if (!(isLast || isOneBefore(text)) || !last || !isJustBefore(turn, last)) return turn
  // of those of December, “and last?” may be the last of the list
  if (isLast && !Object.values(last.values).some(value => THIS_TIME.test(String(value)))) return turn
  const asked = timeOf(call, skills, last)
  if (!asked) return turn
  const before = { ...said, text: `and the ${timeLike(asked)} before?` }
  return { ...turn, messages: [...messages.slice(0, -1), before] }
}

export const isOneBefore = (text: string) => ONE_BEFORE.test(text)

const AND = '(?:(?:and|what about|how about|ar|r|আর) )'
const LAST_ALONE = writtenSo(`^${AND}last[^\\p{L}\\p{N}]*$`)
const THIS_TIME = writtenSo('^(?:this|ei|e|এই|এ) ?(?:week|month|year|sh?optaho?|mash?|bochh?or|সপ্তাহ|মাস|বছর)')
const ONE_BEFORE = writtenSo(
  `^${AND}?(?:the )?(?:(?:one|time) before(?: (?:that|this|it))?|before that|previous(?: one)?)[^\\p{L}\\p{N}]*$`,
  `|^${AND}?(?:(?:tar|তার) )?(?:ager|আগের) ?(?:ta|টা|bar|বার)(?:r|er|র)?[^\\p{L}\\p{M}\\p{N}]*$`,
)
