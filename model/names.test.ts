/*
 * Checks that renaming touches whole entries and team possessives in a list, never part of a
 * longer name.
 */
import { expect, test } from 'vitest'
import { renameInList } from './names'

test.each([
  ['Karim', 'X'],
  ["Karim's team", "X's team"],
  ['added Karima Begum, Karim and Abdul Karim Khan', 'added Karima Begum, X and Abdul Karim Khan'],
  ['Karim Uddin, Karim and 4 others', 'Karim Uddin, X and 4 others'],
  ['Abdul Karim and Karim', 'Abdul Karim and X'],
])('in “%s” only Karim is called otherwise', (list, renamed) => {
  expect(renameInList(list, 'Karim', 'X')).toBe(renamed)
})

test('a name is taken as it is written', () => {
  // Unescaped, the brackets would be a regex group and miss the name; a plain replacement string
  // `$&` would put the old name back.
  expect(renameInList('Md. Ali (Sewing), Mdx Ali', 'Md. Ali (Sewing)', '$&')).toBe('$&, Mdx Ali')
})
