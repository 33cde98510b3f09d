/*
 * Runs live sync on a fake clock, with a stubbed fetch that answers version checks and hands out
 * streams the tests write to by hand. News comes in three ways: versions that differ at a check,
 * events passed in directly, and lines on a stream. What pages are told is recorded with its
 * moment, so most expectations are about timing. The modules keep their state from test to test,
 * which is why the clock moves on and the token is cleared.
 */
import { renderHook } from '@testing-library/react'
import { createElement, type ReactNode } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { LiveEvent } from '../../model/live-events'
import type { ChangeEvent } from './app-events'
import type { ClientModule } from './client-module'
import { setToken } from './identity'
import { handleLiveEvent, listenNow, setChatStreamOpen, startLiveSync, watchAreas } from './live'
import { LiveAreas, useAreaRefresh } from './page-areas'
import { registerModules } from './registered-modules'
import { callAny } from './testing'

let start = Date.parse('2026-12-01T04:00:00Z')
let versions: Record<string, number>
let streams: ReturnType<typeof openStream>[]
/** what pages were told, with the moment in ms */
let announced: [number, string[]][]
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const listen = (event: Event) =>
  announced.push([Date.now() - start, (event as CustomEvent<ChangeEvent>).detail.areas])

beforeEach(() => {
  // Each test begins an hour after the one before, so that moments remembered from it lie long
  // past.
  start += 3_600_000
  vi.useFakeTimers({ now: start })
  versions = { people: 1 }
  streams = []
  announced = []
  addEventListener('vkx:changed', listen)
  // Calls get the versions as they are at that moment; any other address opens a stream, kept with
  // its signal and what the page asked for.
  vi.stubGlobal('fetch', async (url: string, { signal, body }: RequestInit) => {
    if (url.endsWith('/api')) return Response.json({ ok: true, data: versions })
    const stream = openStream(signal as AbortSignal, JSON.parse(body as string))
    streams.push(stream)
    return stream.response
  })
  setToken('ayesha')
})

afterEach(() => {
  // Signing out also forgets the last event heard, so the next test's first stream asks from none.
  setToken('')
  removeEventListener('vkx:changed', listen)
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

const changed = (v: Record<string, number>): LiveEvent => ({ t: 'changed', v, areas: Object.keys(v) })

test('the first versions are a baseline; later ones announce what differs', async () => {
  startLiveSync()
  await pass(59_000)
  expect(announced).toEqual([])
  versions = { people: 1, time: 4 }
  // The check comes at 60,000 ms and its announcement 50 ms later. People kept its version, so
  // only time is named.
  await pass(1_050)
  expect(announced).toEqual([[60_050, ['time']]])
})

test('a page loads anew once its company was brought back from a copy', async () => {
  const reload = vi.fn()
  vi.stubGlobal('location', { ...location, reload })
  startLiveSync()
  await pass(1_000)
  handleLiveEvent({ t: 'v', v: { people: 1 } })
  expect(reload).not.toHaveBeenCalled()
  handleLiveEvent({ t: 'v', v: { people: 1, 'brought back': start } })
  expect(reload).toHaveBeenCalledOnce()
})

test.each([
  ['away', async () => Response.json({ ok: false, code: 'away', error: 'Try again.' })],
  ['network', async () => Promise.reject(new TypeError('Failed to fetch'))],
])('what didn’t load while nobody answered (%s) is read again once somebody does', async (code, fails) => {
  registerModules([{ name: 'notices' } as ClientModule])
  const answers = fetch
  startLiveSync()
  await pass(1_000)
  vi.stubGlobal('fetch', fails)
  const failed = callAny('notices.list').catch(error => error.code)
  // A whole minute without an answer announces nothing; the areas come only after a later check
  // succeeds.
  await pass(60_000)
  expect([await failed, announced]).toEqual([code, []])
  vi.stubGlobal('fetch', answers)
  await pass(60_000)
  expect(announced.map(([, areas]) => areas)).toEqual([['boot', 'notices']])
})

test("a change heard on the stream isn't announced again by the next check", async () => {
  startLiveSync()
  await pass(1_000)
  handleLiveEvent(changed({ people: 9 }))
  versions = { people: 9 }
  // Several checks pass in this time, and all find the version that the stream already brought.
  await pass(400_000)
  expect(announced.map(([, areas]) => areas)).toEqual([['people']])
})

test('areas are gathered, and each is announced once in 2.5 s', async () => {
  const heard = vi.fn()
  const stop = watchAreas(['docs', 'leads'], heard)
  handleLiveEvent(changed({ people: 2 }))
  await pass(30)
  handleLiveEvent(changed({ time: 3 }))
  await pass(970)
  handleLiveEvent(changed({ people: 4 }))
  await pass(1_000)
  handleLiveEvent(changed({ docs: 5 }))
  await pass(5_000)
  // The changes at 0 and 30 ms go out together at 50. People changes again at 1,000 and has to
  // wait until 50 + 2,500; docs, changed at 2,000, goes with it.
  expect(announced).toEqual([
    [50, ['people', 'time']],
    [2_550, ['people', 'docs']],
  ])
  expect(heard).toHaveBeenCalledOnce()
  stop()
})

test('what is drawn reads again for the areas of its module, and never where somebody is at work', async () => {
  const readsFor = async (areas: string[] | undefined, changedArea: string) => {
    const refresh = vi.fn()
    const within = ({ children }: { children: ReactNode }) =>
      createElement(LiveAreas, { value: areas }, children)
    const { unmount } = renderHook(() => useAreaRefresh(refresh), { wrapper: within })
    handleLiveEvent(changed({ [changedArea]: Date.now() }))
    // Longer than the 2.5 s between two announcements of an area, so people, used twice below,
    // isn't held back.
    await pass(3_000)
    unmount()
    return refresh.mock.calls.length
  }
  // An empty list stands for a place where somebody is at work and reads for nothing; no list at
  // all reads for any area.
  expect(await readsFor(['people', 'docs'], 'docs')).toBe(1)
  expect(await readsFor(['people', 'docs'], 'time')).toBe(0)
  expect(await readsFor([], 'people')).toBe(0)
  expect(await readsFor(undefined, 'people')).toBe(1)
})

test('reconnects with growing pauses until the service says hello', async () => {
  startLiveSync()
  // The first wait is the one before the stream opens. After it the pauses double from 2 s, and 64
  // s is cut to 60.
  const breaks = [4_000, 2_000, 4_000, 8_000, 16_000, 32_000, 60_000, 60_000]
  for (const [index, wait] of breaks.entries()) {
    await pass(wait - 1)
    expect(streams).toHaveLength(index)
    await pass(1)
    expect(streams).toHaveLength(index + 1)
    if (index < breaks.length - 1) streams.at(-1)?.end()
    // Lets the end of the stream be noticed, so that the next pause starts counting from here.
    await pass(0)
  }
  streams.at(-1)?.say('data: {"t":"hello"}\n\n')
  streams.at(-1)?.end()
  // Without the hello this pause would be 60 s again.
  await pass(2_000)
  expect(streams).toHaveLength(breaks.length + 1)
})

test('a line that arrives in pieces counts once it is whole, and silence ends a stream', async () => {
  startLiveSync()
  await pass(4_000)
  // The second event breaks off in the middle of a word. Its rest comes at 4,100 ms, so it is
  // announced at 4,150; the ping and the line that isn't JSON do no harm.
  streams[0]?.say('data: {"t":"hello"}\n\ndata: {"t":"chan')
  await pass(100)
  streams[0]?.say('ged","v":{"people":2},"areas":["people"]}\n\n: ping\n\ndata: not json\n\n')
  await pass(100)
  expect(announced).toEqual([[4_150, ['people']]])

  // The last piece came at 4,100 ms, so after 69.1 s of silence the stream still stands. By 76,200
  // ms it has been ended and the pause of 2 s is over.
  await pass(69_000)
  expect(streams).toHaveLength(1)
  await pass(3_000)
  expect(streams).toHaveLength(2)
})

test('what happened while the page was away is read again where nobody knows it any more', () => {
  const heard = vi.fn()
  for (const name of ['vkx:bell', 'vkx:live'])
    addEventListener(name, ({ type }) => heard(type), { once: true })
  handleLiveEvent({ t: 'hello' })
  expect(heard.mock.calls).toEqual([['vkx:live']])
  handleLiveEvent({ t: 'hello', missed: true })
  expect(heard.mock.calls).toEqual([['vkx:live'], ['vkx:bell']])
})

test('goes on from the last event it heard, and rests when too many pages are open', async () => {
  startLiveSync()
  await pass(4_000)
  // The tick has no number and leaves 9 as the last one heard; the event cut off at the end never
  // counts.
  streams[0]?.say(
    'data: {"n":7,"t":"hello"}\n\ndata: {"n":9,"t":"bell"}\n\ndata: {"t":"tick"}\n\ndata: {"n":1',
  )
  await pass(0)
  streams[0]?.end()
  await pass(2_000)
  expect(streams.map(({ asked }) => asked.heard)).toEqual([undefined, 9])
  streams[1]?.say('data: {"t":"full"}\n\n')
  streams[1]?.end()
  // A stream that was told the service is full plans no new try; only the focus below opens one.
  await pass(100_000)
  expect(streams).toHaveLength(2)
  window.dispatchEvent(new Event('focus'))
  await pass(0)
  expect(streams).toHaveLength(3)
})

test('opens after the page has loaded, or at once where people wait for each other, and only once', async () => {
  startLiveSync()
  await pass(3_900)
  expect(streams).toHaveLength(0)
  listenNow()
  await pass(0)
  expect(streams).toHaveLength(1)
  // Goes past the 4 s at which the stream would have opened by itself.
  await pass(10_000)
  expect(streams).toHaveLength(1)
})

test('rests while the chat stream is open', async () => {
  startLiveSync()
  setChatStreamOpen(true)
  await pass(60_000)
  window.dispatchEvent(new Event('focus'))
  await pass(0)
  expect(streams).toHaveLength(0)
  setChatStreamOpen(false)
  await pass(0)
  expect(streams).toHaveLength(1)
})

test('the next person gets a stream and a baseline of their own', async () => {
  startLiveSync()
  await pass(5_000)
  setToken('karim')
  versions = { people: 70, time: 80 }
  startLiveSync()
  await pass(5_000)
  // The first stream is aborted, and the second person's higher versions become a baseline instead
  // of being compared with the first one's.
  expect(streams.map(({ signal }) => signal.aborted)).toEqual([true, false])
  expect(announced).toEqual([])
})

function openStream(signal: AbortSignal, asked: { heard?: number }) {
  const { readable, writable } = new TransformStream<Uint8Array, Uint8Array>()
  const writer = writable.getWriter()
  // The stubbed fetch doesn't heed the signal by itself. Without this an aborted stream would stay
  // open and its reader would wait on.
  signal.addEventListener('abort', () => writer.abort(signal.reason).catch(() => {}))
  return {
    signal,
    asked,
    response: new Response(readable),
    // Not awaited, because a write may settle only once the page reads. Closing waits its turn
    // behind earlier writes, so say followed by end loses nothing.
    say: (text: string) => void writer.write(new TextEncoder().encode(text)),
    end: () => void writer.close(),
  }
}
