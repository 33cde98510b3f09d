/*
 * Tries out a connection on a phone that the caller names. The request only checks and queues an
 * attempt marked as a test; a job then asks the service and notes the outcome, and the screen asks
 * `tested` until it is known.
 */
import type { ChannelTested } from '../../../model/outreach/methods'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { onceOnly } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import { isOptedOut } from '../do-not-contact'
import { Attempts } from '../runs/runs'
import { newAttempt, noteSent } from '../runs/send'
import type { Outcome } from '../runs/settle'
import { abroad } from './abroad'
import { askToSend } from './ask-to-send'
import { Channels } from './channel-records'
import { missingIn } from './channels'

/** Calls or writes to a phone of the caller's own, once however often it is asked for. Answers the attempt. */
export function testChannel(call: ChangeCall, id: string, phone: string) {
  const channel = call.records(Channels).need(id)
  const [missing] = missingIn(call, channel)
  if (missing) refuse(`Fill in “${missing}” and save it first.`)
  // Only checked here: the attempt keeps the number as typed, and `askToSend` converts it again,
  // 01712-345678 to +8801712345678.
  if (!abroad(phone)) refuse('Write the whole phone number, like 01712-345678 or +880 1712 345678.')
  if (isOptedOut(call, [phone])) refuse('This number is on the do-not-contact list.')
  const way = channel.kind === 'voice' ? 'call' : 'whatsapp'
  const { id: attempt } = newAttempt(call, { channel: way, through: id, to: phone, test: true })
  // With the attempt as its key, the job belongs to this one test.
  call.later(sendTest, { attempt, name: call.me.name }, { key: attempt })
  return attempt
}

/**
 * `{first}` is filled in from the name of whoever asked for the test.
 */
const STEP = {
  purpose: 'This is a test call. Say hello to {first}, say that the connection works, and end the call.',
  params: ['{first}'],
}

export const sendTest = onceOnly<{ attempt: string; name: string }, Outcome>('outreach.test', {
  async prepare(call, { attempt, name }) {
    const came = await askToSend(call, call.records(Attempts).need(attempt), STEP, { name, about: '' })
    // A real attempt would wait and be tried again, but whoever tests wants to hear now what is
    // wrong, so being stuck counts as failed.
    return 'stuck' in came ? { status: 'failed', error: came.stuck } : came
  },
  run: (call, { attempt }) => void noteSent(call, attempt, call.prepared),
})

/** Whether the service took it, which takes a moment. */
export function tested(call: ReadCall, id: string): ChannelTested {
  const { test, status, ref, error } = call.records(Attempts).need(id)
  if (!test) refuse('This was no test.', 'notfound')
  const isFault = status === 'failed' || status === 'unknown'
  // A call that the service took stays queued but has a reference, so either sign will do.
  return { isAsked: status !== 'queued' || ref !== '', error: isFault ? error || 'It didn’t go out.' : '' }
}
