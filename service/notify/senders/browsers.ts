import { createHash } from 'node:crypto'
import { generateRequestDetails, type RequestDetails } from 'web-push'
import type { PushPayload } from '../../../model/push'
import type { ReadCall } from '../../kernel/call'
import { OutsideFault } from '../../kernel/outside/ask-service'
import { addressFault, postOut } from '../../kernel/outside/post-out'
import type { PushResult, PushSenders } from '../../kernel/push-sender'
import { pushKeys } from './push-keys'

/** Bytes that every push service takes. */
const MOST_BYTES = 3_900
/** Seconds: what didn't arrive within a day is no news any more. */
const KEPT_FOR = 86_400

/**
 * Web Push: browsers hand their own service an address, at which we leave what only they can open. It may be any public one:
 * each browser chooses its service, and a list of ours would silence whoever uses a new one. Whoever names another address
 * gets there what they would read anyway, on ten devices at most.
 */
export const browserSender = (call: ReadCall): NonNullable<PushSenders['browsers']> => {
  const keys = pushKeys(call.office)
  const { origin, mailFrom } = call.office.settings
  // push services want to know whom to turn to, and refuse a machine's own name
  const subject = origin.startsWith('https:') ? origin : `mailto:${/[^<\s]+@[^>\s]+/.exec(mailFrom)?.[0]}`
  return {
    key: keys.publicKey,
    async send(device, { channel, ...message }) {
      if (device.platform !== 'web' || addressFault(device.endpoint)) return NO_BROWSER
      const options = {
        vapidDetails: { subject, ...keys },
        TTL: KEPT_FOR,
        urgency: URGENCY[channel],
        ...(message.tag && {
          topic: createHash('sha256').update(message.tag).digest('base64url').slice(0, 32),
        }),
      } as const
      let request: RequestDetails
      try {
        request = generateRequestDetails(device, shortened(message), options)
      } catch {
        return NO_BROWSER
      }
      const headers = Object.fromEntries(
        Object.entries(request.headers).map(([name, value]) => [name, `${value}`]),
      )
      const { status } = await postOut(device.endpoint, { headers, body: request.body ?? '' }).catch(
        ({ message }: Error) => {
          throw new OutsideFault(`${new URL(device.endpoint).host}: ${message}`)
        },
      )
      return resultOf(status)
    },
  }
}

const URGENCY = { messages: 'high', approvals: 'high', work: 'normal', updates: 'low' } as const

/** The words are what can be long. */
function shortened(message: PushPayload) {
  const text = JSON.stringify(message)
  const over = Buffer.byteLength(text) - MOST_BYTES
  if (over <= 0) return text
  const body = Buffer.from(message.body)
    .subarray(0, -over - 10)
    .toString('utf8')
    .replace(/\uFFFD$/, '')
  return JSON.stringify({ ...message, body: `${body}…` })
}

function resultOf(status: number): PushResult {
  if (status >= 200 && status < 300) return { ok: true }
  if (status === 404 || status === 410) return NO_BROWSER
  if (status === 429 || status >= 500) throw new OutsideFault(`A browser’s push service answered ${status}`)
  return {
    ok: false,
    code: `web-${status}`,
    why: `The browser’s push service refused the message (${status}).`,
    fix: 'Turn notifications off and on again in this browser.',
  }
}

const NO_BROWSER: PushResult = {
  ok: false,
  code: 'gone',
  why: 'This browser takes no messages any more.',
  fix: 'Turn notifications on again in it.',
  gone: true,
}
