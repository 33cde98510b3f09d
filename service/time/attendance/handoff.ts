/*
 * Moves a punch from a computer to a phone by means of a one-time code. startHandoff stores who is
 * punching and in which direction, and returns the code within a page address; handoffOf finds the
 * record again from the code, and finishHandoff uses it up and punches with the phone's location.
 */
import type { PunchDirection } from '../../../model/time/punch'
import type { LocationFix } from '../../../model/time/where'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { hashOf, randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { kind } from '../../kernel/store/kind'
import { pageAddress } from '../../notify'
import { punchFrom } from './punch-from'

/** A punch begun on a computer and finished on the phone; its id is the hash of the code that was scanned. */
export const Handoffs = kind<{
  personId: string
  direction: PunchDirection
  until: string
  done: boolean
}>('punch_handoff', {
  area: null,
  download: false,
  columns: ['personId', 'until'],
  indexes: [['personId'], ['until']],
  about: 'personId',
})

const LASTS = 5 * 60_000
const KEPT = 24 * 3_600_000

export function startHandoff(call: ChangeCall, direction: PunchDirection) {
  const after = (time: number) => new Date(call.now.getTime() + time).toISOString()
  // Clears out old records whenever somebody starts. One begun at 10:00 expires at 10:05 and is
  // kept at least until 10:05 the next day, so a late scan can still be told why it fails.
  for (const { id } of call.records(Handoffs).find({ until: { to: after(-KEPT) } }))
    call.records(Handoffs).remove(id)
  // Just the hash is stored, so the code can't be read back from the records.
  const token = randomText(32)
  call
    .records(Handoffs)
    .add({ id: hashOf(token), personId: call.me.id, direction, until: after(LASTS), done: false })
  return { token, url: pageAddress(call, `time.phone?t=${token}`) }
}

export function handoffOf(call: ReadCall, token: string) {
  const found = call.records(Handoffs).get(hashOf(token))
  if (!found) return refuse('Start again from your computer for a new one.', 'notfound')
  // or a colleague could check in for somebody who isn't there
  if (found.personId !== call.me.id)
    refuse('Sign in on this phone as the person who started on the computer.', 'forbidden')
  const { id, direction, done, until } = found
  // A used code counts as done, not expired, however old it is.
  return { id, dir: direction, done, expired: !done && until <= call.now.toISOString() }
}

export function finishHandoff(call: ChangeCall, token: string, fix: LocationFix) {
  const { id, dir, done, expired } = handoffOf(call, token)
  if (done) refuse('This code has been used already.')
  if (expired) refuse('This code has expired. Start again from your computer for a new one.')
  call.records(Handoffs).change(id, { done: true })
  return punchFrom(call, dir, fix, { via: true })
}
