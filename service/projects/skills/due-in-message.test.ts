/*
 * Checks how days are read out of sentences in English, Bangla and Bangla in Latin letters. The
 * first table is about messages, where a day counts only if the words make it the last one. The
 * second is about tasks, where the day is taken out of the title and told beside it. Both take the
 * same fixed day as today, so the results don't depend on when the tests run.
 */
import { expect, test } from 'vitest'
import { dueInMessage, withDueApart } from './due-in-message'

/**
 * So near the end of the year, “5 January” has to come out in 2027, and “Sunday” is the 27th.
 */
const FRIDAY = '2026-12-25'

// The day of writing decides what is meant, today whether it still counts. “By Sunday”, written on
// 10 December, is the 13th, which has passed; “tomorrow”, written on the 24th, is today and still
// counts.
test.each([
  ['Please get the boiler checked by Sunday', '2026-12-25', '2026-12-27'],
  ['Send the samples by tomorrow, please', '2026-12-24', '2026-12-25'],
  ['The rent is due 31 December.', '2026-12-20', '2026-12-31'],
  ['Robibar er moddhe boiler ta dekhe niyo', '2026-12-25', '2026-12-27'],
  ['রবিবারের মধ্যে বয়লারটা দেখান', '2026-12-25', '2026-12-27'],
  ['কাল সকালের মধ্যে মেশিনটা ঠিক করতে হবে', '2026-12-25', '2026-12-26'],
  ['Get it checked by Sunday', '2026-12-10', undefined],
  ['We met on Sunday. Can you count the cartons?', '2026-12-25', undefined],
  ['Bring 10 boxes by the gate', '2026-12-25', undefined],
])('“%s”, written on %s, is due %s', (text, written, due) => {
  // This hour is 11 in the morning in Bangladesh, so the date is the same there as in UTC.
  expect(dueInMessage(text, `${written}T05:00:00.000Z`, FRIDAY)).toBe(due)
})

test.each<[said: string, title: string, day?: string]>([
  ['call the buyer tomorrow at 9', 'call the buyer at 9', '2026-12-26'],
  ['pay the driver on 5 January at 4 pm', 'pay the driver at 4 pm', '2027-01-05'],
  ['the rent is due on 5 January', 'the rent is due', '2027-01-05'],
  ['the meeting is tomorrow at 3 pm', 'the meeting at 3 pm', '2026-12-26'],
  ['look at line 3 at 10', 'look at line 3 at 10'],
  ['call the mill about yarn at the end of the month', 'call the mill about yarn', '2026-12-31'],
  ['send the bank file tomorrow to the bank', 'send the bank file to the bank', '2026-12-26'],
  ['pay Konabari on 2 January 171000', 'pay Konabari 171000', '2027-01-02'],
  ['check the payments of November', 'check the payments of November'],
  ['check the November payments on Sunday', 'check the November payments', '2026-12-27'],
  ['raise her salary from February', 'raise her salary from February'],
  ['approve the salaries for December', 'approve the salaries for December'],
  ['december close korte', 'december close korte'],
  ['december e bank e jete', 'bank e jete', '2026-12-31'],
  ['জানুয়ারির অর্ডারের তালিকা বানানো', 'জানুয়ারির অর্ডারের তালিকা বানানো'],
  ['রবিবার তালিকা বানানো', 'তালিকা বানানো', '2026-12-27'],
  ['correct the punch on 23 December', 'correct the punch on 23 December'],
  ['নভেম্বরের পেমেন্ট চেক করা', 'নভেম্বরের পেমেন্ট চেক করা'],
  ['kalker report ta dekha', 'kalker report ta dekha'],
  ['call him after Sunday', 'call him after Sunday', '2026-12-27'],
])('of “%s”, “%s” is to be done by %s', (said, title, day) => {
  // Some Bangla letters can be written as one character or as two. Both sides are brought to one
  // form, or titles that look alike could differ.
  expect(withDueApart(said.normalize('NFKC'), FRIDAY)).toEqual({
    title: title.normalize('NFKC'),
    ...(day && { day }),
  })
})
