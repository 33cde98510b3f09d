/*
 * Picks the newest or oldest entry of the list just told, by the day found in each line. When the
 * list goes on, days aren't compared: its first line is the answer, or the reply is that the end
 * can't be told.
 */
import { todayBd } from '../../../../model/dates'
import type { Thinking } from '../thinking'
import { dayIn } from './day-told'
import { atOneEnd, NO_DAY } from './first-of-those'
import { firstOrLast } from './first-or-last'
import { isJustBefore } from './how-it-stands'
import { lastSkill } from './last-used'
import { mostAsked } from './most-asked'
import { notToItsEnd } from './most-of-those'
import { AND_MORE, LINK, lastTold, ONLY_LAST, pointsTold } from './points-told'

/** "Which leads are mine?", "who is the newest?": of those, and not who joined last. */
export function newestOfThose({ call, turn, last, request }: Thinking): string | undefined {
  const told = lastTold(turn.messages)
  const listed = pointsTold(told).map(line => line.replaceAll(LINK, '$1'))
  const isToldElsewhere = last && lastSkill({ turn, last })?.next?.(request.text, last.values)
  const { by, isLeast: isOldest } = firstOrLast(turn.messages) ?? mostAsked(request.text) ?? {}
  // of the longest here, none is the newest; since when each customer owes, their invoices tell
  if (by !== 'age' || !last || isToldElsewhere || !isJustBefore(turn, last) || listed.length < 2)
    return undefined
  const areLast = ONLY_LAST.test(told)
  // Lines left out could hold an older day, so the oldest is never named here, and the newest only
  // where the list began with it.
  if (areLast || listed.some(line => AND_MORE.test(line)))
    return !isOldest && (areLast || LATEST_FIRST.test(told))
      ? `Of those, it is ${listed[0]}`
      : notToItsEnd(isOldest ? 'oldest' : 'newest')
  const today = todayBd(call.now)
  const days = listed.flatMap(line => dayIn(line, today) ?? [])
  // A line without a day drops out, so equal lengths keep days[place] matched to listed[place]
  // below.
  if (days.length < listed.length) return NO_DAY
  const end = (isOldest ? Math.min : Math.max)(...days)
  return atOneEnd(listed.filter((_, place) => days[place] === end))
}

const LATEST_FIRST = /\b(?:latest|newest) first\b/
