import { CANT_TELL_MORE, MESSAGE_STAYS, THIS, WHICH } from '../asked-back'
import type { Said, Turn } from '../engine'
import { addedIn } from '../messages/said-as-well'
import { comparable, saysMuch, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { withoutWhich } from '../which-of-both'

/**
 * "What is PRO-5 about?", "is that good?" (not sure), "who has it?": what named nothing of its own and came to nothing leaves the talk
 * where it was. So does "and last year?" of which the books hold nothing, and "cancel that" where nothing was done.
 */
export function withoutVain(turn: Turn): Turn {
  const { messages, skills } = turn
  const said = messages.at(-1)
  if (said?.who !== 'person') return turn
  const { text } = withoutWhich(said)
  if (skills.some(({ title }) => title === text)) return turn
  const before = messages.slice(0, -1)
  const adds = addedIn(text) !== undefined
  while (isVain(before) || (adds && endsInHowToAdd(before)))
    before.splice(before.findLastIndex(({ who }) => who === 'person'))
  return before.length < messages.length - 1 ? { ...turn, messages: [...before, said] } : turn
}

/** "Moriom er tao", of which it couldn't tell what is meant: "add: moriom er tao" is still about the message before it. */
function endsInHowToAdd(messages: Said[]) {
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const answer = messages[place + 1]
  return place > 0 && answer?.who === 'vexo' && HOW_TO_ADD.some(how => answer.text.includes(how))
}
const HOW_TO_ADD = [MESSAGE_STAYS, WHICH]

function isVain(messages: Said[]) {
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const [asked, answer, told] = messages.slice(place)
  if (place < 1 || !asked || answer?.who !== 'vexo') return false
  if (told?.who === 'skill' && NOTHING_DONE.test(told.text)) return true
  if (told?.who === 'skill' && NOTHING_FROM_THEN.test(told.text))
    return ONLY_THEN.test(comparable(asked.text).trim())
  if (!NOT_UNDERSTOOD.test(answer.text)) return false
  const words = wordsOf(asked.text)
  const telling = words.filter(word => saysMuch(word) && !MEASURES.test(word.typed)).length
  return words.length <= SHORT && telling <= (POINTS_BACK.test(asked.text) ? 1 : WHY.test(asked.text) ? 2 : 0)
}

const SHORT = 7
const MEASURES = /^(?:since|much|many|long|often|days?)$/
const POINTS_BACK = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:it|that|this|he|she|him|her|they|them|those|eta|ota|oita|uni|tini|এটা|ওটা|উনি|তিনি)(?![\\p{L}\\p{M}])',
)
/** "Did Nakshi pay?", "keno dey nai" */
const WHY = writtenSo('^(?:(?:and|but|so|ar|আর) )?(?:why|keno|কেন)(?![\\p{L}\\p{M}])')
const NOTHING_DONE = /^Of what I changed for you .{5,40} there is nothing to undo\.$/
const NOTHING_FROM_THEN = /^The books begin on [^:]+: they hold nothing from before/
const ONLY_THEN = writtenSo(
  '^(?:(?:and|what about|how about|ar|r|আর) )?(?:in |of |for )?(?:(?:the )?(?:(?:last|previous) (?:year|month|quarter)|(?:year|month) before(?: that)?)|20\\d\\d|(?:goto|গত|ager|আগের) (?:bo[sc]h?h?or|mash?|বছর|মাস)(?:e|er|ে|ের)?)[^\\p{L}\\p{N}]*$',
)
export const NOT_UNDERSTOOD = new RegExp(
  `^(?:I'm not sure what you mean|Tell me what you want|These are \\d+ people\\. Ask me|My last answer doesn’t|${CANT_TELL_MORE})|(?:${[WHICH, THIS].join('|').replaceAll('?', '\\?')})$`,
)
