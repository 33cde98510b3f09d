/*
 * Fixes the wording of amounts for letters, which start from typed text, and for pay slips, which
 * start from numbers.
 */
import { expect, test } from 'vitest'
import { payAmountWords, takaInWords } from './taka-words'

// Paisa are rounded first, so 1,23,456.50 ends in Fifty-Seven and 0.4 becomes nothing. 1999 crore
// reads in hundreds here, unlike on a pay slip.
test.each([
  ['85000', 'Taka Eighty-Five Thousand only'],
  ['1,23,456.50', 'Taka One Lakh Twenty-Three Thousand Four Hundred Fifty-Seven only'],
  ['BDT 1,00,00,000', 'Taka One Crore only'],
  ['৳৮৫,০০০', 'Taka Eighty-Five Thousand only'],
  ['1.5 lakh', 'Taka One Lakh Fifty Thousand only'],
  ['19990000105', 'Taka Nineteen Hundred Ninety-Nine Crore One Hundred Five only'],
  ['-20', 'Taka Twenty only'],
  ['0.4', ''],
  ['', ''],
  ['to be agreed', ''],
])('a letter reads %s as "%s"', (amount, words) => expect(takaInWords(amount)).toBe(words))

// The sign is dropped, half a taka rounds up, and zero is said rather than left out.
test.each([
  [123_456, 'Taka one lakh twenty-three thousand four hundred fifty-six only'],
  [10_000_000, 'Taka one crore only'],
  [4567.5, 'Taka four thousand five hundred sixty-eight only'],
  [-19_990_000_000, 'Taka one thousand nine hundred ninety-nine crore only'],
  [0, 'Taka zero only'],
])('a pay slip reads %d as "%s"', (amount, words) => expect(payAmountWords(amount)).toBe(words))
