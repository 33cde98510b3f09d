/*
 * Checks that lastDayAsked returns the person and the word for late or absent, and that onlySuch
 * takes a bare follow-up.
 */
import { expect, test } from 'vitest'
import { lastDayAsked, onlySuch } from './last-such-day'

// Without a who, the askers mean themselves.
test.each([
  ['when was jahanara last late?', { who: 'jahanara', last: 'late' }],
  ['when was i last absent', { last: 'absent' }],
  ['last time sumi was late', { who: 'sumi', last: 'late' }],
  ['rokeya apa shesh kobe late korse', { who: 'rokeya', last: 'late' }],
  ['জাহানারা শেষ কবে অনুপস্থিত ছিল?', { who: 'জাহানারা', last: 'অনুপস্থিত' }],
  // these ask for no last day, or of nobody
  ['was sumi late last week', undefined],
  ['who was last late', undefined],
  ['remind rokeya when she was last late', undefined],
])('“%s” asks for the last such day: %o', (text, asked) => {
  // Expected words are normalised like the text, since the result is cut out of it.
  expect(lastDayAsked(text.normalize('NFKC'))).toEqual(
    asked && Object.fromEntries(Object.entries(asked).map(([key, said]) => [key, said.normalize('NFKC')])),
  )
})

test('“and absent?” asks for the other of both', () => {
  expect(onlySuch('and absent?')).toBe('absent')
  // A month after the word makes it another question.
  expect(onlySuch('and absent in january?')).toBe(undefined)
})
