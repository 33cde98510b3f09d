/*
 * Checks how an order is narrowed down before anybody is written to: who is taken out of it,
 * whether somebody is left out whom nobody can identify, and how a short correction changes the
 * text of a message. The first two are read inside one company, opened once and shared by all
 * rows. The third needs no company, only a clock.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import { leavesOutSomebody, notWrittenTo } from './not-for'
import { withRight } from './text-corrected'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

// Each row holds what was typed, the order that should remain, and then those left out. “tell
// them, except rafi and lipi, to see me” loses the whole phrase with its commas and yields two
// ids. Where both texts are the same and no name follows, the order must come back as typed, with
// nobody left out.
test.each<[string, string, ...('rafi' | 'lipi')[]]>([
  ['tell them to see me, except rafi', 'tell them to see me', 'rafi'],
  ['tell them, except rafi and lipi, to see me', 'tell them to see me', 'rafi', 'lipi'],
  ['remind them, but not rafi', 'remind them', 'rafi'],
  ['write to them: please be on time (not to lipi)', 'write to them: please be on time', 'lipi'],
  ['tell everybody but lipi that we close at 3', 'tell everybody that we close at 3', 'lipi'],
  ['tell nila but not rafi that we are late', 'tell nila that we are late', 'rafi'],
  ['tell them to see me, minus rafi', 'tell them to see me', 'rafi'],
  ['send a message to the managers without lipi: we move', 'send a message to the managers: we move', 'lipi'],
  ['taderke bolo, rafi ke na: kal ashte', 'taderke bolo: kal ashte', 'rafi'],
  ['rafi chara taderke bolo kal ashte', 'taderke bolo kal ashte', 'rafi'],
  ['taderke bolo kal ashte, rafi ke na', 'taderke bolo kal ashte', 'rafi'],
  ['রাফি বাদে সবাইকে বলো কাল আসতে', 'সবাইকে বলো কাল আসতে', 'rafi'],
  // that is what they are to read, or no message at all
  ...[
    'tell them everybody can go home except rafi',
    'tell them to ask for nila, not rafi',
    'tell nila to call the operators, but not rafi',
    'tell them we are open every day except friday',
    'approve all leave except rafi',
    'amake bolo rafi chara ke ke late',
  ].map(text => [text, text] as [string, string]),
])('“%s” is the order “%s”', (typed, order, ...leftOut) => {
  const read = company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    return notWrittenTo(call.inNameOf(me), typed)
  })
  // A Bangla letter such as “য়” can be one code point or two, so both sides are normalized and
  // only the wording counts.
  expect(read.text.normalize('NFC')).toBe(order.normalize('NFC'))
  // The ids come as a set in the order they were found, which doesn't matter here, so both lists
  // are sorted.
  expect([...read.leftOut].toSorted()).toEqual(leftOut.map(who => company.ids[who]).toSorted())
})

// In Bangla the exception must follow a comma or a similar mark and end the order. “, new operator
// der bade” has three words before “bade”, within the four allowed; “mask chara” stands in
// mid-sentence and tells how to come.
test.each([
  ['sobaike bolo kal 8 tay ashte, new operator der bade', true],
  ['সবাইকে বলো কাল ৮টায় আসতে, অপারেটরদের বাদে', true],
  ['tell everybody to come at 8, except the new ones', true],
  ['sobaike bolo mask chara na ashte', false],
])('whether “%s” leaves out somebody whom nobody can tell: %s', (order, isOut) => {
  expect(company.inside(call => leavesOutSomebody(call, order))).toBe(isOut)
})

// A correction must fit one figure or day of its own kind. A bare “5” keeps the “pm” of “4pm”, and
// 7:45 takes on the script of the text it enters.
test.each([
  ['the price is 4.20 dollars', "it's 4.50", 'the price is 4.50 dollars'],
  ['the meeting moved to 4pm tomorrow', '5pm', 'the meeting moved to 5pm tomorrow'],
  ['the meeting moved to 4pm tomorrow', '5', 'the meeting moved to 5pm tomorrow'],
  ['the meeting is on monday', 'on tuesday', 'the meeting is on tuesday'],
  ['kal chuti', 'porshu', 'porshu chuti'],
  ['come before 8 tomorrow', 'write 7:45', 'come before 7:45 tomorrow'],
  ['kal 8tar age jeno ashe', '7ta 45', 'kal 7ta 45 er age jeno ashe'],
  ['kal 8tar age jeno ashe', '৭টা ৪৫ লেখো', 'kal 7ta 45 er age jeno ashe'],
  ['কাল ৮টার আগে যেন আসে', '7:45', 'কাল ৭টা ৪৫ এর আগে যেন আসে'],
  ['kal 8tay ashben', '7ta', 'kal 7tay ashben'],
  // which figure, or what else, nobody can tell
  ['bring 8 cartons', '7:45', undefined],
  ['500 pieces at 4.20 dollars', '4.50', undefined],
  ['the price is 4.20 dollars', '5pm', undefined],
  ['come at 4pm', '20 dollars', undefined],
  ['the fabric is late', 'the trims', undefined],
])('“%s”, corrected by “%s”, is “%s”', (text, right, corrected) => {
  // With a fixed today, words such as “kal” and “monday” don't depend on when the tests run.
  const clock = { today: '2026-12-01', weekStart: (day: string) => day, isOpen: () => true }
  // Undefined passes through the optional calls, so a refused correction is compared and doesn't
  // throw.
  expect(withRight(text, right, clock)?.normalize('NFKC')).toBe(corrected?.normalize('NFKC'))
})
