/*
 * Tries mentionedIn on names that begin one another and on text full of @ with thousands of
 * people.
 */
import { expect, test } from 'vitest'
import { mentionedIn } from './mentions'

/**
 * Each id equals its name, so the expected lists read as names.
 */
const people = ['Rafi Ahmed', 'Rafi Ahmed Khan', 'Mita Das', 'Mita Das (Sales)', 'Lipi Sen'].map(name => ({
  id: name,
  name,
}))

test.each([
  ['@Rafi Ahmed Khan, can you help?', ['Rafi Ahmed Khan']],
  ['(@Rafi Ahmed Khan and @Rafi Ahmed)', ['Rafi Ahmed Khan', 'Rafi Ahmed']],
  ['@Mita Das (Sales)@Lipi Sen', ['Mita Das (Sales)', 'Lipi Sen']],
  ['@@Lipi SenMita Das', ['Lipi Sen']],
  ['Ask Mita Das, @Rafi or @ Lipi Sen', []],
])('%s', (text, named) => expect(mentionedIn(text, people)).toEqual(named))

test('a comment of nothing but @ keeps a large company waiting no longer than any other', () => {
  // Every name ends in a number the text lacks, so the first filter leaves nobody to replace.
  const many = Array.from({ length: 5000 }, (_, place) => ({ id: `${place}`, name: `Md. Rahim ${place}` }))
  const begun = performance.now()
  expect(mentionedIn('@'.repeat(10_000), many)).toEqual([])
  expect(mentionedIn('@Md. Rahim '.repeat(900), many)).toEqual([])
  expect(performance.now() - begun).toBeLessThan(500)
})
