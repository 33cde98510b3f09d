import type { ReadCall } from '../../../kernel/call'
import { lastTold, pointsTold } from '../after-answer/points-told'
import type { Said } from '../engine'
import { peopleNamed } from '../names/people-named'

/** "When is Rafiqul on leave?", "tell him to take it later": his leave that was just told, and its days where only one can be meant */
export function leaveToldOf(call: ReadCall, messages: Said[], reader: unknown) {
  const told = lastTold(messages).replaceAll(DECIDES, '')
  const [one, ...others] = reader ? peopleNamed(call, String(reader)).people : []
  if (!one || others.length || !told.includes(one.name) || !LEAVE.test(told) || OWN.test(told))
    return undefined
  const points = pointsTold(told)
  const theirs = points.filter(point => point.includes(one.name))
  const own = theirs.length ? theirs : points
  const open = own.filter(point => WAITS.test(point))
  const [only = '', ...more] = open.length ? open : own
  const [days] = (!more.length && DAYS.exec(only)) || []
  return days ? `your leave of ${days}` : 'your leave'
}
/** Whoever answers a request isn't the one on leave. */
const DECIDES = /, (?:reports to|approved by|declined by) [^\n,]+/g
const LEAVE = /(?:, on leave|’s leave|'s leave|\b(?:casual|sick|earned|unpaid|maternity) leave\b)/i
/** That of whoever asks, which somebody else answers */
const OWN = /^\[?Your leave/
const WAITS = /waits for an answer|asks for \p{L}+ leave/iu
const DAYS = /(?:\p{Lu}\p{Ll}{2} )?\d{1,2} \p{Lu}\p{Ll}{2}(?: – \d{1,2} \p{Lu}\p{Ll}{2})?(?! \d{4})/u
