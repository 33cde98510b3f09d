import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Socket } from 'node:net'
import { refuse } from './refusal'

/** Browsers and proxies send one, and the next after its answer; a few may overlap where one was given up. */
const MOST_UNANSWERED = 4
/** Bytes around the content of a body: the first and the last pieces of an honest one may be small. */
const LEAST_AROUND = 4 * 1024

interface Line {
  unanswered: number
  /** once the last call that came on it is answered */
  free: Promise<void>
}

const lines = new WeakMap<Socket, Line>()

/**
 * Waits until what came before on the same line is answered. A line with many calls that wait is closed, as all of them would
 * be held here at once; a call whose line closed meanwhile has no turn.
 */
export async function hasTurn({ socket }: IncomingMessage, response: ServerResponse) {
  // what had come together with the last one allowed is still read to the end
  if (socket.destroyed) return false
  const line = lines.get(socket) ?? { unanswered: 0, free: Promise.resolve() }
  lines.set(socket, line)
  if (++line.unanswered > MOST_UNANSWERED) {
    socket.destroy()
    return false
  }
  const { free } = line
  line.free = new Promise(resolve =>
    response.once('close', () => {
      line.unanswered--
      resolve()
    }),
  )
  await free
  return !socket.destroyed
}

/**
 * What comes of a body. Each piece that its sender made of it costs as much as a large one, so whoever sends it in crumbs is
 * cut off. A slow line doesn't: its smallest packets hold 500 bytes, with seven around them.
 */
export async function* piecesOf(request: IncomingMessage): AsyncGenerator<Buffer> {
  const { socket } = request
  const before = socket.bytesRead
  let size = 0
  for await (const piece of request.iterator({ destroyOnReturn: false }) as AsyncIterable<Buffer>) {
    size += piece.length
    const around = socket.bytesRead - before - size - request.readableLength
    if (around > LEAST_AROUND && around > size / 10) {
      socket.destroy()
      refuse('This came in too many pieces.')
    }
    yield piece
  }
}
