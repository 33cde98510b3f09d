import { GOES_ON, goesOnWhole } from '../after-answer/follow-up'
import { isDone, isJustBefore, isOpen, isWaiting } from '../after-answer/how-it-stands'
import { lastSkill } from '../after-answer/last-used'
import { TAKEN_BACK } from '../cards/corrections'
import { rightIn } from '../cards/what-is-right'
import { clockOf } from '../days/company-clock'
import type { Use } from '../engine'
import { asks, comparable, wordsOf } from '../reading/read-words'
import { slotsOf } from '../reading/slots-of'
import type { Thinking } from '../thinking'
import { tellsToDo } from './message-first'
import { withRight } from './text-corrected'

/**
 * "I will be late tomorrow", "1 hour", or "running late", "traffic": the same message with that in it, as nobody can read half of one.
 * `alone` tells what a text asks for by itself.
 */
export function addedToIt(thinking: Thinking, alone: (text: string) => Use[]): Use[] {
  const { turn, asked, last, request } = thinking
  const skill = lastSkill(thinking)
  const slot = slotsOf(skill).find(([, { goesOn }]) => goesOn)?.[0]
  if (!last || !skill || !slot || !isWaiting(last, turn.messages) || !isJustBefore(turn, last)) return []
  const isSent = isDone(last, turn.messages)
  if (request.isQuestion || (!isSent && !isOpen(last, turn.messages))) return []
  const before = String(last.values[slot]).replace(/[\s.!।]+$/u, '')
  const text = (turn.messages.at(-1)?.text ?? asked.text).trim()
  // "and who is off today" is for nobody else to read
  if (GOES_ON.test(text) || wordsOf(comparable(text)).some(asks)) return []
  // "tell Nusrat I'm late", "20 min"; of "come at 7", "8 tay" puts the hour right
  if (!goesOnWhole(skill) && (!HOW_MUCH.test(text) || /\p{N}/u.test(before))) return []
  const right = rightIn(text)
  const isMore = HOW_MUCH.test(text) || (isShortReason(thinking) && !alone(text).length)
  const whole = right
    ? (putRight(thinking, before, right) ?? (alone(right)[0]?.skill === last.skill ? right : undefined))
    : isMore && `${before}${joinOf(before, text, !goesOnWhole(skill))} ${text}`
  if (!whole) return []
  const anew = { ...last, values: { ...last.values, [slot]: whole } }
  // "I work from home on Sunday" was read already, and "no, Monday" isn't to stand beside it
  return isSent ? [...(right ? [TAKEN_BACK] : []), anew] : [{ ...anew, insteadOf: last.id }]
}

/** "Tell Rubel to come", "at 5pm" is one sentence; of "I will be late", "by 10:30" says more. */
const joinOf = (before: string, text: string, isForOthers: boolean) =>
  isForOthers && /^(?:at|by|till|until|around) /i.test(text) ? '' : before.includes(': ') ? ',' : ':'

/** "I will be late: 1 hour, traffic", "no, 30 min" */
function putRight({ call }: Thinking, before: string, right: string) {
  const [first = '', added = ''] = before.split(': ')
  const parts = added.split(', ')
  const place = HOW_MUCH.test(right) ? parts.findIndex(part => HOW_MUCH.test(part)) : -1
  return place < 0
    ? withRight(before, right, clockOf(call))
    : `${first}: ${parts.with(place, right).join(', ')}`
}

const isShortReason = ({ request: { text, words, people } }: Thinking) =>
  words.length <= MOST && !people.length && /\p{L}/u.test(text) && !tellsToDo(text)
const MOST = 6

/** "About 20 min", "by 10:30", "4 tay", "২০ মিনিট"; of a number alone, nobody knows what it counts. */
const HOW_MUCH = new RegExp(
  `^(?:(?:about|around|by|at|only|just|maybe|till|until|like|almost|প্রায়|pray) )*(?:[\\d০-৯]{1,2}[:.][\\d০-৯]{2}|[\\d০-৯]{1,3}(?: ?(?:-|to|or) ?[\\d০-৯]{1,3})? ?(?:min(?:ute?|it)?s?|h(?:ou)?rs?|ghon?ta|[ap]\\.?m|ta(?:y|r)?|মিনিট|ঘণ্টা|ঘন্টা|টায়|টার|টা))(?: (?:late|deri|hobe|lagbe|moto|দেরি|হবে|লাগবে|মতো))*[\\s.!।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)
