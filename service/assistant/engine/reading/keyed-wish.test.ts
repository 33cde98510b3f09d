/*
 * Pins which sentences about a keyed record asKeyedWish rewrites as a short order, and which it
 * hands back untouched.
 */
import { expect, test } from 'vitest'
import { asKeyedWish } from './keyed-wish'

// Where both sides are the same, no form fitted: a tail starting with “and” may hold a second
// wish, which rewriting would drop.
test.each([
  ["give mer-9 back to imran, i'm on leave next week", 'give mer-9 to imran'],
  ['mer-8 priya korbe, rakib na', 'give mer-8 to priya'],
  ['make pro-7 monday, shirin is busy', 'make pro-7 due monday'],
  ['move pro-10 to sunday, he is away', 'make pro-10 due sunday'],
  ['mer-7 er tarikh 10 koro', 'make mer-7 due 10 tarikh'],
  // a second wish, or whom it isn't for, is no reason
  ['give mer-9 to nadia, and tell her', 'give mer-9 to nadia, and tell her'],
  ['put mer-8 on hold', 'put mer-8 on hold'],
  ['mer-5 done, mer-9 on hold', 'mark mer-5 done, mark mer-9 on hold'],
  ['mer-9 on hold, the mill is closed', 'mer-9 on hold, the mill is closed'],
])('“%s” is read as “%s”', (typed, as) => expect(asKeyedWish(typed)).toBe(as))
