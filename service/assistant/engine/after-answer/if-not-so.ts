import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'
import { answerBefore } from './just-told'

/**
 * "Is the belt changed?" (not yet), "if not, remind Delwar", "na hole delwar ke mone koray dao": the answer says that it isn't so, and what is
 * left is the wish.
 */
export function withoutIfNot(turn: Turn): Turn {
  const said = turn.messages.at(-1)
  const text = said?.who === 'person' ? said.text.normalize('NFKC') : ''
  const told = answerBefore(turn) ?? ''
  const { wish, ifSo = wish } = IF_NOT.exec(text)?.groups ?? IF_SO.exec(text)?.groups ?? {}
  if (!said || !ifSo || !told) return turn
  // whoever is only reminded of it sees by then how it stands
  const isNot = IS_NOT_SO.test(told.split('\n')[0] ?? '') || STILL_WAITS.test(told)
  const isSo = wish ? isNot || REMINDS_ME.test(wish) : told.includes('\n- ') && !isNot && !DECLINED.test(told)
  if (!isSo) return turn
  return { ...turn, messages: [...turn.messages.slice(0, -1), { ...said, text: ifSo }] }
}

const IF_NOT = writtenSo(
  "^\\s*(?:(?:and|so|ok|ar|আর)[\\s,]+)*(?:if (?:not|(?:it|that|s?he)(?: has|['’]?s| is|does)?(?:n['’]?t| not)(?: (?:done|finished|yet))*)|na hole|jodi na ho(?:y|i)(?: tahole)?|না হলে|যদি না হয়(?: তাহলে)?)[\\s,]+(?:then |please |pls )*(?<wish>\\S.*)$",
)

/** "Is my leave on the 16th approved?" (it is), "thakle ota bad dao" */
const IF_SO = writtenSo(
  '^\\s*(?:(?:and|so|ok|ar|আর)[\\s,]+)*(?:if (?:so|yes|it is|there is|there are)|thakle|থাকলে)[\\s,]+(?:then |please |pls )*(?<ifSo>\\S+ \\S.*)$',
)
const REMINDS_ME = writtenSo(
  '^remind me(?!\\p{L})|^(?!.*(?:(?<!ama) ?ke|(?<!আমা)কে) )[^,;]*(?:mone kor|মনে কর)[\\p{L}\\p{M}]+ (?:d|দ)[\\p{L}\\p{M}]+[\\s.!।]*$',
)

/** Where a piece of work stands, or that somebody hasn't done what they were asked after */
const IS_NOT_SO =
  /\]\(projects:\d+\): (?:To do|In progress|Waiting|Backlog) · | (?:has|have|is|are) not | ran out on | (?:has|have|is|are|did)n['’]t /u
const DECLINED = /^- .*(?<!\p{L})declined(?!\p{L})/mu
/** "Amar chuti approve hoise?": only one is told, and nobody answered it */
const STILL_WAITS = /^[^\n]*\n- [^\n]*, waits for an answer(?:\n(?!- )|$)/u
