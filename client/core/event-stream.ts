import { parseSent } from './service-origin'

/** The service gives a sign of life every 15 seconds: after this long without one, the line is dead. */
export const SILENCE = 70_000

/** The events of a stream from the service: each ends with an empty line; what isn't JSON on a `data:` line is skipped. */
export async function* eventsOf<Event>(body: ReadableStream<Uint8Array>, onPiece = () => {}) {
  const reader = body.getReader()
  const decoder = new TextDecoder()
  let rest = ''
  for (;;) {
    onPiece()
    const { done, value } = await reader.read()
    if (done) return
    const blocks = (rest + decoder.decode(value, { stream: true })).split('\n\n')
    rest = blocks.pop() as string
    for (const line of blocks.flatMap(block => block.split('\n'))) {
      const event = eventIn(line)
      if (event) yield event as Event
    }
  }
}

function eventIn(line: string): unknown {
  if (!line.startsWith('data:')) return undefined
  try {
    return parseSent(line.slice('data:'.length))
  } catch {
    return undefined
  }
}
