import { once } from 'node:events'
import type { Readable } from 'node:stream'
import type { SentCall } from './body'
import { oneByOne } from './one-by-one'

/** The line on which it comes, after those that every process has. */
export const BESIDE = 4

/**
 * What was sent in a large call goes to the crew beside the order, in the pieces in which it came: to put it into one message
 * would keep the main process from everybody.
 */
export function takeOut(data: unknown): { data: unknown; pieces: Uint8Array[] } {
  const { envelope } = data as { envelope?: SentCall }
  if (!envelope?.unread) return { data, pieces: [] }
  const { unread, ...start } = envelope
  return { data: { ...(data as object), envelope: start }, pieces: unread }
}

/** Puts them back into each order that says how many bytes belong to it. */
export function besideOrders(line: Readable) {
  const inTurn = oneByOne()
  return async (data: unknown, size: number) => {
    const body = await inTurn(() => read(line, size))
    const { envelope } = data as { envelope: SentCall }
    return { ...(data as object), envelope: { ...envelope, unread: [body] } }
  }
}

async function read(line: Readable, size: number): Promise<Buffer> {
  for (;;) {
    const body = line.read(size)
    if (body) return body
    await once(line, 'readable')
  }
}
