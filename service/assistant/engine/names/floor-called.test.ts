/*
 * Checks that withFloorCalled turns a counted floor into an English ordinal, and leaves a message
 * meant for others as it was.
 */
import { expect, test } from 'vitest'
import { comparable } from '../reading/read-words'
import { withFloorCalled } from './floor-called'

test.each([
  ['ছয়তলার কাজ কতদূর এগোলো?', 'sixth floor er কাজ কতদূর এগোলো?'],
  ['6 tala r kaj kotodur agalo', 'sixth floor er kaj kotodur agalo'],
  ['তিন তলার কাজ কেমন চলছে', 'third floor er কাজ কেমন চলছে'],
  ['ষষ্ঠ তলার খবর কী', 'sixth floor er খবর কী'],
  ['ছয়তলার কাজটা আটকে আছে কেন?', 'sixth floor er কাজটা আটকে আছে কেন?'],
  ['how is the 6th floor going', 'how is the sixth floor going'],
  // what others read stays as it was said
  ['৩ তলার কাজ শেষ, মিজানকে জানাও', '৩ তলার কাজ শেষ, মিজানকে জানাও'],
  ['mizan ke bolo 6 tala r kaj kemon', 'mizan ke bolo 6 tala r kaj kemon'],
])('“%s” is read as “%s”', (text, read) => {
  // The expected text goes through comparable as well, so both sides differ only by what
  // withFloorCalled changed.
  expect(withFloorCalled(comparable(text))).toBe(comparable(read))
})
