import { once } from 'node:events'
import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Socket } from 'node:net'

/** On which a call waits until the one before it is answered. */
const busy = new WeakSet<Socket>()

/**
 * Browsers and proxies send a call on a line once the one before it is answered. They may know that a moment before we do, so
 * one waits here; whoever sends more of them would fill the memory, and is cut off.
 */
export async function hasTurn({ socket }: IncomingMessage, response: ServerResponse) {
  // Node gives a response its line once it is the first there
  if (response.socket) return true
  if (busy.has(socket)) {
    socket.destroy()
    return false
  }
  busy.add(socket)
  await once(response, 'socket')
  busy.delete(socket)
  return true
}
