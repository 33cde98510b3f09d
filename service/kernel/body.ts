import type { IncomingMessage } from 'node:http'
import type { RpcEnvelope } from '../../model/rpc'
import { refuse } from './refusal'

const MOST = 32 * 1024 * 1024
const UNCHECKED = 1024 * 1024
/** Whoever checks in waits for nobody else's files. */
const SMALL = 64 * 1024
/** From one address, behind which a whole office may sit. */
const MOST_AT_ONCE = 256 * 1024 * 1024

/** How a call begins: whose it is, what it asks for, and the key of a private link where that is the first argument. */
export interface CallStart {
  t: string
  fn: string
  key: string
}

/**
 * Reads a body of JSON. More than 1 MB is taken in only after `admit` knew who sends it from how it begins, and only
 * so much at once from one address, so that nobody can fill the memory.
 */
export async function readJson(
  request: IncomingMessage,
  ip: string,
  admit: (start: CallStart) => Promise<unknown> = () => refuse('This is too large to send.'),
): Promise<Record<string, unknown>> {
  const pieces: Buffer[] = []
  let size = 0
  let admitted = false
  try {
    for await (const piece of request as AsyncIterable<Buffer>) {
      pieces.push(piece)
      size += piece.length
      const fromThere = nowComing(ip, piece.length)
      if (size > MOST) refuse('This is too large to send. Send it in smaller pieces.')
      if (fromThere > MOST_AT_ONCE && size > SMALL)
        refuse('Too much is coming from your network at once. Try again in a minute.', 'wait')
      if (size > UNCHECKED && !admitted) {
        await admit(startOf(Buffer.concat(pieces).subarray(0, 1000).toString('utf8')))
        admitted = true
      }
    }
  } finally {
    nowComing(ip, -size)
  }
  return parsed(Buffer.concat(pieces).toString('utf8')) ?? refuse("This call can't be read.")
}

/** How much of calls that aren't here as a whole yet has come from each address. */
const coming = new Map<string, number>()

function nowComing(ip: string, more: number) {
  const size = (coming.get(ip) ?? 0) + more
  if (size) coming.set(ip, size)
  else coming.delete(ip)
  return size
}

function startOf(text: string): CallStart {
  const [, t, fn, key = ''] =
    /^\s*\{\s*"t"\s*:\s*"([^"\\]*)"\s*,\s*"fn"\s*:\s*"([^"\\]*)"(?:\s*,\s*"args"\s*:\s*\[\s*"([^"\\]*)")?/.exec(
      text,
    ) ?? []
  return t !== undefined && fn !== undefined ? { t, fn, key } : refuse('This is too large to send.')
}

export function envelopeOf({ t = '', fn, args = [], as, idem }: Record<string, unknown>): RpcEnvelope {
  if (!isText(t) || !isText(fn) || !Array.isArray(args) || !isText(as ?? '') || !isText(idem ?? ''))
    return refuse("This call can't be read.")
  return { t, fn, args, as: as as string | undefined, idem: idem as string | undefined }
}

/** The older functions travel inside one method, each with rights of its own. */
export function unwrapped({ fn, args }: Pick<RpcEnvelope, 'fn' | 'args'>) {
  return fn === 'legacy' ? { fn: `legacy:${keyIn(args)}`, args: args.slice(1) } : { fn, args }
}

/** The key of a private link, for methods that open by one. */
export const keyIn = ([key]: unknown[]) => (typeof key === 'string' ? key : '')

const isText = (value: unknown): value is string => typeof value === 'string' && value.length <= 200

function parsed(text: string): Record<string, unknown> | undefined {
  try {
    const value = JSON.parse(text)
    return value && typeof value === 'object' && !Array.isArray(value) && !isDeep(value) ? value : undefined
  } catch {
    return undefined
  }
}

/** What is nested without end can't be handed to another process. */
const isDeep = (value: unknown, level = 0): boolean =>
  level > 100 ||
  (value !== null &&
    typeof value === 'object' &&
    Object.values(value).some(inner => typeof inner === 'object' && isDeep(inner, level + 1)))
