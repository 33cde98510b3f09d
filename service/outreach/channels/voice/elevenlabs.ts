/*
 * Places calls through ElevenLabs and reads how they ended. Conversations that took place go
 * through endOf, whether find fetched them or a webhook message brought them under 'data'. A call
 * that never began comes as a message of another type, for which told builds the end itself. Both
 * paths use notReached to sort the reasons of failure.
 */
import { listAt, numberAt, part, textAt } from '../../../kernel/outside/loose'
import { type CallEnd, hmac, isRecent, isSame, type VoiceAgent } from './voice-agent'

/**
 * Only this first page is asked for, so an account with more agents than that shows just the first
 * 100.
 */
const AGENTS = '/v1/convai/agents?page_size=100'
const NUMBERS = '/v1/convai/phone-numbers'

export const elevenLabs: VoiceAgent = {
  ...{ id: 'elevenlabs', label: 'ElevenLabs', site: 'https://elevenlabs.io', lists: true },
  setup:
    'Make an agent and import a phone number in ElevenLabs, then paste an API key here. The agent’s instructions can use {{first_name}}, {{company}}, {{about}} and {{purpose}}.',
  fields: [
    { key: 'agent_id', label: 'Agent', hint: 'Who makes the calls.', list: 'agents' },
    { key: 'phone_number_id', label: 'Phone number', hint: 'The number people see.', list: 'numbers' },
    {
      ...{ key: 'route', label: 'Calls go through', hint: 'Where the number was bought.' },
      choices: [
        { id: 'twilio', label: 'Twilio' },
        { id: 'sip-trunk', label: 'A SIP trunk' },
      ],
    },
    {
      ...{ key: 'hookSecret', label: 'Webhook secret', optional: true, secret: true },
      hint: 'Shown once when the post-call webhook is made. It proves that results come from ElevenLabs; without it, each is checked there first.',
    },
  ],
  address: 'https://api.elevenlabs.io',
  headers: key => ({ 'xi-api-key': key }),
  // The fault may be a text within 'detail', 'detail' itself or a list of them. A list with the
  // messages 'a' and 'b' gives 'a, b', and an empty one gives '', which means no fault.
  faultIn: answer =>
    textAt(answer, 'detail.message') ||
    textAt(answer, 'detail') ||
    listAt(answer, 'detail')
      .map(one => textAt(one, 'msg'))
      .join(', '),

  async options(ask) {
    const [agents, numbers] = await Promise.all([ask(AGENTS), ask(NUMBERS)])
    return {
      agents: listAt(agents, 'agents').map(one => ({
        id: textAt(one, 'agent_id'),
        label: textAt(one, 'name'),
      })),
      numbers: listAt(numbers).map(one => ({
        id: textAt(one, 'phone_number_id'),
        label: [textAt(one, 'phone_number'), textAt(one, 'label')].filter(Boolean).join(' · '),
      })),
    }
  },

  async place(ask, { config, to, variables }) {
    // The route becomes part of the path, as in /v1/convai/sip-trunk/outbound-call. Its default
    // fills in only for a missing value, not for an empty one.
    const { agent_id, phone_number_id: agent_phone_number_id, route = 'twilio' } = config
    const answer = await ask(`/v1/convai/${route}/outbound-call`, {
      ...{ agent_id, agent_phone_number_id, to_number: to },
      conversation_initiation_client_data: { dynamic_variables: variables },
    })
    return textAt(answer, 'conversation_id')
  },

  async find(ask, ref) {
    const call = await ask(`/v1/convai/conversations/${encodeURIComponent(ref)}`)
    return ['done', 'failed'].includes(textAt(call, 'status')) ? endOf(call) : undefined
  },

  isFrom({ body, headers }, secret, now) {
    // A header of another form leaves time and proof empty. Number('') is 0, a moment in 1970, so
    // isRecent turns the message down.
    const [, time = '', proof = ''] = /^t=(\d+),v0=(\w+)$/.exec(headers['elevenlabs-signature'] ?? '') ?? []
    // The time is in seconds, hence the 1000. It is hashed as written, followed by a dot and the
    // unparsed body; a body parsed and written out again could differ and fail.
    return isRecent(Number(time) * 1000, now, 30) && isSame(proof, hmac(secret, `${time}.${body}`))
  },

  told(body) {
    const ref = textAt(body, 'data.conversation_id')
    if (textAt(body, 'type') === 'post_call_transcription') return { ref, end: endOf(part(body, 'data')) }
    if (textAt(body, 'type') !== 'call_initiation_failure') return undefined
    // There is no conversation to read here, so all but the status and the reason stay empty.
    const outcome = textAt(body, 'data.failure_reason')
    return {
      ref,
      end: { status: notReached(outcome), outcome, seconds: 0, summary: '', transcript: [], error: '' },
    }
  },
}

/**
 * Busy is tried first; 'no-answer', 'No Answer' and 'noanswer' all match the second pattern, and
 * whatever is left is failed.
 */
const notReached = (why: string) =>
  /busy/i.test(why) ? 'busy' : /no.?answer/i.test(why) ? 'no_answer' : 'failed'

function endOf(call: unknown): CallEnd {
  const outcome = textAt(call, 'metadata.termination_reason')
  // The reason decides the status only for a failed conversation; one that is done is completed,
  // whatever ended it.
  return {
    ...{ status: textAt(call, 'status') === 'failed' ? notReached(outcome) : 'completed', outcome },
    seconds: numberAt(call, 'metadata.call_duration_secs'),
    error: textAt(call, 'metadata.error.reason'),
    summary: textAt(call, 'analysis.transcript_summary'),
    transcript: listAt(call, 'transcript').map(line => ({
      ...{ role: textAt(line, 'role'), text: textAt(line, 'message') },
    })),
  }
}
