/*
 * Checks that months spelled by sound come back in one spelling, with Latin endings dropped and
 * Bangla ones kept.
 */
import { expect, test } from 'vitest'
import { withMonthsSpelled } from './months-spelled'

// A row with undefined expects its own text back unchanged.
test.each([
  ['অগাস্টে কত লাভ হয়েছে', 'আগস্টে কত লাভ হয়েছে'],
  ['অক্টবরের ভাড়া, সেপ্টেম্ভরে', 'অক্টোবরের ভাড়া, সেপ্টেম্বরে'],
  ['augoste koto labh, julaite, julaiter', 'august koto labh, july, july'],
  ['nobembore ke ke absent, octoborer beton', 'november ke ke absent, october beton'],
  ['জানুয়ারী মাসে', 'জানুয়ারি মাসে'],
  // words that are no months, and months as they are
  ['janar jonno august octobere agami marchent', undefined],
])('“%s”', (typed, read = typed) => {
  expect(withMonthsSpelled(typed.normalize('NFKC'))).toBe(read.normalize('NFKC'))
})
