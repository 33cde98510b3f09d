/*
 * Checks that a sentence in which somebody corrects themselves is read as if only the last wording
 * had been typed. The tables run against one staffed company, opened before the first row and
 * closed after the last, since names and days are read through its call.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import { withSlipsRight } from './slips-put-right'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

// The rows mapped to [text, text] have to come back unchanged. In "12 pieces of lot 7 are short,
// no 5", the 5 doesn't replace the 7: more than one word stands between the 7 and the comma, and
// another figure, 12, comes before it.
test.each([
  ['casual leave from 4 to 6 January, sorry, 5 to 7', 'casual leave from 5 to 7 January'],
  ['casual leave for 5 to 7 January, no wait, 6 to 8', 'casual leave for 6 to 8 January'],
  ['casual leave 4 to 6 January, sorry, until the 7th', 'casual leave 4 to 7th January'],
  ['casual leave on Sunday, no wait Monday and Tuesday', 'casual leave on Monday and Tuesday'],
  ['casual chuti lagbe 4 theke 6 january, thuri, 5 theke 7', 'casual chuti lagbe 5 theke 7 january'],
  ['৪ থেকে ৬ জানুয়ারি ছুটি লাগবে, না মানে ৫ থেকে ৭', '৫ থেকে ৭ জানুয়ারি ছুটি লাগবে'],
  ['order 500 needles, no 600, by Sunday, sorry Monday', 'order 600 needles, by Monday'],
  ['500 sui order korte hobe, na na 600', '600 sui order korte hobe'],
  ['robibar 5 ta machine anbe, na na 6 ta', 'robibar 6 ta machine anbe'],
  ['tell mizan machine 7 is broken, no, machine 9', 'tell mizan machine 9 is broken'],
  ['remind me at 5, sorry 6, to call Rahman', 'remind me at 6, to call Rahman'],
  ['tell Sumi to come at 8 tomorrow, no wait 7:30', 'tell Sumi to come at 7:30 tomorrow'],
  ['kal 8 tay ashte, na na 7:30 e', 'kal 7:30 e ashte'],
  ['water is off from 2 to 4 tomorrow, sorry, on Saturday', 'water is off from 2 to 4 on Saturday'],
  ['from Sunday to Tuesday, sorry, Wednesday', 'from Sunday to Wednesday'],
  // asked rather than wished
  ['who is off tomorrow... i mean Sunday', 'who is off Sunday'],
  ['kal ke chuti te? mane robibar', 'robibar ke chuti te'],
  ['kalke... na robibar ke ke nai', 'robibar ke ke nai'],
  // another sentence, or another thing
  ...[
    'come on Sunday, sorry, Monday is a holiday',
    'leave on 5 January, sorry for the late notice',
    'check no 5, no 6 and no 7 machines',
    '12 pieces of lot 7 are short, no 5',
  ].map(text => [text, text]),
])('“%s” is meant as “%s”', (typed, meant) => {
  const read = company.inside(call => withSlipsRight(call, typed))
  // A letter such as য় can be typed as one code point or as two, so both sides are brought to the
  // same form first.
  expect(read.normalize('NFC')).toBe(meant?.normalize('NFC'))
})
