import { createHmac } from 'node:crypto'
import type { TargetKind } from '../../../model/connectors/targets'
import type { ReadCall } from '../../kernel/call'
import { connectionTo } from '../../kernel/connections'
import { postOut } from '../../kernel/outside/post-out'
import type { Delivery } from '../targets/target-records'

/** What came of one request. */
export interface Outcome {
  hasArrived: boolean
  code: number
  ms: number
  error: string
  /** nobody answers there, or wants less: milliseconds until the next try is worth it */
  rest: number
}

const MINUTE = 60_000
const LONGEST_REST = 60 * MINUTE

/** Sends what goes out in one request to where the target is now; nothing once it's gone. */
export async function postParcel(
  call: ReadCall,
  { id, kind }: { id: string; kind: TargetKind },
  bodies: Delivery['body'][],
): Promise<Outcome | undefined> {
  const connection = connectionTo(call, `target:${id}`)
  if (!connection) return undefined
  const { token, secrets = {} } = connection
  const body = kind === 'webhook' ? (bodies[0] ?? '') : chatMessage(kind, bodies)
  const secret = secrets.signing && call.unseal(secrets.signing)
  const began = performance.now()
  const took = () => Math.round(performance.now() - began)
  try {
    const { status, headers } = await postOut(call.unseal(token), {
      body,
      headers: {
        'content-type': 'application/json; charset=utf-8',
        'user-agent': 'VexoKX',
        ...(secret && { 'x-vexokx-signature': signature(secret, body, call.now) }),
      },
    })
    const hasArrived = status >= 200 && status < 300
    const wait = status === 429 ? Number(headers['retry-after']) * 1000 || MINUTE : 0
    return {
      ...{ hasArrived, code: status, ms: took(), rest: Math.min(wait, LONGEST_REST) },
      error: hasArrived ? '' : refusalOf(kind, status),
    }
  } catch (error) {
    return { hasArrived: false, code: 0, ms: took(), error: (error as Error).message, rest: MINUTE }
  }
}

/** Whoever knows the secret can tell that it's ours, and when it left. */
function signature(secret: string, body: string, now: Date) {
  const t = Math.floor(now.getTime() / 1000)
  return `t=${t},v1=${createHmac('sha256', secret).update(`${t}.${body}`).digest('hex')}`
}

/** Both chats write links the same way; in one, a text could call everybody, or lead elsewhere. */
function chatMessage(kind: TargetKind, bodies: Delivery['body'][]) {
  const lines = bodies.map(body => {
    const { text, url } = JSON.parse(body)
    return `${text.replaceAll('<', '‹').replaceAll('>', '›')}${url ? ` <${url}|Open>` : ''}`
  })
  const text = lines.join('\n')
  return JSON.stringify({ text: kind === 'slack' ? text.replaceAll('&', '&amp;') : text })
}

const GONE = [401, 403, 404, 410]

const refusalOf = (kind: TargetKind, status: number) =>
  kind !== 'webhook' && GONE.includes(status)
    ? 'The channel no longer takes messages at this address. Make a new webhook there and paste its address.'
    : `It answered ${status}.`
