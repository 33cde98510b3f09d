/*
 * Drives calls through a fake service that logs what it is sent, with fake timers so that waits,
 * time-outs and cache ages pass at once. A test sets `service.reply`, makes its calls, moves the
 * clock and then reads the log. Token, view-as, cached reads and blocked functions are module
 * state that outlives a test, so the hooks or the test itself must put them back.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getViewAs, setToken, setViewAs } from './identity'
import { markPage } from './learned-reads'
import { getNetState } from './net-state'
import { clearReadCache } from './read-cache'
import { onAuthExpired, prefetchPage, RpcError, rpcFile, setBlockedFns, withIdem } from './rpc'
import { callAny, fakeService, type Reply } from './testing'

let service: ReturnType<typeof fakeService>
const sentFns = () => service.sent.map(({ fn }) => fn)
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers()
  service = fakeService()
  setToken('ayesha')
  setViewAs('')
  // An answer cached by one test must not serve the next without a request.
  clearReadCache()
})

afterEach(() => {
  setToken('')
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

const html = (status: number) => new Response('<html>', { status })
const refusal = (code: string): Reply => ({ ok: false, code, error: 'The service says no.' })
const UNREACHABLE = "Can't reach VexoKX right now. Check your connection and try again."

// `sends` counts the requests for a read and for a change. Where nothing came back, a read goes
// out three times and a change, which has a key, twice. A time-out isn't repeated, as the service
// may still be at work, and neither is a real refusal.
test.each<[string, () => Reply, { read: number; change: number }, Partial<RpcError>]>([
  [
    'no connection',
    () => new TypeError('Failed to fetch'),
    { read: 3, change: 2 },
    { code: 'network', message: UNREACHABLE, unanswered: true },
  ],
  [
    'a proxy without its service',
    () => html(502),
    { read: 3, change: 2 },
    { code: 'network', message: UNREACHABLE, unanswered: true },
  ],
  [
    'a part of the service that is away',
    () => refusal('away'),
    { read: 3, change: 2 },
    { code: 'away', message: 'The service says no.', unanswered: true },
  ],
  [
    'no answer in time',
    () => 'silence',
    { read: 1, change: 1 },
    {
      code: 'network',
      message: 'VexoKX is taking too long to answer. Check your connection and try again.',
      unanswered: true,
    },
  ],
  [
    "a page that isn't there",
    () => html(404),
    { read: 1, change: 1 },
    { code: 'error', message: 'Something went wrong. Try again.', unanswered: false },
  ],
  [
    "a method the service doesn't know",
    () => refusal('unknown'),
    { read: 1, change: 1 },
    { message: "This part of VexoKX isn't available right now. Try again in a moment.", unanswered: false },
  ],
  [
    'a refusal',
    () => refusal('forbidden'),
    { read: 1, change: 1 },
    { code: 'forbidden', message: 'The service says no.', unanswered: false },
  ],
])('%s', async (_name, reply, sends, error) => {
  service.reply = reply
  for (const [fn, count] of [['people.get', sends.read] as const, ['people.update', sends.change] as const]) {
    service.sent.length = 0
    // Caught at once, as the rejection comes while the clock is being moved, before anything
    // awaits it.
    const failed = callAny(fn, 'p1').catch(it => it)
    // Long enough for both waits between tries, at most 1.8 s and 3 s, and for the time-out of a
    // silent service.
    await pass(60_000)

    expect(await failed).toBeInstanceOf(RpcError)
    expect(await failed).toMatchObject(error)
    expect(service.sent).toHaveLength(count)
    // A repeated change must carry its first key, or the service couldn't tell it from a new one.
    // Reads have no key, which also makes a set of one.
    expect(new Set(service.sent.map(({ idem }) => idem)).size).toBe(1)
  }
})

test('tries again after growing waits, and tells of trouble until something answers', async () => {
  service.reply = () => new TypeError('Failed to fetch')
  const answer = callAny('people.get', 'p1')
  // The first wait is 1.2 s plus up to 0.6 s of chance: at 1,199 ms no second try can have gone
  // out, at 1,800 ms it must have.
  await pass(1_199)
  expect(service.sent).toHaveLength(1)
  expect(getNetState().trouble).toBe(false)
  await pass(601)
  expect(service.sent).toHaveLength(2)
  expect(getNetState().trouble).toBe(true)

  service.reply = () => ({ ok: true, data: 'Ayesha' })
  // The second wait is 2.4 s plus at most 0.6 s.
  await pass(3_000)
  expect(await answer).toBe('Ayesha')
  expect(getNetState().trouble).toBe(false)
})

// The last column is in milliseconds. `people.update` waits 20 s with a short text but 60 s with
// 262,144 characters, so patience depends on the size of what is sent as well as on the method.
test.each([
  ['people.update', ['x'], 20_000],
  ['people.update', ['x'.repeat(262_144)], 60_000],
  ['acc.sort.run', ['x'.repeat(262_144)], 90_000],
  ['acc.import.upload', [], 150_000],
  ['documents.open', ['k3f9'], 150_000],
  ['legacy:apiKxFile', ['k3f9'], 150_000],
])('%s waits as long as it needs (%#)', async (fn, args, patience) => {
  service.reply = () => 'silence'
  const settled = vi.fn()
  callAny(fn, ...args).catch(settled)
  await pass(patience - 1)
  expect(settled).not.toHaveBeenCalled()
  await pass(1)
  expect(settled).toHaveBeenCalled()
})

test('identical reads share a request for 2.5 s, unless it failed or something changed', async () => {
  const people = () => callAny('people.directory', { of: 'Dhaka' })
  await Promise.all([people(), people()])
  await pass(2_499)
  await people()
  expect(service.sent).toHaveLength(1)
  // Now the answer is exactly 2,500 ms old, which already counts as stale.
  await pass(1)
  await people()
  expect(service.sent).toHaveLength(2)

  // The directory was read a moment ago, but a change empties the cache, so it is asked for again.
  await callAny('people.rename', 'p1', 'Rahim')
  await people()
  expect(sentFns().slice(2)).toEqual(['people.rename', 'people.directory'])

  // Otherwise the answer cached just above would be served and the refusal never met.
  clearReadCache()
  service.reply = () => refusal('error')
  await people().catch(() => {})
  service.reply = () => ({ ok: true, data: 'there' })
  // No time has passed since the failure: a rejected read drops its own entry, so this one asks
  // anew.
  expect(await people()).toBe('there')
})

test('a read that began while a change was under way is not kept beyond it', async () => {
  const saved = callAny('people.rename', 'p1', 'Rahim')
  // This read is cached after the change emptied the cache at its start; the second emptying, when
  // the change ends, is what removes it.
  await callAny('people.get', 'p1')
  await saved
  await callAny('people.get', 'p1')
  expect(sentFns().filter(fn => fn === 'people.get')).toHaveLength(2)
})

test("a form's key goes to the change it starts at once", async () => {
  await withIdem('form-1', () => callAny('people.rename', 'p1', 'Rahim'))
  await withIdem('form-2', async () => {
    // `withIdem` lets go of the key as soon as the action returns its promise, so a change begun
    // after this wait gets a fresh one.
    await Promise.resolve()
    await callAny('people.rename', 'p1', 'Karim')
  })
  const [first, second] = service.sent.map(({ idem }) => idem)
  expect(first).toBe('form-1')
  expect(second).toMatch(/^[\w-]{20,}$/)
})

test('an older function travels inside `legacy` and is told apart by its own name', async () => {
  await callAny('legacy:apiKxBoot', { since: 3 })
  await callAny('legacy:apiKxUpload', 'f1')
  expect(service.sent).toMatchObject([
    { fn: 'legacy', args: ['apiKxBoot', { since: 3 }] },
    { fn: 'legacy', args: ['apiKxUpload', 'f1'], idem: expect.any(String) },
  ])
  // `apiKxBoot` counts as a read and needs no key, though both travel as `legacy`.
  expect(service.sent[0]).not.toHaveProperty('idem')
})

test('view-as goes with every call but those of the sign-in', async () => {
  setViewAs('p7')
  await callAny('people.get', 'p1')
  await callAny('auth.switch', 'c2')
  expect(service.sent).toEqual([
    { t: 'ayesha', fn: 'people.get', args: ['p1'], as: 'p7' },
    { t: 'ayesha', fn: 'auth.switch', args: ['c2'] },
  ])
})

test('a view that the service ends is left, and the app loads afresh', async () => {
  const reload = vi.fn()
  vi.stubGlobal('location', { reload })
  setViewAs('p7')
  service.reply = () => refusal('viewas')
  // The view must be forgotten before the reload, or the fresh page would start in the ended view
  // again.
  await expect(callAny('people.get', 'p1')).rejects.toMatchObject({ code: 'viewas' })
  expect([getViewAs(), sessionStorage.getItem('vkx.viewAs')]).toEqual(['', null])
  expect(reload).toHaveBeenCalledOnce()
})

test('a function that is switched off is refused without asking', async () => {
  setBlockedFns(['people.rename'])
  await expect(callAny('people.rename', 'p1', 'Rahim')).rejects.toMatchObject({
    code: 'forbidden',
    message: 'An owner has switched this off for you. Ask them if you need it.',
  })
  // The list would otherwise refuse this function in later tests too.
  setBlockedFns()
  expect(service.sent).toEqual([])
})

test('an ended session is told, unless it is one that was signed out meanwhile', async () => {
  const expired = vi.fn()
  const stop = onAuthExpired(expired)
  service.reply = () => refusal('auth')
  // A refused sign-in call says nothing about an ended session, so it isn't told.
  await callAny('auth.verify', '123456').catch(() => {})
  const late = callAny('people.get', 'p1').catch(() => {})
  // The call left with the token `ayesha`; its refusal arrives when `karim` is signed in and must
  // not end his session.
  setToken('karim')
  await late
  expect(expired).not.toHaveBeenCalled()

  await callAny('people.get', 'p1').catch(() => {})
  expect(expired).toHaveBeenCalledOnce()
  stop()
})

test('links to files arrive whole, and only those', async () => {
  service.reply = () => ({
    ok: true,
    data: { photo: '/f/a1?w=480', checks: ['/v/9'], note: '/f/', path: '/foo', said: 'see:"/f/a1"' },
  })
  // The last three stay as they were: a bare `/f/`, a path that merely begins alike, and a link
  // quoted inside a longer text.
  expect(await callAny('people.get', 'p1')).toEqual({
    photo: `${location.origin}/f/a1?w=480`,
    checks: [`${location.origin}/v/9`],
    note: '/f/',
    path: '/foo',
    said: 'see:"/f/a1"',
  })
})

test("a page's reads are fetched ahead before it opens again", async () => {
  markPage('people.directory')
  await callAny('people.directory')
  await callAny('notify.list')
  await callAny('presence.get', 'person:1')
  await pass(4_000)
  await callAny('people.insights')
  service.sent.length = 0

  // Past 15 s the answers above are too old even for a read ahead, so the first prefetch really
  // sends; the second finds that entry and doesn't.
  await pass(20_000)
  prefetchPage('people.directory')
  prefetchPage('people.directory')
  await pass(10_000)
  // A read fetched ahead may wait 15 s for its first reader, so at 10 s it still serves. From then
  // on the usual 2.5 s count from when it began, and at 12 s the next reader asks anew.
  await callAny('people.directory')
  expect(sentFns()).toEqual(['people.directory'])
  await pass(2_000)
  await callAny('people.directory')
  expect(sentFns()).toEqual(['people.directory', 'people.directory'])
})

test('learns ten reads of a page, and keeps them when a later visit reads nothing', async () => {
  markPage('time.home')
  // Eleven different arguments, so that no two share a request; the eleventh isn't learned.
  for (let day = 0; day < 11; day++) await callAny('time.attendance.list', day)
  markPage('time.home')
  await pass(20_000)
  service.sent.length = 0
  prefetchPage('time.home')
  await pass(0)
  expect(service.sent.map(({ args }) => args[0])).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9])
})

test('who is here is asked anew every time', async () => {
  await callAny('presence.get', 'person:1')
  await callAny('presence.get', 'person:1')
  expect(service.sent).toHaveLength(2)
})

test('every call made while the page closes outlives it, until Back shows the page again', async () => {
  const kept: unknown[] = []
  vi.stubGlobal('fetch', async (_: string, { keepalive }: RequestInit) => {
    kept.push(keepalive)
    return Response.json({ ok: true, data: null })
  })
  // `pageshow` comes last and so also ends the closing state for later tests.
  for (const event of ['pagehide', 'pageshow']) {
    dispatchEvent(new Event(event))
    await callAny('leads.notes.remove', event)
  }
  expect(kept).toEqual([true, false])
})

test('a written answer is a file once it is whole; one that was cut is asked for again', async () => {
  // The first text breaks off inside a value, so it counts as no answer and the call is sent again
  // after at most 1.8 s.
  const answers = ['{"data":{"company":"Me', '{"data":{"company":"Meghna"},"ok":true}']
  service.reply = () => new Response(answers.shift())
  const file = rpcFile('export.all')
  await pass(2000)
  // The file holds only what was under `data`, without the envelope around it.
  expect(await (await file).text()).toBe('{"company":"Meghna"}')
  expect(service.sent.map(({ idem }) => idem)).toEqual([service.sent[0]?.idem, service.sent[0]?.idem])

  service.reply = () => refusal('forbidden')
  await expect(rpcFile('export.all')).rejects.toMatchObject({ code: 'forbidden' })
})
