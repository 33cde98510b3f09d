import { isSameName } from '../../../../model/names'
import { isOfCard, type Turn } from '../engine'
import { AND_MORE, LINK, lastAnswer, pointsTold } from './points-told'

/**
 * What “this” is for somebody who heard nothing of it: all that the answer right before told, where that is short enough to read at a
 * glance. `isTheirs` where whoever asked reads it themselves, so that “your” is right.
 */
export function justTold(turn: Turn, { isTheirs = false } = {}) {
  const text = inPlainWords(turn)
  // “that” was never whom to ask in place of an answer
  if (!text || saidBeside(turn).some(said => said.startsWith("I can't tell you that."))) return undefined
  const points = pointsTold(text)
  const told = (points.length ? points.join('; ') : text).replace(/[\s.;:]+$/, '')
  const isWhole = !NOT_FOUND.test(text) && !points.some(point => AND_MORE.test(point))
  const isShort = told.length <= LONGEST && !told.includes('\n')
  return isWhole && isShort && (isTheirs || !/\byou(?:r|rs|rself)?\b/i.test(told)) ? told : undefined
}

/** What was looked up right before this, and neither done nor put on a card. */
export function answerBefore({ messages }: Turn) {
  const { said, isJustNow, isDone } = lastAnswer(messages)
  return !said || !isJustNow || isDone || isOfCard(said) ? undefined : said.text
}

/** The same as others may read it, who can open nothing of it */
const inPlainWords = (turn: Turn) =>
  answerBefore(turn)
    ?.replace(SEE_ALSO, '')
    .replace(CLOSED_THEN, '')
    .replaceAll(AS_FAR, '')
    .replaceAll(KIND_OF_LEAVE, '')
    .replaceAll(LINK, '$1')
    .replaceAll('**', '')
    .trim()

/** All that was told, for “tell Tanvir”, where that makes sense to somebody who didn't ask for it. */
export function passedOn(turn: Turn, whom = '') {
  if (wasOnlyNear(turn)) return undefined
  const text = inPlainWords(turn)
  const isWhole =
    text && !NOT_KEPT.test(text.split('\n')[0] ?? '') && !/^I(?:['’]m)? |\n- and [\d,]+ more /.test(text)
  if (!isWhole || text.length > LONGEST_PASSED_ON || OF_ASKER.test(text)) return undefined
  // "how much leave does Sumi have?", "tell her"
  const [, name = ''] = LEAVE_LEFT_OF.exec(text) ?? []
  if (name && isSameName(name, whom)) return text.replace(name, 'Your leave')
  // one point alone is no list
  return WHY_AWAY.test(text) ? undefined : text.replace(/^- (?=[^\n]*$)/, '')
}
const LEAVE_LEFT_OF = /^(\p{Lu}[^\n,:]{2,60}?) (?:this year|in \d{4})(?:, [^\n:]*)?:\n- \p{L}+ leave: /u
/** What was only searched for, or is something else than they asked for */
const wasOnlyNear = (turn: Pick<Turn, 'messages'>) => saidBeside(turn).some(said => ONLY_NEAR.test(said))
/** What the assistant itself said before or behind the last answer */
function saidBeside({ messages }: Pick<Turn, 'messages'>) {
  const place = messages.slice(0, -1).findLastIndex(({ who }) => who === 'person')
  return messages.slice(place).flatMap(({ who, text }) => (who === 'vexo' ? text : []))
}
const LONGEST_PASSED_ON = 900
const OF_ASKER = /\b(?:you(?:r|rs|rself)?|I)\b/i
const ONLY_NEAR = /^(?:This is the nearest|I(?:['’]m not sure| changed nothing| can(?:['’]t|not)))/
/** "Overtime wasn't counted": of use to whoever asked the assistant, and no news. */
const NOT_KEPT = /\b(?:isn|aren|wasn|weren)['’]t (?:kept|known|counted|on file)\b|\bswitched off\b/i
/** Few may see why somebody is away; "Casual leave: 10 days left" tells nothing of that. */
const KIND_OF_LEAVE = / \(\p{Lu}\p{L}+ leave\)/gu
const WHY_AWAY = /\b(?:casual|sick|earned|unpaid|maternity) leave\b(?!: [\d.]+ days? left)/i
const AS_FAR = /, as far as you can see(?: in \[[^\]]+\]\([^)]*\))?/g
/** "See the [schedule](time:2)." is no use to them, nor is where all of it stands. */
const SEE_ALSO =
  /\s(?:See|That is what you can see on|All of it is in|The whole of it is in|Each day is in) (?:the )?\[[^\]]+\]\([^)]*\)\.(?=\s*$)/gm

/** They know that as well as whoever asked. */
const CLOSED_THEN = /\nYou are closed (?:that day|then)\.$/m

const LONGEST = 160
/** What stands behind it is something else than they asked for. */
const NOT_FOUND = /^I (?:can['’]t|don['’]t|know)\b/
