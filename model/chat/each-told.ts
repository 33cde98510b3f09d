/** One of several things that somebody is told at once, and what joins it to the one before. */
interface Told {
  text: string
  join: string
}

/**
 * "He forgot to log his calls and that I need them", "come at 3 and to bring the files": without the “tell him” before it, such a half
 * hangs in the air, so each is said by itself. What “to” may go on with stays, as in “I want to see it and to talk”.
 */
export function eachTold(said: string, names: string[], join = ''): Told[] {
  for (const { 0: all, index, groups = {} } of said.matchAll(AND_MORE)) {
    const [before, after] = [said.slice(0, index), said.slice(index + all.length)]
    const { and = '', not, that, asks } = groups
    const isStated = STATES.test(before)
    if (asks) {
      if (!ASKS.test(before) || ASKS_MORE.test(before.replace(ASKS, ''))) continue
      return [{ text: before, join }, ...eachTold(asks + after, names, STOP)]
    }
    if (that) {
      if (/(?<!^)\bthat\b/i.test(before) || !(IS_SUBJECT.test(after) || startsWithName(after, names)))
        continue
      return [{ text: before, join }, ...eachTold(after, names, isStated ? and : STOP)]
    }
    const order = (not ? 'don’t ' : '') + after
    if (isStated || NOT_TO.test(before) || ASKS.test(before)) {
      if (TO_DO.test(before.replace(NOT_TO, ''))) continue
      return [{ text: before, join }, ...eachTold(`please ${order}`, names, STOP)]
    }
    return [{ text: before, join }, ...eachTold(order, names, and)]
  }
  return [{ text: said, join }]
}

const startsWithName = (text: string, names: string[]) =>
  names.some(name => text.toLowerCase().startsWith(`${name.toLowerCase()} `))

/** It begins a sentence of its own. */
export const STOP = '.'
const OF_SOMETHING = '(?:the|an?|my|our|his|her|their|your|this|these|those|me|you|us|him|them|it|\\d)'
const DAY = '(?:to(?:day|morrow|night)|\\p{L}+day)'
const AND_MORE = new RegExp(
  `(?<and>,? (?:and|but) )(?:(?:also|then|please) )*(?:(?<that>that) |(?<not>not )?to (?!${OF_SOMETHING}\\b|${DAY}\\b)(?=\\p{L})|(?<asks>(?:if(?! (?:not|so|yes|no|possible)\\b)|whether|when|where|why|how|what|who|which) )(?=\\S+ \\S))`,
  'giu',
)
const ASKS = /^(?:(?:if|whether) (?=[^,]+$)|for (?=\S))/i
const ASKS_MORE = /\b(?:if|whether|when|where|why|how|what|who|which)\b/i
const NOT_TO = /^(?:please )?(?:not to|never|don['’]?t|do not) /i
/** Of "I want to see it and to talk", that is wanted as well. */
const TO_DO = new RegExp(`(?<!^) to (?!${OF_SOMETHING}\\b|${DAY}\\b)\\p{L}`, 'iu')
const SUBJECT =
  "(?:i|we|you|he|she|they|it|there|the|an?|my|our|your|his|her|their|nobody|every(?:one|body)|all|no|some)(?:['’]\\p{L}+)?"
const IS_SUBJECT = new RegExp(`^${SUBJECT} `, 'iu')
const STATES = new RegExp(
  `^(?:that )?(?:${SUBJECT} |(?:(?!who|that|which|what|when|where|how|if)\\S+ ){1,4}?(?:is|are|was|were|will|won['’]?t|has|have|had|can|can['’]?t|must|should|comes|came|starts|started|left|wants|needs|moved)\\b)`,
  'iu',
)
