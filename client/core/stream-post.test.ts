/*
 * Puts made-up answers in the place of fetch and checks which events the listener of streamPost
 * hears. `inPieces` makes a body whose pieces needn't end where events do, and `heard` collects
 * what arrives. As streamPost turns failures into events, they are looked for in the same list.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { VexoRunEvent } from '../../model/assistant/streams'
import { streamPost } from './stream-post'

afterEach(() => vi.unstubAllGlobals())

/** Answers with these pieces, and tells what was heard of them. */
async function heard(
  answer: Response | Error,
  hear = (_: VexoRunEvent) => {},
  abort = new AbortController(),
) {
  vi.stubGlobal('fetch', async () => {
    if (answer instanceof Error) throw answer
    return answer
  })
  const events: VexoRunEvent[] = []
  await streamPost(
    '/vexo/run',
    {},
    event => {
      // Noted before `hear` runs, so an event also counts when its listener throws or stops the
      // run.
      events.push(event)
      hear(event)
    },
    abort.signal,
  )
  return events
}

function inPieces(...pieces: (string | Uint8Array | Error)[]) {
  const left = [...pieces]
  return new Response(
    new ReadableStream({
      // One piece for each pull: a stream that fails drops what is still queued, so an error
      // handed over at once would swallow the piece before it.
      pull(stream) {
        const piece = left.shift()
        if (piece === undefined) stream.close()
        else if (piece instanceof Error) stream.error(piece)
        else stream.enqueue(typeof piece === 'string' ? new TextEncoder().encode(piece) : piece)
      },
    }),
  )
}

const text = (d: string) => ({ t: 'text', d })
const line = (d: string) => `data: ${JSON.stringify(text(d))}\n`
const bangla = new TextEncoder().encode(`${line('ছুটি')}\n`)

// An empty line ends a block. In the last case "b" has its own line end but no empty line after
// it, so it isn't heard.
test.each([
  ['two events in one piece', [`${line('a')}\n${line('b')}\n`], ['a', 'b']],
  ['one event in three pieces', ['data: {"t":"te', 'xt","d":"a"}', '\n\n'], ['a']],
  ['a letter cut in two', [bangla.slice(0, 26), bangla.slice(26)], ['ছুটি']],
  ['two lines in a block, and a comment', [`: ping\n${line('a')}${line('b')}\n`], ['a', 'b']],
  ['a broken line between good ones', [`${line('a')}\ndata: {oops\n\n${line('b')}\n`], ['a', 'b']],
  ['an end without its empty line', [`${line('a')}\n${line('b')}`], ['a']],
])('%s', async (_, pieces, texts) => {
  expect(await heard(inPieces(...pieces))).toEqual(texts.map(text))
})

// The proxy's page isn't JSON, so the general words stand in. In the last case "a" is heard first,
// which is why only the last event is compared.
test.each([
  ['no way to the service', new TypeError('Failed to fetch'), "Can't reach VexoKX. Check your connection."],
  ['a refusal', Response.json({ error: 'Not for guests.' }, { status: 403 }), 'Not for guests.'],
  ['a page of a proxy', new Response('<html>', { status: 502 }), "Vexo couldn't start. Try again."],
  [
    'a line that drops',
    inPieces(`${line('a')}\n`, new TypeError('network error')),
    "The connection to Vexo dropped. What's done is shown above.",
  ],
])('%s is told in words', async (_, answer, words) => {
  expect((await heard(answer)).at(-1)).toEqual({ t: 'error', text: words })
})

test('nothing is heard after it was stopped, and a listener that breaks misses nothing else', async () => {
  const abort = new AbortController()
  // Both events come in one piece, so "b" may already be read when the first one stops the run;
  // the check before each event holds it back.
  expect(await heard(inPieces(`${line('a')}\n${line('b')}\n`), () => abort.abort(), abort)).toEqual([
    text('a'),
  ])

  const reported = vi.fn()
  // Each fault of the listener is passed on to `reportError`, once for each of the two events.
  vi.stubGlobal('reportError', reported)
  const breaks = () => {
    throw new Error('a fault of the screen')
  }
  expect(await heard(inPieces(`${line('a')}\n${line('b')}\n`), breaks)).toHaveLength(2)
  expect(reported).toHaveBeenCalledTimes(2)
})

test('a line without a sign of life is given up', async () => {
  vi.useFakeTimers()
  // A stubbed fetch doesn't tie the signal to the body, so the stream is made to fail by hand;
  // otherwise the reading would never end.
  vi.stubGlobal('fetch', async (_: string, { signal }: RequestInit) => {
    const start = (stream: ReadableStreamDefaultController) =>
      signal?.addEventListener('abort', () => stream.error(signal.reason))
    return new Response(new ReadableStream({ start }))
  })
  const events: VexoRunEvent[] = []
  const asked = streamPost('/vexo/run', {}, event => events.push(event), new AbortController().signal)
  // The limit lies between 69 and 71 seconds. Its clock starts before the request, and with no
  // piece arriving nothing sets it back.
  await vi.advanceTimersByTimeAsync(69_000)
  expect(events).toEqual([])
  await vi.advanceTimersByTimeAsync(2_000)
  await asked
  expect(events).toMatchObject([{ t: 'error' }])
  vi.useRealTimers()
})
