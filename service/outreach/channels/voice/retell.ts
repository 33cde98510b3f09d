/*
 * Places calls through Retell and reads their ends from webhook messages or by asking for the
 * call. Both ways give endOf the same call object, whose disconnection reason alone decides the
 * status. The hook address of an order isn't used, so the webhook has to be set up at Retell
 * itself.
 */
import { listAt, numberAt, part, textAt } from '../../../kernel/outside/loose'
import { type CallEnd, hmac, isRecent, isSame, type VoiceAgent } from './voice-agent'

export const retell: VoiceAgent = {
  ...{ id: 'retell', label: 'Retell', site: 'https://retellai.com', lists: true },
  setup:
    'Make an agent and import a phone number in Retell, then paste an API key here. The agent’s prompt can use {{first_name}}, {{company}}, {{about}} and {{purpose}}.',
  fields: [
    {
      ...{ key: 'agent_id', label: 'Agent', list: 'agents', optional: true },
      hint: 'Who makes the calls. Without one, it’s the agent that the number has at Retell.',
    },
    {
      key: 'from_number',
      label: 'Phone number',
      hint: 'Numbers bought at Retell only reach the US.',
      list: 'numbers',
    },
    {
      ...{ key: 'hookSecret', label: 'Webhook key', optional: true, secret: true },
      hint: 'The API key marked “webhook” in Retell. It proves that results come from Retell; without it, each is checked there first.',
    },
  ],
  address: 'https://api.retellai.com',
  headers: key => ({ authorization: `Bearer ${key}` }),
  // Only a status of 'error' is a fault. A call record keeps its state in call_status, so a call
  // that ended in an error still reaches find as a result.
  faultIn: answer => (textAt(answer, 'status') === 'error' ? textAt(answer, 'message') || 'it refused' : ''),

  async options(ask) {
    // The agents are asked for with an empty object where place passes its order, the numbers
    // without one. Of each, no page after the first is read.
    const [agents, numbers] = await Promise.all([
      ask('/v2/list-agents?limit=200', {}),
      ask('/v2/list-phone-numbers?limit=200'),
    ])
    return {
      agents: listAt(agents, 'items').map(one => ({
        ...{ id: textAt(one, 'agent_id'), label: textAt(one, 'agent_name') },
      })),
      numbers: listAt(numbers, 'items').map(one => ({
        id: textAt(one, 'phone_number'),
        label: textAt(one, 'nickname') || textAt(one, 'phone_number_pretty') || textAt(one, 'phone_number'),
      })),
    }
  },

  async place(ask, { config, to, variables }) {
    const { agent_id, from_number } = config
    // Without an agent_id the spread adds nothing, so no override is sent, not even an empty one.
    const call = await ask('/v2/create-phone-call', {
      ...{ from_number, to_number: to, retell_llm_dynamic_variables: variables },
      ...(agent_id && { override_agent_id: agent_id }),
    })
    return textAt(call, 'call_id')
  },

  async find(ask, ref) {
    const call = await ask(`/v2/get-call/${encodeURIComponent(ref)}`)
    return ['ended', 'not_connected', 'error'].includes(textAt(call, 'call_status')) ? endOf(call) : undefined
  },

  isFrom({ body, headers }, secret, now) {
    // A header that doesn't match leaves time empty, which counts as 1970 and fails isRecent.
    const [, time = '', proof = ''] = /^v=(\d+),d=(\w+)$/.exec(headers['x-retell-signature'] ?? '') ?? []
    // The time is already in milliseconds, and it is hashed right after the body with nothing
    // between them. It may lie at most 5 minutes before or after now.
    return isRecent(Number(time), now, 5) && isSame(proof, hmac(secret, body + time))
  },

  told(body) {
    const call = part(body, 'call')
    // Both events can come for one call, the first perhaps without a summary, so the same ref may
    // be told twice.
    const isEnd = ['call_ended', 'call_analyzed'].includes(textAt(body, 'event'))
    return isEnd && call ? { ref: textAt(call, 'call_id'), end: endOf(call) } : undefined
  },
}

const NOT_REACHED: Record<string, CallEnd['status']> = {
  ...{ dial_busy: 'busy', dial_no_answer: 'no_answer', user_declined: 'no_answer', ivr_reached: 'no_answer' },
  ...{ voicemail_reached: 'voicemail', dial_failed: 'failed', invalid_destination: 'failed' },
  ...{ marked_as_spam: 'failed', concurrency_limit_reached: 'failed', no_valid_payment: 'failed' },
  telephony_provider_permission_denied: 'failed',
}

function endOf(call: unknown): CallEnd {
  const outcome = textAt(call, 'disconnection_reason')
  // A reason not in NOT_REACHED is completed, unless it starts with 'error'. So 'dial_busy' gives
  // busy, 'user_hangup' completed and 'error_unknown' failed. A new reason for not getting through
  // has to be added to the table, or it counts as a completed call.
  const status = NOT_REACHED[outcome] ?? (outcome.startsWith('error') ? 'failed' : 'completed')
  // The reason is repeated as the error only for failed, so busy or no_answer carries none.
  return {
    ...{ status, outcome, error: status === 'failed' ? outcome : '' },
    seconds: Math.round(numberAt(call, 'duration_ms') / 1000),
    summary: textAt(call, 'call_analysis.call_summary'),
    transcript: listAt(call, 'transcript_object').map(line => ({
      ...{ role: textAt(line, 'role'), text: textAt(line, 'content') },
    })),
  }
}
