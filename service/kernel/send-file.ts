import { createReadStream } from 'node:fs'
import { stat } from 'node:fs/promises'
import type { IncomingMessage, OutgoingHttpHeaders, ServerResponse } from 'node:http'
import type { Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import { LONGEST_PAUSE } from './http'

export interface FileSource {
  size: number
  /** from one byte to another, both of them with it */
  read(start: number, end: number): Readable
}

export async function diskFile(path: string): Promise<FileSource> {
  return { size: (await stat(path)).size, read: (start, end) => createReadStream(path, { start, end }) }
}

/** Sends a file, whole or the range that was asked for: players seek with it. */
export async function sendFile(
  request: IncomingMessage,
  response: ServerResponse,
  { size, read }: FileSource,
  headers: OutgoingHttpHeaders,
) {
  const range = rangeOf(request.headers.range, size)
  if (range === 'outside') {
    response.writeHead(416, { 'content-range': `bytes */${size}` }).end()
    return
  }
  const { start, end } = range ?? { start: 0, end: size - 1 }
  // whoever takes nothing in any more would keep the file open
  response.setTimeout(LONGEST_PAUSE)
  response.writeHead(range ? 206 : 200, {
    ...headers,
    'accept-ranges': 'bytes',
    'content-length': end - start + 1,
    'x-content-type-options': 'nosniff',
    ...(range && { 'content-range': `bytes ${start}-${end}/${size}` }),
  })
  if (request.method === 'HEAD' || !size) response.end()
  // Whoever stops watching closes the connection in the middle; that is no fault.
  else await pipeline(read(start, end), response).catch(() => response.destroy())
}

/** One range; several at once are answered with the whole file, as a server may. */
function rangeOf(header = '', size: number) {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header) ?? []
  if (!from && !to) return undefined
  const start = from ? Number(from) : Math.max(0, size - Number(to))
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1
  return start <= end ? { start, end } : 'outside'
}
