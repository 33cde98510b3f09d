/*
 * Places calls through Vapi and reads their ends from the end-of-call report or by asking for the
 * call. The report and the fetched call keep the reason, times, summary and messages at the same
 * paths, so endOf takes either; only the id lies elsewhere, under 'call' in the report. The hook
 * address of an order isn't used.
 */
import { listAt, part, textAt } from '../../../kernel/outside/loose'
import { type CallEnd, hmac, isRecent, isSame, type VoiceAgent } from './voice-agent'

export const vapi: VoiceAgent = {
  ...{ id: 'vapi', label: 'Vapi', site: 'https://vapi.ai', lists: true, keyLabel: 'Private key' },
  setup:
    'Make an assistant and import a phone number in Vapi, then paste your private key here. The assistant’s instructions can use {{first_name}}, {{company}}, {{about}} and {{purpose}}.',
  fields: [
    { key: 'assistantId', label: 'Assistant', hint: 'Who makes the calls.', list: 'agents' },
    {
      key: 'phoneNumberId',
      label: 'Phone number',
      hint: 'Free Vapi numbers can’t call abroad.',
      list: 'numbers',
    },
    {
      ...{ key: 'hookSecret', label: 'Server secret', optional: true, secret: true },
      hint: 'The secret of the assistant’s server URL. It proves that results come from Vapi; without it, each is checked there first.',
    },
  ],
  address: 'https://api.vapi.ai',
  headers: key => ({ authorization: `Bearer ${key}` }),
  // The message can be a text or a list of texts; a list is joined with commas.
  faultIn: answer =>
    textAt(answer, 'message') || listAt(answer, 'message').map(String).join(', ') || textAt(answer, 'error'),

  async options(ask) {
    const [agents, numbers] = await Promise.all([ask('/assistant?limit=200'), ask('/phone-number?limit=200')])
    return {
      agents: listAt(agents).map(one => ({ id: textAt(one, 'id'), label: textAt(one, 'name') })),
      numbers: listAt(numbers).map(one => ({
        ...{ id: textAt(one, 'id'), label: textAt(one, 'name') || textAt(one, 'number') },
      })),
    }
  },

  async place(ask, { config, to, variables }) {
    const { assistantId, phoneNumberId } = config
    const call = await ask('/call', {
      ...{ assistantId, phoneNumberId, customer: { number: to } },
      assistantOverrides: { variableValues: variables },
    })
    return textAt(call, 'id')
  },

  async find(ask, ref) {
    const call = await ask(`/call/${encodeURIComponent(ref)}`)
    // Any other status means that the call isn't over yet.
    return textAt(call, 'status') === 'ended' ? endOf(call) : undefined
  },

  isFrom({ body, headers }, secret, now) {
    // The proof comes in one of three headers: a signature, the secret itself, or the secret as a
    // bearer token. If there is a signature, it alone decides and the other two aren't looked at.
    const { authorization = '', 'x-vapi-secret': word = '', 'x-signature': proof = '' } = headers
    // The hash needs the time as it was written; only isRecent gets it converted. Ten digits are
    // seconds and are multiplied by 1000, thirteen are taken as they are. A missing time counts as
    // 1970 and fails.
    const time = headers['x-timestamp'] ?? ''
    if (proof)
      return isRecent(millisecondsOf(time), now, 10) && isSame(proof, hmac(secret, `${time}.${body}`))
    return isSame(word || authorization.replace(/^Bearer /, ''), secret)
  },

  told(body) {
    const message = part(body, 'message')
    // Messages about a call still under way are passed over.
    if (textAt(message, 'type') !== 'end-of-call-report') return undefined
    return { ref: textAt(message, 'call.id'), end: endOf(message) }
  },
}

/** Given in seconds or thousandths of them. */
const millisecondsOf = (time: string) => Number(time) * (time.length > 11 ? 1 : 1000)

const NOT_REACHED: Record<string, CallEnd['status']> = {
  ...{ 'customer-did-not-answer': 'no_answer', 'customer-busy': 'busy', voicemail: 'voicemail' },
  ...{ 'manually-canceled': 'no_answer', 'twilio-reported-customer-misdialed': 'failed' },
}

function endOf(call: unknown): CallEnd {
  // NOT_REACHED goes before the search for 'error' or 'failed' in the reason, and what neither
  // knows is completed.
  const outcome = textAt(call, 'endedReason')
  // If either time is missing or unreadable, the difference is NaN and the seconds become 0.
  const [start, end] = [Date.parse(textAt(call, 'startedAt')), Date.parse(textAt(call, 'endedAt'))]
  // This also fills the error, so a reason that only the table calls failed leaves the error
  // empty.
  const isFault = /error|failed/.test(outcome)
  return {
    ...{ status: NOT_REACHED[outcome] ?? (isFault ? 'failed' : 'completed'), outcome },
    ...{ seconds: Math.round((end - start) / 1000) || 0, error: isFault ? outcome : '' },
    summary: textAt(call, 'analysis.summary'),
    transcript: listAt(call, 'artifact.messages').map(line => ({
      role: textAt(line, 'role') === 'bot' ? 'agent' : textAt(line, 'role'),
      text: textAt(line, 'message'),
    })),
  }
}
