/*
 * Runs `noteOf` over whole sentences in English, romanised Bangla and Bangla script, and compares
 * what is left of each.
 */
import { expect, test } from 'vitest'
import { noteOf } from './entry-note'

test.each([
  ['paid 3200 cash to the courier today for the samples, book it under delivery', 'Courier for the samples'],
  ['book 2,300 for tea and snacks, paid yesterday from the cash box', 'Tea and snacks'],
  ['we bought 5 chairs for the sample room, 12,000 from the bank, put it in', '5 chairs for the sample room'],
  ['ami aj 650 taka cng bhara disi bank e jaite, kharoch ta likhe rakho', 'Cng bhara bank e jaite'],
  [
    'put in the books: paid City Power 85,000 yesterday by bank, jan electricity bill',
    'Jan electricity bill',
  ],
  ['আজ ৮০০ টাকা রিকশা ভাড়া দিয়েছি ব্যাংকে যেতে, খরচটা লিখে রাখো', 'রিকশা ভাড়া ব্যাংকে যেতে'],
  ['put in 3,200 taka for courier paid in cash yesterday', 'Courier'],
  ['rubel bhai re 5000 tk advance dilam cash e, khatay tulen', 'Advance'],
])('of “%s”, others read “%s”', (said, note) => {
  // A fixed day keeps “yesterday” independent of the clock.
  const known = { today: '2027-02-04', named: ['Cash box', 'City Power', 'Rubel'] }
  // Both sides are normalised, as a letter such as য় can be one code point or two, which look
  // alike but differ for `toBe`.
  expect(noteOf(said, known).normalize('NFKC')).toBe(note.normalize('NFKC'))
})
