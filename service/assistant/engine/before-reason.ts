import { changes } from './changes'
import { isOnlyNearest } from './how-sure'
import { writesToOthers } from './messages/says-nothing'
import { isWish } from './reading/is-wish'
import { questionAlone } from './reading/question-alone'
import type { Request } from './reading/read-request'
import { asks, saysMuch } from './reading/read-words'
import { halvesOf, TELLS_OF_THEM } from './reading/says-why'
import { slotsOf } from './reading/slots-of'
import { hasCondition, tellsToChange } from './reading/wishes'
import { writtenSo } from './reading/written-so'
import type { Found, Thinking, UsesFor } from './thinking'
import { understand } from './understand'

/** "Is Ripon off on Sunday? I need a car": once they have asked, why they ask changes nothing. */
export function beforeReason(thinking: Thinking): Thinking {
  const { call, turn, request, read, asIf } = thinking
  const [asked = '', reason = '', ...others] = request.text.split(/\?+\s*(?=[^\s?])/)
  if (
    !reason ||
    others.length ||
    LIMITS.test(reason) ||
    questionAlone(thinking)?.text.trim() !== asked.trim()
  )
    return thinking
  const { words, groups } = read(reason)
  if (words.length < SENTENCE || groups.length) return thinking
  const alone = asIf(`${asked}?`)
  const uses = understand(alone)
  // their manager reads why they ask to come late
  const isLookedUp = uses.every(({ skill: name }) =>
    turn.skills.some(skill => skill.name === name && !skill.readsAll && !changes(call, skill)),
  )
  return uses.length && isLookedUp && !isOnlyNearest(alone, uses) ? alone : thinking
}

const SENTENCE = 3

/** "Who is late? Only in sewing" */
const LIMITS = /^(?:only|just|from|in|of|for|and|or|not|except|without|but|s(?:h)?udhu|শুধু)(?![\p{L}\p{M}])/iu

/**
 * "I'm away from Wednesday, give the walk to Nusrat", "set PRO-6 to waiting, the motors are missing": the half that wants something done
 * with a record that it names, if the other only says why. Where something comes of the whole (`isDone`), only what plainly tells of somebody is a
 * reason, such as “he has time”, of which nothing else is to be done.
 */
export async function wishBesideReason(
  thinking: Thinking,
  usesFor: UsesFor,
  isDone: boolean,
): Promise<(Found & { thinking: Thinking; leaves?: string }) | undefined> {
  const { call, turn, index, request, asIf, read } = thinking
  const halves = halvesOf(request.text)
  if (halves.length !== 2 || request.isQuestion || hasCondition(request)) return undefined
  const isWork = (name: string, why: Request) =>
    turn.skills.some(
      skill =>
        skill.name === name &&
        changes(call, skill) &&
        // “Noor Fashion didn't pick up, close the lead” is all about one call
        // “mark Sabina sick, she just called” wants nothing told to her
        (slotsOf(skill).some(([, { names, kind, question }]) =>
          isDone
            ? names?.includes('items')
            : names?.length ||
              // “Lipi has a fever, she won't come today” says there when it is
              (kind === 'person' && question && !why.days.length && !writesToOthers(skill)),
        ) ||
          // all that somebody has to do, of which no item is named
          (skill.module === 'projects' && skill.takes.from !== undefined)),
    )
  for (const [wish = '', why = ''] of [halves, halves.toReversed()]) {
    const reason = read(why)
    const saysWhy =
      !NO_REASON.test(why) && !reason.words.some(asks) && (isDone || reason.words.some(saysMuch))
    if (isDone && (!TELLS_OF_THEM.test(why) || (reason.days.length && !GIVES.test(wish)))) continue
    // "… Rakib busy"
    const isSentence = reason.words.length >= (TELLS_OF_THEM.test(why) ? 2 : SENTENCE)
    if (!saysWhy || !isSentence || tellsToChange(reason)) continue
    const alone = asIf(wish.trim())
    const found = await usesFor(alone)
    // "I'm on leave from Wednesday" may be a wish as well
    const leaves =
      isWish(index, reason) &&
      OF_ONESELF.test(why) &&
      `I left out “${why.trim()}”: ask me for that by itself.`
    if (found.uses.length && found.uses.every(({ skill }) => isWork(skill, reason)))
      return { ...found, thinking: alone, ...(leaves && { leaves }) }
  }
  return undefined
}

const OF_ONESELF = writtenSo('^(?:i|we|my|our|ami|amar|amra|amader|আমি|আমার|আমরা|আমাদের)(?![\\p{L}\\p{M}])')
/** That needs no day, so one beside it is when somebody can't. */
const GIVES = writtenSo(
  '^\\s*(?:(?:so|please|pls) )*(?:give|assign|hand) |(?:ke|কে) (?:(?:diy?e|দিয়ে) )?(?:d|দ)[\\p{L}\\p{M}]+\\s*$',
)
/** What narrows the wish, or goes on with it */
const NO_REASON = writtenSo(
  '^(?:but|only|just|not?|nor|except|without|until|till|from|by|before|after|if|when|once|unless|and|or|also|then|to|for|due|with|in|on|at|wait|sh?udhu|kintu|jodi|tobe|na|ar|tarpor|শুধু|কিন্তু|যদি|তবে|না|আর|তারপর)(?![\\p{L}\\p{M}])',
)
