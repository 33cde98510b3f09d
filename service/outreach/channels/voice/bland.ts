/*
 * Places calls through Bland and turns what it says of them into a CallEnd. A result arrives in
 * one of two ways: told reads a webhook message, or find asks by the id that place returned. Both
 * go through endOf, so a call reads the same whichever way it came. The constants below the object
 * are read only when its methods run, so they may stand after it.
 */
import { listAt, numberAt, textAt } from '../../../kernel/outside/loose'
import { type CallEnd, hmac, isSame, type VoiceAgent } from './voice-agent'

export const bland: VoiceAgent = {
  ...{ id: 'bland', label: 'Bland', site: 'https://bland.ai', lists: true },
  setup:
    'Paste an API key of Bland here. Choose one of your pathways, or leave it out: then the agent follows what each step of a plan says.',
  fields: [
    { key: 'from', label: 'Phone number', hint: 'The number people see.', list: 'numbers', optional: true },
    { key: 'pathway_id', label: 'Pathway', hint: 'How the call goes.', list: 'agents', optional: true },
    {
      ...{ key: 'hookSecret', label: 'Webhook secret', optional: true, secret: true },
      hint: 'From Settings › Keys. It proves that results come from Bland; without it, each is checked there first.',
    },
  ],
  address: 'https://api.bland.ai',
  headers: key => ({ authorization: key }),
  // The list of errors comes first, then a status of 'error'. A call record with the status
  // 'failed' is no fault here, since find has to read it as a result.
  faultIn: answer =>
    textAt(listAt(answer, 'errors')[0], 'message') ||
    (textAt(answer, 'status') === 'error' ? textAt(answer, 'message') || 'it refused' : ''),

  async options(ask) {
    const [pathways, numbers] = await Promise.all([ask('/v1/pathway'), ask('/v1/outbound')])
    return {
      agents: listAt(pathways).map(one => ({ id: textAt(one, 'id'), label: textAt(one, 'name') })),
      numbers: listAt(numbers, 'outbound_numbers').map(one => ({
        ...{ id: textAt(one, 'phone_number'), label: textAt(one, 'phone_number') },
      })),
    }
  },

  async place(ask, { config, to, variables, hook }) {
    const { from, pathway_id } = config
    const call = await ask('/v1/calls', {
      ...{ phone_number: to, request_data: variables, webhook: hook, max_duration: LONGEST_MINUTES },
      ...(from && { from }),
      // exactly one of them leads the call
      ...(pathway_id ? { pathway_id } : { task: variables.purpose }),
    })
    return textAt(call, 'call_id')
  },

  async find(ask, ref) {
    const call = await ask(`/v1/calls/${encodeURIComponent(ref)}`)
    // Until the status is in OVER the call counts as going on, and the caller gets undefined.
    return OVER.includes(textAt(call, 'status')) ? endOf(call) : undefined
  },

  isFrom: ({ body, headers }, secret) => isSame(headers['x-webhook-signature'] ?? '', hmac(secret, body)),

  told(body) {
    const ref = textAt(body, 'call_id')
    // A message with a call id is taken as an end without comparing its status with OVER.
    return ref ? { ref, end: endOf(body) } : undefined
  },
}

const LONGEST_MINUTES = 15
const OVER = ['completed', 'failed', 'busy', 'no-answer', 'canceled']

const STATUS: Record<string, CallEnd['status']> = {
  ...{ busy: 'busy', 'no-answer': 'no_answer', canceled: 'no_answer', failed: 'failed' },
}

function endOf(call: unknown): CallEnd {
  const answered = textAt(call, 'answered_by')
  const outcome = textAt(call, 'status')
  // Who answered outweighs the status: 'completed' with answered_by 'voicemail' gives voicemail.
  // Otherwise STATUS decides, and what it lacks, such as 'completed', becomes completed.
  const status = answered === 'voicemail' ? 'voicemail' : answered === 'no-answer' ? 'no_answer' : undefined
  return {
    ...{ status: status ?? STATUS[outcome] ?? 'completed', outcome, error: textAt(call, 'error_message') },
    ...{ seconds: numberAt(call, 'corrected_duration'), summary: textAt(call, 'summary') },
    transcript: listAt(call, 'transcripts').map(line => ({
      ...{ role: textAt(line, 'user'), text: textAt(line, 'text') },
    })),
  }
}
