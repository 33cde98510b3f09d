import { givenName, joinNames } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { lastTold, pointsTold, toldRightBefore } from '../after-answer/points-told'
import type { Said, Use } from '../engine'
import { peopleNamed } from '../names/people-named'

/** "When is Nusrat off?", "tell Hasina to cover": whose leave it is, and on which days, where only one can be meant */
export function othersLeaveTold(call: ReadCall, messages: Said[], { who, what }: Use['values']) {
  const told = toldRightBefore(messages)
  const [, name = ''] = ONE_ON_LEAVE.exec(told) ?? []
  const [reader] = peopleNamed(call, String(who)).people
  if (!name || !reader || reader.name === name) return undefined
  const points = pointsTold(told)
  const [open, ...more] = points.filter(point => TO_COME.test(point))
  const [days] = (open && !more.length && DAYS.exec(open)) || []
  if (!open || !days) return undefined
  return leaveNamed(name, days, { beside: String(what), waits: WAITS.test(open) })
}

/** In the letters of the message `beside` it */
export const leaveNamed = (name: string, days: string, { beside = '', waits = false }) =>
  /[\u0980-\u09ff]/.test(beside)
    ? `${givenName(name)}-এর ছুটি, ${days}${waits ? ' (এখনো মঞ্জুর হয়নি)' : ''}`
    : `${givenName(name)}’s leave of ${days}${waits ? ', not approved yet' : ''}`
const ONE_ON_LEAVE = /^\[([^\]]+)\]\(people:\d+\), on leave /
const TO_COME = /, (?:still to come|waits for an answer)/

/** "Is my leave approved?", "remind Nusrat": by its days alone, as few may see why somebody is away */
export function ownLeaveTold(told: string) {
  const days = Array.from(told.matchAll(OWN_DAYS), ([, days]) => `on ${days}`)
  return days.length ? `my leave ${joinNames(days)}` : undefined
}
const OWN_DAYS = /^- \[([^\]]+)\]\(time:\d+\): \p{Ll}+ leave/gmu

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
