/*
 * Checks that “close it” behind news of a record has two readings, and none where an order or a
 * colon settles it.
 */
import { expect, test } from 'vitest'
import { eitherDoer } from './either-doer'

test.each([
  [
    'tell tanvir PRO-6 is late and close it',
    ['tell tanvir: PRO-6 is late and close it', 'tell tanvir PRO-6 is late and close PRO-6'],
  ],
  // his to do, and nobody else's
  ['tell tanvir to check PRO-6 and close it', []],
  ['tell tanvir: PRO-6 is late and close it', []],
])('“%s” may be meant as %j', (text, ways) => {
  expect(eitherDoer(text)).toEqual(ways)
})
