/*
 * Pins down which texts parseNumberText splits into a number with its surroundings, and which it
 * leaves alone.
 */
import { expect, test } from 'vitest'
import { parseNumberText } from './animated-number'

// "0.40 h" keeps dec at 2, so the trailing zero can still be shown; the line break checks that the
// rest may span lines.
test.each([
  ['৳ 1,20,000', { pre: '৳ ', n: 120000, dec: 0, post: '' }],
  ['+12.5%', { pre: '+', n: 12.5, dec: 1, post: '%' }],
  ['0.40 h', { pre: '', n: 0.4, dec: 2, post: ' h' }],
  ['3 of 12\ndays', { pre: '', n: 3, dec: 0, post: ' of 12\ndays' }],
])('%s rolls', (text, parts) => {
  expect(parseNumberText(text)).toEqual(parts)
})

// A 0 followed by another digit marks a code or phone number; "0.40" passes because its 0 stands
// alone before the point.
test.each(['007', '01712345678', 'none yet'])('%s stands still', text => {
  expect(parseNumberText(text)).toBeUndefined()
})
