/*
 * Runs `goesOnWithTalk` over short messages in English and in Bangla, typed in either script, with
 * one table that must give true and one that must give false. All cases share a company opened
 * once beforehand and closed at the end, and each is asked in the name of one member, since names
 * and days are read through that call.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import { goesOnWithTalk } from './goes-on-with-talk'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const goesOn = (what: string) =>
  company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    return goesOnWithTalk(call.inNameOf(me), what)
  })

test.each([
  ...['take samples', 'we need four more operators', 'I want to join', 'can I have the receipts, please?'],
  ...[
    'cake anaben',
    'bank e taka rakhben',
    'robibar amar sathe boshben',
    'courier e diyeche kina',
    'আমি ছিলাম',
  ],
])('“%s” needs what was asked before', what => {
  expect(goesOn(what)).toBe(true)
})

// Different rules turn these down: “call me” is between two people, “the courier comes at 2” says
// what a thing does, and the interview has a colon after its name.
test.each([
  ...[
    'lunch is ready',
    'the courier comes at 2',
    'if the machine is ready',
    'call me',
    'I need her at line 3',
  ],
  ...['MER-5 is too much for me', 'the interview on Sat 6 Feb, 10:00: be there', 'finish “Needle safety”'],
  ...['suta shesh hoye gese', 'amar bkash number change hoise', 'line 3 er jonno 4 jon operator lagbe'],
  ...['ami aste parbo na kal', 'ami asbo na', 'ami kal jabo na', 'আমি কাল যাব না', 'amar jor', "I won't be in"],
  ...['bonus kobe?', 'বাস নষ্ট হয়েছিল', 'bring the red thread and the small scissors from the store'],
])('“%s” tells of something itself', what => {
  expect(goesOn(what)).toBe(false)
})
