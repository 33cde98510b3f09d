import type { ServerResponse } from 'node:http'
import type { Readable } from 'node:stream'
import { constants } from 'node:zlib'
import { jsonStream, LONGEST_PAUSE } from '../http'
import { turnToSend } from '../piece-by-piece'
import { contentSource, type StoredContent } from './sealed-content'

interface Answered {
  /** a whole one, of a file whose content is still empty */
  answer: Buffer
  content: StoredContent
  /** the company, whose turn with others it waits for between two pieces */
  who: number
  gone: AbortSignal
}

const END = '"}}'

/** As text it is a third longer, which this takes away again, in a tenth of the time that looking for more would take. */
const PACKED = { strategy: constants.Z_HUFFMAN_ONLY, memLevel: 9, chunkSize: 128 * 1024 }
/** Whoever is alone on a slow line feels the difference. Where everybody opens something at once, all would wait for it. */
const MOST_PACKED = 12
let sending = 0

/** Reads a file into its answer as fast as that is taken in, so that none lies in the memory as a whole. */
export async function sendWithContent(response: ServerResponse, { answer, content, who, gone }: Answered) {
  const { size, read } = await contentSource(content.path, content.key)
  if (!answer.toString('latin1', answer.length - 10).endsWith(`"b64":"${END}`))
    throw new Error('The content of a file stands last in its answer')
  if (gone.aborted) return
  response.setTimeout(LONGEST_PAUSE)
  const out = jsonStream(response, gone, sending < MOST_PACKED && PACKED)
  sending++
  gone.addEventListener('abort', () => sending--)
  await out.write(answer.toString('utf8', 0, answer.length - END.length))
  if (size)
    for await (const piece of inBase64(read(0, size - 1))) {
      if (gone.aborted) return
      await out.write(piece)
      await turnToSend(who)
    }
  await out.write(END)
  out.end()
}

/** Three bytes are four letters, wherever the pieces end. */
async function* inBase64(content: Readable) {
  let rest = Buffer.alloc(0)
  for await (const piece of content) {
    const bytes = Buffer.concat([rest, piece])
    const whole = bytes.length - (bytes.length % 3)
    yield bytes.toString('base64', 0, whole)
    rest = bytes.subarray(whole)
  }
  yield rest.toString('base64')
}
