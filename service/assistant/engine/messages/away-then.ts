/*
 * Tells whoever wants to meet somebody that this person is on leave that day. What can be seen
 * from the request itself is checked first, and the leave calendar is asked last, for one date.
 * Any doubt gives undefined, which means no notice.
 */
import { shortDay } from '../../../../model/dates'
import { givenName } from '../../../../model/names'
import { whereOpen } from '../../../kernel/where-open'
import { everyone } from '../../../people'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/** "Tell Nusrat to meet me on Sunday", when she is on leave: whoever wants that hears so before they say yes. */
export async function awayThen({ call, request }: Thinking, [use, ...more]: Use[]) {
  const [day, ...days] = request.days
  if (!use?.values.who || more.length || !day?.isOneDay || days.length || !MEETS.test(request.text))
    return undefined
  // A name that fits two people gives no notice, as it might tell of the wrong one's leave.
  const [who, ...others] = peopleNamed(call, String(use.values.who)).people
  const [then] = daysIn(day.text, clockOf(call, 'coming'))
  if (!who || others.length || !then) return undefined
  const [on] = (await whereOpen(call.ask('time.leave.calendar', then.from, then.from))) ?? []
  return on?.people.some(({ personId }) => personId === who.id)
    ? `${givenName(everyone(call).nameOf(who.id))} is on leave on ${shortDay(then.from, true)}.`
    : undefined
}

/**
 * The letter check at the end keeps “meet users” from being read as “meet us”.
 */
const MEETS = writtenSo(
  '(?<!\\p{L})(?:(?:meet|see|join) (?:with )?(?:me|us)|meeting with|come (?:to|and) (?:see )?(?:me|my (?:office|desk|room)))(?!\\p{L})',
  '|(?:sh?athe|sh?onge|সাথে|সঙ্গে) (?:ektu |একটু )?(?:dekha|meeting|bosh?|দেখা|মিটিং|বস)',
)
