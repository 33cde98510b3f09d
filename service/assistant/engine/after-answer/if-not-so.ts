import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'
import { answerBefore } from './just-told'

/**
 * "Is the belt changed?" (not yet), "if not, remind Delwar", "na hole delwar ke mone koray dao": the answer says that it isn't so, and what is
 * left is the wish.
 */
export function withoutIfNot(turn: Turn): Turn {
  const said = turn.messages.at(-1)
  const wish = said?.who === 'person' ? IF_NOT.exec(said.text.normalize('NFKC'))?.groups?.wish : undefined
  const told = answerBefore(turn) ?? ''
  if (!said || !wish || !(IS_NOT_SO.test(told.split('\n')[0] ?? '') || STILL_WAITS.test(told))) return turn
  return { ...turn, messages: [...turn.messages.slice(0, -1), { ...said, text: wish }] }
}

const IF_NOT = writtenSo(
  "^\\s*(?:(?:and|so|ok|ar|আর)[\\s,]+)*(?:if (?:not|(?:it|that|s?he)(?: has|['’]?s| is|does)?(?:n['’]?t| not)(?: (?:done|finished|yet))*)|na hole|jodi na ho(?:y|i)(?: tahole)?|না হলে|যদি না হয়(?: তাহলে)?)[\\s,]+(?:then |please |pls )*(?<wish>\\S.*)$",
)

/** Where a piece of work stands, or that somebody hasn't done what they were asked after */
const IS_NOT_SO =
  /\]\(projects:\d+\): (?:To do|In progress|Waiting|Backlog) · | (?:has|have|is|are) not | ran out on | (?:has|have|is|are|did)n['’]t /u
/** "Amar chuti approve hoise?": only one is told, and nobody answered it */
const STILL_WAITS = /^[^\n]*\n- [^\n]*, waits for an answer(?:\n(?!- )|$)/u
