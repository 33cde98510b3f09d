import { expect, test } from 'vitest'
import { comparable } from '../reading/read-words'
import { withFloorCalled } from './floor-called'

test.each([
  ['ছয়তলার কাজ কতদূর এগোলো?', '6th floor er কাজ কতদূর এগোলো?'],
  ['6 tala r kaj kotodur agalo', '6th floor er kaj kotodur agalo'],
  ['তিন তলার কাজ কেমন চলছে', '3rd floor er কাজ কেমন চলছে'],
  // what others read stays as it was said
  ['৩ তলার কাজ শেষ, মিজানকে জানাও', '৩ তলার কাজ শেষ, মিজানকে জানাও'],
  ['mizan ke bolo 6 tala r kaj kemon', 'mizan ke bolo 6 tala r kaj kemon'],
])('“%s” is read as “%s”', (text, read) => {
  expect(withFloorCalled(comparable(text))).toBe(comparable(read))
})
