import type { ServiceMessage } from '../../../model/kernel/service-message'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { Channels } from '../channels/channel-records'
import { connected } from '../channels/channels'
import { voiceAgent } from '../channels/voice/voice-agents'
import { lookUpCall } from './look-up-call'
import { Attempts } from './runs'
import { settle } from './settle'

/** What a voice service tells of a call: it comes twice, late or in pieces, and counts once. */
export function takeCallResult(call: ChangeCall, id: string, message: ServiceMessage) {
  const channel = call.records(Channels).need(id)
  const agent = voiceAgent(channel.provider) ?? refuse('This connection takes no results.', 'notfound')
  const { hookSecret } = connected(call, channel)
  if (hookSecret && !agent.isFrom(message, hookSecret, call.now))
    refuse('The signature doesn’t fit.', 'forbidden')
  const told = agent.told(readJson(message.body))
  const attempt = told?.ref ? call.records(Attempts).first({ ref: told.ref }) : undefined
  if (!told || attempt?.through !== id) return
  // without a secret anybody may have sent it who knows the address: the service itself is asked
  if (hookSecret) settle(call, attempt, told.end)
  else call.later(lookUpCall, { attempt: attempt.id, isTold: true }, { key: attempt.id })
}

function readJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return refuse('This isn’t JSON.', 'forbidden')
  }
}
