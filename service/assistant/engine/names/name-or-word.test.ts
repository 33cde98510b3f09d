/*
 * Sends whole sentences through `think` and checks which colleagues the request ends up naming.
 * All cases share one company, opened before the first and closed after the last, and they only
 * read from it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import { think } from '../thinking'

let company: StaffedCompany
// Each of these names holds an everyday word: baki is what is left, din a day, bill an invoice.
beforeAll(() => {
  company = openStaffedCompany()
  for (const name of ['Abdul Baki', 'Din Islam', 'Bill Gomes']) company.add({ name, role: 'member' })
})
afterAll(() => company.close())

const BAKI = ['Abdul Baki']
const DIN = ['Din Islam']

test.each([
  // what is left, and days
  ['amar koto din chuti baki ache', []],
  ['Amar Koto Din Chuti Baki', []],
  ['kaj ki ki baki ache amar', []],
  ['koto invoice baki', []],
  ['joining kar kar baki', []],
  ['baki ke ke ashbe', []],
  ['baki ki ache', []],
  ['2 din er chuti chai', []],
  ['ajker din er kaj ki', []],
  ['din er shift e ke ke ache', []],
  ['is bill paid', []],
  ['আমার কত দিন ছুটি বাকি', []],
  // somebody
  ['baki er phone number koto', BAKI],
  ['bakir phone number koto', BAKI],
  ['baki ke bolo kal ashte', BAKI],
  ['is baki in today', BAKI],
  ['a task for baki', BAKI],
  ['বাকিকে বলো কাল আসতে', BAKI],
  ['din ki ajke aschilo', DIN],
  ['din kobe theke kaj kore', DIN],
  ['din er chuti koto baki', DIN],
  ['din islam er salary koto', DIN],
  ['what does Din do', DIN],
  ["din's leave", DIN],
  ['দিনের ফোন নম্বর কত', DIN],
  ['is Bill in today', ['Bill Gomes']],
])('“%s” names %j', (text, named) => {
  // The single message is both the whole conversation and the question, so no earlier turn can
  // supply a person.
  const people = company.inside(office => {
    const call = office.inNameOf(office.modules.members.byEmail(office, 'ayesha@meghna.test') as Member)
    const asked = { who: 'person' as const, text }
    return think(call, { messages: [asked], skills: call.modules.skills }, asked).request.people
  })
  // Typed “baki” has to come back as the full “Abdul Baki”, with nobody else beside it.
  expect(people.map(one => one.text)).toEqual(named)
})
