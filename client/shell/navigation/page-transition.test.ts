/*
 * Runs a page change and a step change against a faked browser transition whose `ready` rejects,
 * and checks that each change is applied once and no rejection is left unhandled.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeScreen } from '../../core/testing'
import { withStepTransition } from '../../ui/step-transition'
import { runPageTransition } from './page-transition'

/** As a browser does when the next change comes first, or the page takes too long. */
const skipping = (update: () => unknown) => ({
  ready: Promise.reject(new DOMException('Transition was skipped', 'AbortError')),
  finished: Promise.resolve(update()),
  skipTransition() {},
})

const unhandled = vi.fn()
beforeEach(() => {
  fakeScreen()
  Object.assign(document, { startViewTransition: skipping })
  process.on('unhandledRejection', unhandled)
})
afterEach(() => {
  Reflect.deleteProperty(document, 'startViewTransition')
  process.off('unhandledRejection', unhandled)
})

test('a change whose movement is skipped still happens, and is no error', async () => {
  const apply = vi.fn()
  await runPageTransition({ direction: 'push', apply, patience: 0 })
  withStepTransition(apply)
  // Node reports an unhandled rejection only after the pending promise callbacks have run, so the
  // test waits a little before it looks.
  await new Promise(resolve => setTimeout(resolve, 20))
  expect(apply).toHaveBeenCalledTimes(2)
  expect(unhandled).not.toHaveBeenCalled()
})
