import { expect, test } from 'vitest'
import { wordsOf } from './read-words'

test('words that every object knows are read like all others', () => {
  const stems = wordsOf('the constructor and __proto__').map(({ stem }) => stem)
  expect(stems).toEqual(['the', 'constructor', 'and', 'proto'])
})
