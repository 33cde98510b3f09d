import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { isOptedOut } from '../do-not-contact'
import { newAttempt, sendThrough } from '../runs/send'
import { type Outcome, settle } from '../runs/settle'
import { Channels } from './channel-records'

const PURPOSE = 'This is a test call. Say hello to {first}, say that the connection works, and end the call.'

/** Calls or writes to a phone of the caller's own, now. */
export async function tryChannel(call: ReadCall, id: string, phone: string): Promise<Outcome> {
  if (isOptedOut(call, [phone])) refuse('This number is on the do-not-contact list.')
  const channel = wayOf(call, id)
  const step = { purpose: PURPOSE, params: ['{first}'] }
  return sendThrough(call, { through: id, channel, to: phone }, step, { name: call.me.name, about: '' })
}

/** Stands in the activity either way. Answers what went wrong. */
export function noteTest(call: ChangeCall, id: string, phone: string, outcome: Outcome) {
  settle(call, newAttempt(call, { channel: wayOf(call, id), through: id, to: phone, test: true }), outcome)
  return outcome.status === 'failed' || outcome.status === 'unknown' ? (outcome.error ?? '') : ''
}

const wayOf = (call: ReadCall, id: string) =>
  call.records(Channels).need(id).kind === 'voice' ? 'call' : 'whatsapp'
