import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { Channels } from '../channels/channel-records'
import { connected } from '../channels/channels'
import { voiceAgent } from '../channels/voice/voice-agents'
import { Attempts } from './runs'
import { type Outcome, settle, UNCLEAR } from './settle'

const FIRST_LOOK = 60_000
/** One of which nothing is known by then was never answered. */
const LONGEST_CALL = 30 * 60_000
/** After that, whoever was called no longer waits for a service that doesn't answer. */
const ASKED_FOR = 86_400_000

/**
 * Asks the service how a call went, at growing pauses: nobody may have told it where results go, and those that it sends
 * aren't sent again. `isTold` asks also for what is known already, as there is news of it.
 */
export const lookUpCall = job<{ attempt: string; isTold?: true }, Outcome | undefined>('outreach.lookUp', {
  async prepare(call, { attempt: id, isTold }) {
    const { through, ref, status, at } = call.records(Attempts).need(id)
    const channel = call.records(Channels).get(through)
    if (!channel || (status !== 'queued' && !isTold)) return undefined
    try {
      return await voiceAgent(channel.provider)?.find(connected(call, channel).ask, ref)
    } catch (error) {
      if (call.now.getTime() < Date.parse(at) + ASKED_FOR) throw error
      return status === 'queued' ? UNCLEAR : undefined
    }
  },
  run(call, { attempt: id }) {
    const attempt = call.records(Attempts).need(id)
    const end = call.prepared
    if (end) return settle(call, attempt, end)
    if (attempt.status !== 'queued') return
    const [now, began] = [call.now.getTime(), Date.parse(attempt.at)]
    if (now >= began + LONGEST_CALL) return settle(call, attempt, { status: 'no_answer' })
    const next = Math.min(now + Math.max(now - began, FIRST_LOOK), began + LONGEST_CALL)
    call.later(lookUpCall, { attempt: id }, { at: new Date(next), key: id })
  },
})

/** For a call that was placed just now. */
export function followCall(call: ChangeCall, id: string) {
  const { channel, status, ref } = call.records(Attempts).need(id)
  const at = new Date(call.now.getTime() + FIRST_LOOK)
  if (channel === 'call' && status === 'queued' && ref)
    call.later(lookUpCall, { attempt: id }, { at, key: id })
}
