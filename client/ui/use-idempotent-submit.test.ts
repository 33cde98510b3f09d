/*
 * Drives the submit hook against a fake service that records its requests in `sent`, with the key
 * each carried as `idem`. The tests cover presses that overlap, the answers after which a key is
 * used again, and a failure before any request. Every test starts with a new service that answers
 * `SAVED`.
 */
import { act, renderHook } from '@testing-library/react'
import { beforeEach, expect, test } from 'vitest'
import { callAny, fakeService, type Reply } from '../core/testing'
import { useIdempotentSubmit } from './use-idempotent-submit'

const SAVED: Reply = { ok: true, data: 'saved' }
const refusal = (code: string, error: string): Reply => ({ ok: false, code, error })
let service: ReturnType<typeof fakeService>

beforeEach(() => {
  service = fakeService(() => SAVED)
})

test('two quick presses save once, and both hear the same', async () => {
  const save = form()
  // The second call begins while the first is running, so it gets the same promise and one request
  // goes out.
  expect(await act(() => Promise.all([save(), save()]))).toEqual(['saved', 'saved'])
  expect(service.sent).toHaveLength(1)
})

// Two rows share the code 'conflict': only the message that starts with 'Still saving' keeps the
// key, as the other answer is final.
test.each([
  ['still at work', refusal('conflict', 'Still saving this. Give it a moment.'), true],
  ['refused', refusal('error', 'Enter an amount.'), false],
  ['saved before with other values', refusal('conflict', 'Your first save went through.'), false],
  ['saved', SAVED, false],
])('the next press after "%s" keeps the key only while the save may still count', async (_, reply, keeps) => {
  const save = form()
  service.reply = () => reply
  await act(() => save().catch(() => {}))
  service.reply = () => SAVED
  await act(save)
  const [first, second] = service.sent
  expect(first?.idem === second?.idem).toBe(keeps)
})

test('a form that fails before it calls the service can be sent again', async () => {
  const { result } = renderHook(useIdempotentSubmit)
  const broken = () => {
    // Thrown inside the async `attempt`, this becomes a rejection, after which `run` forgets its
    // running promise and the next call starts afresh.
    throw new Error('No amount')
  }
  await act(() => expect(result.current.run(broken)).rejects.toThrow('No amount'))
  expect(result.current.busy).toBe(false)
  expect(await act(() => result.current.run(() => callAny('bills.save')))).toBe('saved')
})

function form() {
  const { result } = renderHook(useIdempotentSubmit)
  return () => result.current.run(() => callAny('bills.save', { amount: 1200 }))
}
