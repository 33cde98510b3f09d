import type { Said } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/** "How many customers do I have?", "who was the first?" asks for a day, and not for the line on top. */
export function firstOrLast(messages: Said[]) {
  // as they said it: elsewhere, “the first” has become whoever stands on top
  const [before = '', text = ''] = messages
    .flatMap(said => (said.who === 'person' ? comparable(said.text).trim() : []))
    .slice(-2)
  // "who came first today?", "and last?"
  const isOther = ONLY_END.test(text) && IN_TIME.test(before)
  const end = [WHO_WAS_FIRST, WHO_WAS_LAST].findIndex(asked =>
    asked.test(isOther ? `who was ${text.replace(/^and /i, '')}` : text),
  )
  return end < 0 ? undefined : { by: 'age' as const, isLeast: !end }
}
const ONLY_END = /^(?:and )?(?:the )?(?:first|last)[^\p{L}\p{N}]*$/iu
const IN_TIME = /^(?:and )?(?:who|which)\b.* (?:first|last)(?= (?:today|yesterday)|[^\p{L}\p{N}]*$)/iu

const [WHO_WAS_FIRST, WHO_WAS_LAST] = [
  ['first|earliest', 'prothom|sh?obar age|প্রথম|সবার আগে'],
  ['last|latest', 'sh?esh|sh?obar sh?eshe?|শেষে?|সবার শেষে'],
].map(([end, inBangla]) =>
  writtenSo(
    `^(?:(?:and|so|ar|আর) )?(?:(?:who|which(?: one)?) (?:was|is|were|came|joined|left|started|bought) (?:the )?(?:very )?(?:${end})(?: (?:one|customer|to \\p{L}+))?`,
    `|(?:${inBangla})(?: ?(?:ta|jon|টা|জন))? (?:ke|kon ?ta|কে|কোন ?টা)(?: (?:chh?ilo|silo|ছিলো?))?|(?:ke|কে) (?:${inBangla})(?: (?:chh?ilo|silo|ছিলো?))?)[^\\p{L}\\p{M}\\p{N}]*$`,
  ),
) as [RegExp, RegExp]
