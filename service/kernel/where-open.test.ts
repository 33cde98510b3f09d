/*
 * Checks that a refusal for a closed part turns into `undefined`, while other failures reach the
 * caller.
 */
import { expect, test } from 'vitest'
import { Refusal } from './refusal'
import { whereOpen } from './where-open'

test.each(['forbidden', 'notfound'])('a part that is %s is left out', async code => {
  expect(await whereOpen(Promise.reject(new Refusal('Not for you.', code)))).toBeUndefined()
})

test.each([
  new Refusal('Something went wrong on our side.', 'error'),
  new Refusal('This took too long.', 'slow'),
  new Error('a fault'),
])('a part that could not be read is never taken for an empty one: %s', async error => {
  // `toBe` wants the very same error, so wrapping it would fail here.
  await expect(whereOpen(Promise.reject(error))).rejects.toBe(error)
})
