/*
 * Tests the order of events around a removal that can be undone: hidden at once, then either made
 * on the service or brought back. Fake timers stand for the waiting time, and a mocked toast keeps
 * the Undo handler so that a test can press it at any moment.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { undoToast } from './undo-toast'

/**
 * Hoisted because vi.mock is moved above the imports and its factory needs this object.
 */
const toasts = vi.hoisted(() => ({ undo: () => {}, errors: [] as string[] }))
vi.mock('sonner', () => ({
  toast: Object.assign(
    (_: string, { action }: { action: { onClick(): void } }) => {
      toasts.undo = action.onClick
    },
    { dismiss: () => {}, error: (text: string) => toasts.errors.push(text) },
  ),
}))

const leave = () => dispatchEvent(new Event('pagehide'))
let events: string[]

beforeEach(() => {
  vi.useFakeTimers()
  events = []
  toasts.errors = []
})
afterEach(() => vi.useRealTimers())

test('a removal shows at once and is made when its six seconds are up', async () => {
  remove()
  await vi.advanceTimersByTimeAsync(5999)
  expect(events).toEqual(['hide'])
  await vi.advanceTimersByTimeAsync(1)
  // Undo and leaving both come too late here: the removal has been settled, so neither adds an
  // event.
  toasts.undo()
  leave()
  expect(events).toEqual(['hide', 'run', 'done'])
})

test('Undo brings it back and nothing is made', async () => {
  remove()
  await vi.advanceTimersByTimeAsync(2000)
  toasts.undo()
  leave()
  await vi.advanceTimersByTimeAsync(9000)
  expect(events).toEqual(['hide', 'restore'])
})

test('leaving the page makes every pending removal within the event, once', async () => {
  remove()
  remove()
  leave()
  // Read without any await after leaving, so both runs must have begun inside the event itself;
  // 'done' follows once their promises resolve.
  expect(events).toEqual(['hide', 'hide', 'run', 'run'])
  await vi.advanceTimersByTimeAsync(9000)
  expect(events).toEqual(['hide', 'hide', 'run', 'run', 'done', 'done'])
})

test('what the service refuses comes back, with the reason', async () => {
  // The empty string carries no reason, so the general text is shown for it.
  for (const refusal of [new Error('This note is on an invoice.'), '']) {
    events = []
    remove(refusal)
    await vi.advanceTimersByTimeAsync(6000)
    expect(events).toEqual(['hide', 'run', 'restore'])
  }
  expect(toasts.errors).toEqual(['This note is on an invoice.', "That didn't work. Try again."])
})

function remove(refusal?: unknown) {
  undoToast({
    done: 'Note removed',
    hide: () => events.push('hide'),
    restore: () => events.push('restore'),
    run: async () => {
      events.push('run')
      // Compared with undefined so that the empty string also counts as a refusal.
      if (refusal !== undefined) throw refusal
    },
    onDone: () => events.push('done'),
  })
}
