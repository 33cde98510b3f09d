import type { IncomingMessage } from 'node:http'
import { Held } from './held'
import { refuse } from './refusal'

type Who = number | string

/** Bytes, for all calls together. Half of it lets 10,000 people of one company send 50 KB each at one moment. */
const ROOM = 1536 * 1024 * 1024
/** Anybody's, however much others hold: hundreds of small calls. */
const OWN = 16 * 1024 * 1024
/** What the smallest takes, with its connection. */
const LEAST = 16 * 1024
/** Browsers send no more than this as a page closes. */
const LARGE = 64 * 1024

/**
 * What was sent lies in the process that serves everybody until it is answered, whichever way it came. It counts for a
 * company, or an address: who holds as much as is still free gets no more, so that there is always some for others.
 */
const held = new Held()
const calls = new WeakMap<IncomingMessage, { who: Who; size: number }>()

/** Counts a call for `who`; what was counted for somebody else moves along. */
export function hold(call: IncomingMessage, who: Who) {
  const { size } = calls.get(call) ?? { size: LEAST }
  letGo(call)
  held.add(who, size)
  calls.set(call, { who, size })
}

export function holdMore(call: IncomingMessage, more: number) {
  const counted = calls.get(call)
  if (!counted) return
  counted.size += more
  held.add(counted.who, more)
}

/** Once it is answered, or refused. */
export function letGo(call: IncomingMessage) {
  const counted = calls.get(call)
  if (counted) held.add(counted.who, -counted.size)
  calls.delete(call)
}

export function checkRoom(call: IncomingMessage) {
  const who = calls.get(call)?.who ?? ''
  if (held.of(who) <= Math.max(OWN, ROOM - held.inAll)) return
  const whose = typeof who === 'number' ? 'from your company ' : ''
  refuse(`Too much is coming ${whose}at once. Try again in a minute.`, 'wait')
}

export const isLarge = (call: IncomingMessage) => (calls.get(call)?.size ?? 0) > LEAST + LARGE
