/*
 * Table tests for two text functions: one settles a sentence in which the writer corrects a figure
 * himself, the other puts a later correction into a sentence typed earlier. Rows mix English,
 * Bangla in Latin letters and Bangla script, and undefined stands for a correction that must be
 * refused rather than guessed. No company is opened; the clock is a bare object with a fixed date.
 */
import { expect, test } from 'vitest'
import type { Clock } from '../days/named-days'
import { asLastSaid, withRight } from './text-corrected'

// The rows spread in at the end must come back unchanged. A question mark stops the replacement, a
// word such as "line" right before the first figure makes it a number of something, and "gate 2: 7
// no 8" has three figures where exactly two are needed.
test.each([
  ['come 7 no 8', 'come 8'],
  ['kal 7 tay na 8 tay ashte', 'kal 8 tay ashte'],
  ['come at 7pm, sorry 8pm', 'come at 8pm'],
  ['৭টায় না ৮টায় আসবা', '৮টায় আসবা'],
  ...['line 7 no 8 machine', 'line 7 no 8', '7 tay na 8 tay?', 'gate 2: 7 no 8'].map(text => [text, text]),
])('“%s” says “%s”', (typed, meant) => {
  // Bangla letters such as য় can be stored as one code point or two. The patterns are built in
  // NFKC, so both sides are brought to it; otherwise text that looks equal would differ.
  expect(asLastSaid(typed.normalize('NFKC'))).toBe(meant.normalize('NFKC'))
})

test.each([
  ['the discount is 10%', '12%', 'the discount is 12%'],
  ['the discount is 10%', '12', 'the discount is 12%'],
  ['the price is 10', '$12', 'the price is $12'],
  ['the target is 110 pieces', '120%', undefined],
  ['the price is 5$', '5€', undefined],
  ['we need 12 machines on line 4', '15 machines', 'we need 15 machines on line 4'],
  ['we need 12 machines on line 4', 'line 5', 'we need 12 machines on line 5'],
  ['we need 12 machines on line 4', '5', undefined],
  // the nearest hour that it can be
  ['come at 4pm', '5', 'come at 5pm'],
  ['the truck comes at 11am', '12', 'the truck comes at 12pm'],
  ['come at 10 am', '2', 'come at 2 pm'],
  // what was to be at night still is
  ['it starts tomorrow night at 8', 'Sunday', 'it starts Sunday night at 8'],
  ['it starts tomorrow night at 8', 'Sunday morning', 'it starts Sunday morning at 8'],
  ['we load it tonight at 9', 'Sunday', 'we load it Sunday night at 9'],
  ['kal bikal 4 tay ashte', 'robibar', 'robibar bikal 4 tay ashte'],
  ['কাল রাত ৮টায় আসবেন', 'রবিবার', 'রবিবার রাত ৮টায় আসবেন'],
  ['come at 7 on Saturday', 'half past 7', 'come at half past 7 on Saturday'],
  ['শনিবার সকাল ৭টায় আসবেন', 'সাড়ে ৭টায়', 'শনিবার সকাল সাড়ে ৭টায় আসবেন'],
  ['shonibar sokal 8 tay ashben', 'bikal 4 tay', 'shonibar bikal 4 tay ashben'],
  ['come tomorrow at 8', 'Saturday at 9', 'come Saturday at 9'],
  ['stay till 8 today', 'only till 7', 'stay till 7 today'],
  // as the rest is written
  ['send the report by Wednesday', 'বৃহস্পতিবার', 'send the report by Thursday'],
  ['send the report by Wednesday', 'kal sokaler moddhe', 'send the report by tomorrow morning'],
  ['call me today', 'kal', 'call me tomorrow'],
  ['file it before Sunday', 'make it Monday', 'file it before Monday'],
  ['file it before Sunday', 'after Monday', undefined],
  ['রিপোর্ট বুধবার দিতে', 'brihospotibar', 'রিপোর্ট বৃহস্পতিবার দিতে'],
  ['রিপোর্ট আজকের মধ্যে দিতে', 'কাল সকালের মধ্যে', 'রিপোর্ট কাল সকালের মধ্যে দিতে'],
  ['রিপোর্ট আজকের মধ্যে দিতে', 'কাল', 'রিপোর্ট কালকের মধ্যে দিতে'],
  ['report budhbarer moddhe dite', 'na brihospotibar', 'report brihospotibarer moddhe dite'],
  ['report budhbar dite', 'বৃহস্পতিবার', 'report brihospotibar dite'],
  ['kal shokale ashte', 'porshu', 'porshu shokale ashte'],
])('in “%s”, “%s” makes it “%s”', (text, right, anew) => {
  const [typed, said] = [text, right].map(one => one.normalize('NFKC'))
  expect(withRight(typed ?? '', said ?? '', { today: '2026-12-02' } as Clock)).toBe(anew?.normalize('NFKC'))
})
