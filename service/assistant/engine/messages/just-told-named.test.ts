/*
 * Checks how withJustToldNamed puts the name of what a skill just told into a message that leaves
 * it out. Each row gives the answer, the typed words and the words expected; asRead wraps them in
 * a conversation and hands back the resulting `what`. Ayesha writes and Rafi reads throughout,
 * which decides between “my”, “your” and a name. The tables share one company, opened before them
 * and closed after.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import type { Said, Use } from '../engine'
import { withJustToldNamed } from './just-told-named'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const COURSE = '[Needle safety](training:2): 1 of 3 passed.\n\nStill to finish:\n- Rafi Islam\n- Lipi Akter'
/**
 * Two links, the project and its late item: “the other three” is expected to get the project's
 * name.
 */
const FLOOR =
  '[Open the sixth floor](projects:1): 1 late item.\n- Late: [PRO-5 Fire doors](projects:2), with Rafi Islam'
/**
 * Each item has its own person behind it, which lets a message to one of them mean a single item.
 */
const LATE =
  '2 items are late:\n- [PRO-5 Fire doors](projects:1): Rafi Islam\n- [QA-2 Stitches](projects:2): Lipi Akter'
const LICENCE = '- [Trade licence](documents:2): valid until **5 Aug 2027**'
/**
 * Two returns of different months, so “joma dite” alone can't tell which is meant and nothing may
 * be filled in.
 */
const RETURNS =
  '- [VAT return · Nov 2026](compliance:1): done\n- Still to do: [VAT return · Dec 2026](compliance:2): due Sun 17 Jan'
const SLIP = 'You got ৳20,400 in November, by your [Pay slip - Nov 2026](documents:1).'
const ORDER = '1 order:\n- [Order for Nordhem](projects:2): to be finished by Sun 7 Feb'

// The name takes the place of “it” where there is such a word. Otherwise it goes in front with a
// colon, behind “A reminder: ” if the message starts so, or joins a verb that lacks its object, as
// in “done with “Order for Nordhem””. Words that come back unchanged say enough by themselves,
// like “report ta kal pathate”, which has its own object. Undefined means that `what` was dropped,
// since no single thing fits. After Rafi's leave is approved, “it” becomes “your leave”, because
// he is the reader; Lipi's stays “Lipi’s leave”.
test.each([
  [COURSE, 'A reminder: finish it by Sunday', 'A reminder: finish “Needle safety” by Sunday'],
  [FLOOR, 'when the other three will come', 'when the other three will come (“Open the sixth floor”)'],
  [COURSE, 'robibarer moddhe sesh korte hobe', '“Needle safety”: robibarer moddhe sesh korte hobe'],
  ['Rafi has not passed [Needle safety](training:2) yet.', 'finish it today', 'finish “Needle safety” today'],
  [
    '2 documents expire:\n- [Trade licence](documents:1): 21 Jan\n- [Fire licence](documents:2): 25 Jan',
    'A reminder: renew them',
    'A reminder: renew “Trade licence” and “Fire licence”',
  ],
  ["Done: Approve Rafi Islam's leave.", 'I approved it', 'I approved your leave'],
  ["Done: Approve Lipi Akter's leave.", 'I approved it', 'I approved Lipi’s leave'],
  ['Done: Give PRO-7 to Lipi Akter.', 'she has it now', 'she has PRO-7 now'],
  [
    'Your leave:\n- [Tue 19 Jan 2027](time:2): casual leave, waits for an answer',
    'approve it',
    'approve my casual leave on Tue 19 Jan 2027',
  ],
  ['Nobody was late today.', 'I did it', undefined],
  [ORDER, 'if the cutting for it is done', 'if the cutting for “Order for Nordhem” is done'],
  [ORDER, 'when it ships', 'when “Order for Nordhem” ships'],
  [ORDER, 'the buyer wants it earlier', 'the buyer wants “Order for Nordhem” earlier'],
  [COURSE, 'A reminder: last date is 5 jan', 'A reminder: “Needle safety”: last date is 5 jan'],
  [COURSE, 'শেষ তারিখ ৫ জানুয়ারি', '“Needle safety”: শেষ তারিখ ৫ জানুয়ারি'],
  [ORDER, 'শনিবারের মধ্যে দিতে পারবে কিনা', '“Order for Nordhem”: শনিবারের মধ্যে দিতে পারবে কিনা'],
  [ORDER, 'aj bikaler moddhe courier kore dite', '“Order for Nordhem”: aj bikaler moddhe courier kore dite'],
  [ORDER, "when she'll be done", "when she'll be done with “Order for Nordhem”"],
  [ORDER, 'if he can finish by Sunday', 'if he can finish “Order for Nordhem” by Sunday'],
  [COURSE, 'আজকেই শেষ করতে', '“Needle safety”: আজকেই শেষ করতে'],
  [COURSE, 'kalker moddhe shuru korte', '“Needle safety”: kalker moddhe shuru korte'],
  [COURSE, 'aj lunch er por korte', '“Needle safety”: aj lunch er por korte'],
  [COURSE, 'সবাইকে বৃহস্পতিবারের মধ্যে শেষ করাতে', '“Needle safety”: সবাইকে বৃহস্পতিবারের মধ্যে শেষ করাতে'],
  [LICENCE, 'আজই নবায়নের আবেদন করতে', '“Trade licence”: আজই নবায়নের আবেদন করতে'],
  [LICENCE, 'notun ta joma dite', '“Trade licence”: notun ta joma dite'],
  [LICENCE, 'porte', '“Trade licence”: porte'],
  [LICENCE, 'kal eshe niye jete', '“Trade licence”: kal eshe niye jete'],
  [LICENCE, 'taratari lagbe', '“Trade licence”: taratari lagbe'],
  [ORDER, 'deadline barano jay kina', '“Order for Nordhem”: deadline barano jay kina'],
  [ORDER, 'এক সপ্তাহ পেছানো যায় কিনা', '“Order for Nordhem”: এক সপ্তাহ পেছানো যায় কিনা'],
  // nobody can hurry with what isn't named
  [ORDER, 'to hurry', '“Order for Nordhem”: to hurry'],
  [ORDER, 'কখন যাবে', '“Order for Nordhem”: কখন যাবে'],
  [ORDER, 'to start early tomorrow', 'to start early tomorrow'],
  [FLOOR, 'if they need help', 'if they need help'],
  [LICENCE, 'taratari dite, bank e lagbe', '“Trade licence”: taratari dite, bank e lagbe'],
  // which of them, and of which month, nobody said
  [RETURNS, 'joma dite', undefined],
  [SLIP, 'pathate', undefined],
  // what says it by itself
  [ORDER, 'amake phone dite', 'amake phone dite'],
  [ORDER, 'report ta kal pathate', 'report ta kal pathate'],
  [ORDER, 'দামটা পাঠাতে', 'দামটা পাঠাতে'],
  [ORDER, 'if it is possible to come early', 'if it is possible to come early'],
  [COURSE, 'finish the report and send it', 'finish the report and send it'],
  [COURSE, 'we start at 7', 'we start at 7'],
  [COURSE, 'sokal 7 tay shuru korte', 'sokal 7 tay shuru korte'],
  [COURSE, 'kal taratari ashte', 'kal taratari ashte'],
  [COURSE, 'nasta niye ashte', 'nasta niye ashte'],
  // a person or a page is nothing to finish: they are asked what it should say
  ['[Rafi Islam](people:1) is late.\n- Lipi Akter', 'finish it today', undefined],
  ['2 people are late. See [Attendance](time:1).', 'finish it today', undefined],
  ['2 people are late. See [Attendance](time:1).', 'kal pathate', undefined],
  ['[Rafi Islam](people:1) is late.\n- Lipi Akter', 'এই সপ্তাহেই করতে', undefined],
])('after “%s”, “%s” reads as %j', (text, what, read) => {
  // A second reader is set for this whole table, so no row here can lean on the item belonging to
  // one reader alone.
  expect(asRead(text, what, { others: 'Lipi Akter' })).toBe(read)
})

// Both items are late, but the message goes to Rafi only, and his name stands behind PRO-5. QA-2
// is Lipi's and must not turn up in what he reads. The Bangla row expects the same, with ওটা
// replaced where it stands.
test.each([
  ['finish it by tomorrow', 'finish “PRO-5 Fire doors” by tomorrow'],
  ['কালকের মধ্যে ওটা শেষ করতে', 'কালকের মধ্যে “PRO-5 Fire doors” শেষ করতে'],
])('of what several people have to do, “%s” names only its one reader’s', (what, read) => {
  expect(asRead(LATE, what)).toBe(read)
})

/**
 * Leaving out `toOthers` makes Rafi the only reader; the table above passes Lipi as well.
 */
function asRead(text: string, what: string, toOthers: { others?: string } = {}) {
  const { values } = company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    // The skill's answer has to be second to last, right before the sentence that asks for the
    // message, to count as just told.
    const messages: Said[] = [
      { who: 'person', text: 'who has not done it' },
      { who: 'skill', use: 'one', text },
      { who: 'person', text: 'tell them' },
    ]
    const values = { who: 'Rafi Islam', ...toOthers, what }
    const wish: Use = { id: '1', skill: 'message_send', values }
    // The call is made in Ayesha's name, so a leave listed as “Your leave” is hers and becomes “my
    // casual leave” in the message.
    return withJustToldNamed(call.inNameOf(me), { messages, skills: call.modules.skills }, wish)
  })
  // Undefined once the message was dropped, which the tables expect where the sender should be
  // asked.
  return values.what
}
