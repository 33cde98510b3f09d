import { expect, test } from 'vitest'
import { hasTyped } from './has-typed'
import { INTENTS } from './intents'

test.each([
  ['rent', ['Rent']],
  // the same word, with ড় as one letter and as two
  ['ভা\u09dcা', ['Rent']],
  ['ভা\u09a1\u09bcা', ['Rent']],
  ['বেতন ', ['Salaries']],
])('%s finds what money was for', (typed, found) => {
  const labels = INTENTS.filter(({ label, label_bn }) => hasTyped(typed, label, label_bn))
  expect(labels.map(({ label }) => label)).toEqual(found)
})
