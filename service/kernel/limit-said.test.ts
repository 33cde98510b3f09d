/*
 * Finds a limit in a text as `someLimit` does, hands the matched words to `limitSaid` and tries
 * the resulting test on amounts around 20,000.
 */
import { expect, test } from 'vitest'
import { limitSaid, someLimit } from './limit-said'

/**
 * One taka to each side of the limit tells “at least” from “more than”, and “at most” from “less
 * than”.
 */
const AMOUNTS = [19_999, 20_000, 20_001]
const [BELOW, SAME, ABOVE] = AMOUNTS

test.each([
  ['who earns at least 20,000', [SAME, ABOVE]],
  ['not less than 20 thousand', [SAME, ABOVE]],
  ['20000 or more', [SAME, ABOVE]],
  ['komse kom 20 hajar beton kar', [SAME, ABOVE]],
  ['কাদের বেতন কমপক্ষে ২০ হাজার', [SAME, ABOVE]],
  ['payments of at most ৳20,000', [BELOW, SAME]],
  ['no more than 20k', [BELOW, SAME]],
  ['up to 0.2 lakh', [BELOW, SAME]],
  ['kar beton 20 hajarer beshi na', [BELOW, SAME]],
  ['সর্বোচ্চ ২০০০০', [BELOW, SAME]],
  ['more than 20000 taka', [ABOVE]],
  ['bish hajar takar beshi', [ABOVE]],
  ['কার বেতন ২০ হাজারের বেশি', [ABOVE]],
  ['payments under 20000 in november', [BELOW]],
  ['20000 er niche', [BELOW]],
  ['between 20 and 30 thousand', [SAME, ABOVE]],
])('“%s” holds %o', (text, held) => {
  const said = someLimit.form?.exec(text.normalize('NFKC'))?.[0] ?? ''
  expect(AMOUNTS.filter(limitSaid(said).holds)).toEqual(held)
})

// A bare amount, a count of payments, two years of four digits and a number of days must all stay
// unmatched.
test.each(['who earns 20400', 'more than 5 payments', 'payments from 2025 to 2026', 'over 60 days late'])(
  '“%s” is no limit on amounts',
  text => expect(someLimit.form?.exec(text)).toBeNull(),
)
