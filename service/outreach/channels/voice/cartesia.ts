/*
 * Places calls through Cartesia and reads their ends, either from a webhook message or by asking
 * for the call. Both ways hand a call object of the same form to endOf; in a message it lies under
 * 'call'. The hook address of an order isn't used, so the webhook has to be set up at Cartesia
 * itself.
 */
import { listAt, part, textAt } from '../../../kernel/outside/loose'
import { type CallEnd, isSame, type VoiceAgent } from './voice-agent'

export const cartesia: VoiceAgent = {
  ...{ id: 'cartesia', label: 'Cartesia', site: 'https://cartesia.ai', lists: true },
  setup:
    'Make an agent in Cartesia and import a number that may call Bangladesh, then paste an API key here. The agent’s instructions can use {{first_name}}, {{company}}, {{about}} and {{purpose}}.',
  fields: [
    { key: 'agent_id', label: 'Agent', hint: 'Who makes the calls.', list: 'agents' },
    {
      ...{ key: 'from_number_id', label: 'Phone number', list: 'numbers' },
      hint: 'Numbers that Cartesia sells only call the US: import one of yours.',
    },
    {
      ...{ key: 'hookSecret', label: 'Webhook secret', optional: true, secret: true },
      hint: 'The word you gave the webhook. It proves that results come from Cartesia; without it, each is checked there first.',
    },
  ],
  address: 'https://api.cartesia.ai',
  headers: key => ({ authorization: `Bearer ${key}`, 'cartesia-version': '2026-03-01' }),
  faultIn: answer => textAt(answer, 'message') || textAt(answer, 'title'),

  async options(ask) {
    const [agents, numbers] = await Promise.all([ask('/agents'), ask('/agents/phone-numbers')])
    // The numbers are read from the answer itself if it is a list with entries, else from its
    // 'data'.
    const items = listAt(numbers)
    return {
      agents: listAt(agents, 'summaries').map(one => ({ id: textAt(one, 'id'), label: textAt(one, 'name') })),
      numbers: (items.length ? items : listAt(numbers, 'data')).map(one => ({
        ...{ id: textAt(one, 'id'), label: textAt(one, 'label') || textAt(one, 'number') },
      })),
    }
  },

  async place(ask, { config, to, variables }) {
    const { agent_id, from_number_id } = config
    // One call is ordered at a time, so the first entry of 'calls' in the answer is the one whose
    // id is kept.
    const answer = await ask('/agents/calls', {
      ...{ agent_id, from_number_id },
      outbound_calls: [{ to_number: to, dynamic_variables: variables, metadata: variables }],
    })
    return textAt(listAt(answer, 'calls')[0], 'agent_call_id')
  },

  async find(ask, ref) {
    const call = await ask(`/agents/calls/${encodeURIComponent(ref)}`)
    return ['completed', 'failed', 'cancelled'].includes(textAt(call, 'status')) ? endOf(call) : undefined
  },

  // The header holds the secret itself, not a hash, so the body plays no part in the comparison.
  isFrom: ({ headers }, secret) => isSame(headers['x-webhook-secret'] ?? '', secret),

  told(body) {
    // One call can be told of under more than one of these types, so the same ref may come again.
    const isEnd = ['call_completed', 'call_failed', 'post_call_analysis'].includes(textAt(body, 'type'))
    const call = part(body, 'call')
    return isEnd && call ? { ref: textAt(call, 'id'), end: endOf(call) } : undefined
  },
}

function endOf(call: unknown): CallEnd {
  // A time that can't be parsed becomes NaN, and the '|| 0' below turns that into 0 seconds. From
  // 10:00:00 to 10:01:30.4 is 90.4, which rounds to 90.
  const [start, end] = [Date.parse(textAt(call, 'start_time')), Date.parse(textAt(call, 'end_time'))]
  // Both 'failed' and 'cancelled' end as no_answer; the service's own reason stays in outcome.
  const failed = textAt(call, 'status') !== 'completed'
  return {
    ...{ status: failed ? 'no_answer' : 'completed', outcome: textAt(call, 'end_reason') },
    ...{ seconds: Math.round((end - start) / 1000) || 0, summary: textAt(call, 'summary') },
    error: textAt(call, 'error_message'),
    transcript: listAt(call, 'transcript').map(line => ({
      ...{ role: textAt(line, 'role'), text: textAt(line, 'text') },
    })),
  }
}
