/*
 * Checks the timing and order of automatic saves with a fake clock. Each save stays open until a
 * test calls answer, so a test can place a change, a failure or a departure exactly while a save
 * is running.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { sendPendingNow } from '../../ui/pending-changes'
import { autosave } from './autosave'

let said: string[]
let sent: string[]
let answers: ((failure?: Error) => void)[]
/**
 * Settles the oldest open save; advancing by zero lets the code that awaited it go on before the
 * test does.
 */
const answer = async (failure?: Error) => {
  answers.shift()?.(failure)
  await vi.advanceTimersByTimeAsync(0)
}
const start = () =>
  autosave<string>(
    value => {
      sent.push(value)
      return new Promise((resolve, reject) =>
        answers.push(failure => (failure ? reject(failure) : resolve())),
      )
    },
    status => said.push(status),
  )

beforeEach(() => {
  vi.useFakeTimers()
  said = []
  sent = []
  answers = []
})
afterEach(() => vi.useRealTimers())

test('what changes within a moment is one save', async () => {
  const saver = start()
  for (const value of ['a', 'b', 'c']) {
    saver.change(value)
    await vi.advanceTimersByTimeAsync(500)
  }
  // 'c' came at 1000 ms and the loop ended at 1500, so these 100 complete the 600 ms counted from
  // the last change.
  await vi.advanceTimersByTimeAsync(100)
  await answer()
  expect([sent, said]).toEqual([['c'], ['saving', 'saved']])
})

test('a change during a save waits for it, so that the older one never arrives last', async () => {
  const saver = start()
  saver.change('a')
  await vi.advanceTimersByTimeAsync(600)
  saver.change('b')
  await vi.advanceTimersByTimeAsync(5_000)
  expect(sent).toEqual(['a'])
  await answer()
  await answer()
  // The second 'saving' is told when 'a' is done but 'b' still waits; 'saved' would be too early.
  expect([sent, said]).toEqual([
    ['a', 'b'],
    ['saving', 'saving', 'saving', 'saved'],
  ])
})

test('a failed save is kept for another try, unless something newer waits', async () => {
  const saver = start()
  saver.change('a')
  await vi.advanceTimersByTimeAsync(600)
  await answer(new Error('No network'))
  // A minute passes without another attempt: a failed save waits for retry or a new change.
  await vi.advanceTimersByTimeAsync(60_000)
  expect([sent, said]).toEqual([['a'], ['saving', 'failed']])
  void saver.retry()
  await vi.advanceTimersByTimeAsync(0)
  saver.change('b')
  await answer(new Error('No network'))
  await vi.advanceTimersByTimeAsync(600)
  // The second failure of 'a' doesn't replace the newer 'b'.
  expect(sent).toEqual(['a', 'a', 'b'])
})

test('what waits is sent when the page or the tab is left, and never again after that', async () => {
  const saver = start()
  saver.change('a')
  void sendPendingNow()
  expect(sent).toEqual(['a'])
  await answer()
  saver.change('b')
  void saver.leave()
  // leave waits for a running save first, so its own is sent a moment later.
  await vi.advanceTimersByTimeAsync(0)
  await answer(new Error('No network'))
  void sendPendingNow()
  expect(sent).toEqual(['a', 'b'])
})
