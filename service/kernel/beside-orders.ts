import type { Readable } from 'node:stream'
import type { SentCall } from './body'
import { oneByOne } from './one-by-one'
import type { Packed } from './packed'

/** The line on which it comes, after those that every process has. */
export const BESIDE = 4

/**
 * What was sent in a large call, and what one of the crew prepared for another, goes there beside the order, in the pieces in
 * which it came: to put it into one message would keep the main process from everybody.
 */
export function takeOut(data: unknown): { data: unknown; pieces: Uint8Array[] } {
  const { packed, ...from } = data as Partial<Packed>
  if (packed) return { data: from, pieces: [packed] }
  const { envelope } = data as { envelope?: SentCall }
  if (!envelope?.unread) return { data, pieces: [] }
  const { unread, ...start } = envelope
  return { data: { ...from, envelope: start }, pieces: unread }
}

/** Puts them back into each order that says how many bytes belong to it. */
export function besideOrders(line: Readable) {
  const inTurn = oneByOne()
  const pieces: AsyncIterator<Buffer> = line[Symbol.asyncIterator]()
  let piece: Buffer = Buffer.alloc(0)
  return async (data: unknown, size: number) => {
    const body = await inTurn(() => read(size))
    const { envelope } = data as { envelope?: SentCall }
    const whole = envelope ? { envelope: { ...envelope, unread: [body] } } : { packed: body }
    return { ...(data as object), ...whole }
  }

  /** The last piece may hold what belongs to the next. */
  async function read(size: number) {
    const body = Buffer.allocUnsafeSlow(size)
    for (let at = 0; at < size; ) {
      if (!piece.length) piece = (await pieces.next()).value
      const copied = piece.copy(body, at)
      piece = piece.subarray(copied)
      at += copied
    }
    return body
  }
}
