/*
 * Exercises the hook against a fake service that records its calls, to pin down when letter
 * numbers are taken and when they are reused. Answers are set per test, so a refusal or a letter
 * that is only asked for can be staged without a server.
 */
import { act, cleanup, renderHook } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { fakeService } from '../../core/testing'
import { useIssuing } from './use-issuing'

afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

const letter = {
  template: 'employment',
  answers: {},
  fills: {},
  signerId: 'me',
  seal: false,
  note: '',
  needsAck: false,
  notify: true,
}

test('whoever has to press again sends the same numbers; other people get new ones', async () => {
  let taken = 0
  // Everything but the taking of numbers is refused, with a code other than "stale", so the hook
  // keeps what it took. The counter runs across calls, which would show up any second taking.
  const service = fakeService(({ fn, args }) => {
    if (fn !== 'docs.refs.take') return { ok: false, code: 'error', error: 'Something is missing.' }
    const refs = Array.from({ length: Number(args[1]) }, () => ({ ref: `E/${++taken}`, verify: '', day: '' }))
    return { ok: true, data: refs }
  })
  const { result } = renderHook(() => useIssuing({ onDone() {}, onRefused() {} }))
  for (const people of [['rafi'], ['rafi'], ['rafi', 'lipi']])
    await act(() => result.current.issue(letter, people))
  const sent = service.sent.filter(({ fn }) => fn === 'docs.send').map(({ args }) => args[0])
  // The second press repeats E/1 although the first failed. Adding lipi changes the question, so
  // two new numbers are taken, E/2 and E/3.
  expect(sent).toMatchObject([
    { people: [{ personId: 'rafi', ref: 'E/1' }] },
    { people: [{ personId: 'rafi', ref: 'E/1' }] },
    { people: [{ ref: 'E/2' }, { ref: 'E/3' }] },
  ])
  expect(result.current.progress).toBe('')
})

test('a letter that somebody reads first takes no number from whoever asks for it', async () => {
  const service = fakeService(() => ({ ok: true, data: { sent: 0, refs: [], documents: [], isAsked: true } }))
  const onDone = vi.fn()
  const { result } = renderHook(() => useIssuing({ onDone, onRefused() {} }))
  await act(() => result.current.issue({ ...letter, notify: false }, ['rafi'], true))
  expect(service.sent.map(({ fn }) => fn)).toEqual(['docs.send'])
  expect(onDone).toHaveBeenCalledOnce()
})
