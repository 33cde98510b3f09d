/*
 * Feeds toCard short replies without any card text, so its exception for declining cards never
 * applies, and matches only a telling part of each answer.
 */
import { expect, test } from 'vitest'
import { toCard } from './small-talk'

test.each([
  ['yes', 'Press “Yes, do it”', ['ok', 'yes', 'k', 'send', 'pathao', '👍🏽', 'ok 👍👍', 'দাও']],
  ['believed done', 'It isn’t done yet', ['thanks', 'ok thanks bye', 'great', 'ধন্যবাদ', 'ঠিক আছে']],
  ['no', 'Without your yes', ['no thanks', 'thak', 'cancel', 'fine leave it']],
  [
    'no answer to it',
    undefined,
    ['hello', 'thanks, who is off tomorrow', 'send it to moriom', 'go to leave'],
  ],
])('while a card waits, these are heard as %s', (_, answer, texts) => {
  for (const text of texts) {
    const said = toCard(text)
    // Rows without an answer demand silence from toCard; passing the text as message makes a
    // failure name the phrase.
    if (answer) expect(said, text).toContain(answer)
    else expect(said, text).toBeUndefined()
  }
})
