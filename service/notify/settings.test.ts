/*
 * Puts a record of the old shape through the upgrade and reads the result back with channelsOf, so
 * moving a choice and falling back to its kind are checked together.
 */
import { expect, test } from 'vitest'
import { channelsOf, Settings } from './settings'

test('who switched news of courses off keeps them off where they stand now', () => {
  const off = { app: false, email: false, push: false }
  const usual = { app: true, email: false, push: true }
  const quiet = { off: false, until: '', leave: true }
  const events = { 'training.given': off, 'training.result': usual, 'journey.step': off }
  const decision = { app: true, email: false, push: false, events: {} }
  // Without an upgrade the record passes unchanged, and the first expectation fails.
  const [upgrade = (old: unknown) => old] = Settings.upgrades ?? []
  const { choices } = upgrade({ choices: { progress: { ...usual, events }, decision }, quiet }) as never

  expect(channelsOf(choices, 'assigned', 'training.given')).toEqual(off)
  // The upgrade made this kind with all three channels on, as nothing was chosen for it.
  expect(channelsOf(choices, 'assigned', 'work.assigned')).toEqual({ app: true, email: true, push: true })
  // untouched, it follows the kind it belongs to
  expect(channelsOf(choices, 'decision', 'training.result')).toEqual({ app: true, email: false, push: false })
  expect(channelsOf(choices, 'progress', 'journey.step')).toEqual(off)
})
