/*
 * Checks how wordsOf splits requests and stems their words.
 */
import { expect, test } from 'vitest'
import { wordsOf } from './read-words'

// IRREGULAR and SAME are Maps: looked up in plain objects, "constructor" would give an inherited
// function instead of a stem.
test('words that every object knows are read like all others', () => {
  const stems = wordsOf('the constructor and __proto__').map(({ stem }) => stem)
  expect(stems).toEqual(['the', 'constructor', 'and', 'proto'])
})

test('where a mail address ends isn’t a word by itself', () => {
  const typed = wordsOf('Add Lena, lena@nordicwear.se, se kal asbe').map(word => word.typed)
  expect(typed).toEqual(['add', 'lena', 'lena', '@nordicwear.se', 'se', 'kal', 'asbe'])
})
