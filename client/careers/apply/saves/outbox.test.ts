/*
 * Runs the real outbox against a fake service that notes each call, and checks what leaves, in
 * which order, and what stays on the device. Each test starts with an empty `localStorage` and a
 * working line, and may then swap `service.reply` or cut the line. Opening a second outbox for the
 * same application stands for the next visit to the page.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { RpcEnvelope } from '../../../../model/rpc'
import { fakeService } from '../../../core/testing'
import { keptTyped } from './kept-typed'
import { openOutbox as openAnew } from './outbox'
import { withSaves } from './save'

const ID = '00000001-e605-45c3-b215-14dcfdb417c1'
const NO_LINE = new Error('no line')
const EMPTY = { values: {}, files: {}, answers: {} } as never

/** What the service has, and what each call is answered with. */
let service: ReturnType<typeof fakeService>
const isLine = { up: true }
const calls = (fn: string) => service.sent.filter(envelope => envelope.fn === fn)
const refusal = (code: string) => ({ ok: false, code, error: 'No.' }) as const

beforeEach(() => {
  isLine.up = true
  localStorage.clear()
  service = fakeService(answer)
})
afterEach(() => vi.unstubAllGlobals())

/**
 * The number in the id is the count of part calls so far, so the id in the final upload shows
 * which part came last.
 */
function answer({ fn }: RpcEnvelope) {
  if (!isLine.up) return NO_LINE
  if (fn === 'cand.part') return { ok: true, data: { id: `up-${calls(fn).length}` } } as const
  return {
    ok: true,
    data: { answers: { v1: { answer: null, attempts: 1, savedAt: '' } }, files: {} },
  } as const
}

/**
 * An outbox sends nothing before `loaded` tells it the service's clock, so each test needs this
 * call.
 */
function openOutbox(application: string) {
  const outbox = openAnew(application)
  outbox.loaded(Date.now())
  return outbox
}

const write = (outbox: ReturnType<typeof openOutbox>, value: string, pause = 0) =>
  outbox.write({ kind: 'answer', question: 'w1', value, seconds: 3 }, pause)

// 'a' leaves at once. 'ab' waits behind it and is replaced by 'abc' before its turn, so the
// service gets two calls, not three.
test('one save is under way at a time, and the newest answer comes last', async () => {
  const outbox = openOutbox(ID)
  for (const text of ['a', 'ab', 'abc']) write(outbox, text)
  await vi.waitFor(() => expect(outbox.get().saves.w1?.state).toBe('saved'))
  expect(calls('cand.answer').map(({ args }) => args[2])).toEqual(['a', 'abc'])
  expect(keptTyped(ID)).toEqual([])
})

// The first outbox meets an error and answers false, but the text stays on the device. The second
// reads it from there and sends it with its 3 seconds.
test('what was typed without a line leaves from the next page that is opened', async () => {
  isLine.up = false
  const before = openOutbox(ID)
  write(before, 'Typed in a lift')
  expect(await before.arrived(['w1'])).toBe(false)
  expect(withSaves(EMPTY, before.get().saves).answers.w1?.answer).toBe('Typed in a lift')

  isLine.up = true
  const after = openOutbox(ID)
  expect(await after.arrived(['w1'])).toBe(true)
  expect(calls('cand.answer').at(-1)?.args.slice(1, 4)).toEqual(['w1', 'Typed in a lift', 3])
})

// 'time' is final, so the text is dropped from the device and from the shown answers. 'auth' and
// 'wait' keep it: the first until they sign in, the second for a later try.
test.each([
  ['time', { state: 'refused', isKept: false }],
  ['auth', { state: 'waiting', isKept: true }],
  ['wait', { state: 'waiting', isKept: true }],
])('an answer refused for "%s"', async (code, { state, isKept }) => {
  service.reply = () => refusal(code)
  const outbox = openOutbox(ID)
  write(outbox, 'Late')
  // Signing out puts no error on the save, so either sign ends the wait.
  await vi.waitFor(() => expect(outbox.get().isSignedOut || outbox.get().saves.w1?.error !== '').toBe(true))
  expect(outbox.get().saves.w1?.state).toBe(state)
  expect(keptTyped(ID)).toHaveLength(isKept ? 1 : 0)
  expect('w1' in withSaves(EMPTY, outbox.get().saves).answers).toBe(isKept)
})

// The 5 bytes of the first slice leave at once. Of the next 150,000, one part of 98,304 goes, then
// the typed answer, then the remaining 51,696.
test('a recording leaves while it is made, lets answers go first, and costs one try', async () => {
  const outbox = openOutbox(ID)
  const recording = outbox.begin({ question: 'v1', name: 'v1.webm', type: 'video/webm' })
  recording.add(new Blob(['begun']))
  await vi.waitFor(() => expect(calls('cand.part')).toHaveLength(1))
  recording.add(new Blob(['x'.repeat(150_000)]))
  write(outbox, 'Meanwhile')
  recording.end(9)
  let isLost = true
  // Only the first upload loses its answer; the repeat gets the usual reply.
  service.reply = envelope => {
    const isFirst = envelope.fn === 'cand.upload' && isLost
    if (isFirst) isLost = false
    return isFirst ? NO_LINE : answer(envelope)
  }
  await vi.waitFor(() => expect(outbox.get().saves.v1?.error).not.toBe(''))
  expect(withSaves(EMPTY, outbox.get().saves).answers.v1?.file?.name).toBe('v1.webm')
  // Ends the pause after the failed upload at once, so the test needn't sit through it.
  outbox.flush()
  await vi.waitFor(() => expect(outbox.get().saves.v1?.state).toBe('saved'))

  expect(service.sent.map(({ fn }) => fn.slice(5))).toEqual([
    ...['part', 'part', 'answer', 'part', 'upload', 'upload'],
  ])
  const [lost, again] = calls('cand.upload')
  // The repeat has to equal the lost call, `idem` included, as that marks both as the same
  // recording.
  expect(again).toEqual(lost)
  expect(again).toMatchObject({
    idem: expect.any(String),
    args: [ID, 'v1', 'part:up-3', 'video/webm', 'v1.webm', { seconds: 9 }],
  })
})
