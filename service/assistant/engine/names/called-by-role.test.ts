/*
 * Sends messages as Rafi in a staffed company while Moriom's preferred name changes, and checks
 * whom the assistant would write to or offers to choose from. The company is opened once for the
 * whole run, so each case overwrites the preferred name that the one before it left.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import { runVexo } from '../../testing'

let company: StaffedCompany
let moriom: string
beforeAll(() => {
  company = openStaffedCompany()
  moriom = company.add({ name: 'Moriom Akter', role: 'member', managerId: company.ids.tanvir }).id
})
afterAll(() => company.close())

const [RAFI, MORIOM, TANVIR] = ['Rafi Islam', 'Moriom Akter', 'Tanvir Ahmed']

/** Whom a message is for, or who is offered. */
async function meant(text: string) {
  const { events } = await runVexo(company, 'rafi', text)
  return events.flatMap(event => {
    // A confirmation names its receivers under “To”, and a question offers them as option labels.
    // Other events add nothing, so a reply with neither gives an empty list.
    if (event.t === 'confirm') return (event.args ?? []).flatMap(({ k, v }) => (k === 'To' ? v : []))
    return event.t === 'ask'
      ? (event.questions ?? []).flatMap(one => one.options.map(({ label }) => label))
      : []
  })
}

test.each([
  // a name that somebody else bears is asked about, in either script
  ['রাফি', 'রাফিকে বলো স্টোর বন্ধ করতে', [RAFI, MORIOM]],
  ['তানভীর', 'তানভীরকে বলো স্টোর বন্ধ করতে', [TANVIR, MORIOM]],
  ['Tanvir', 'tell Tanvir to close the store', [TANVIR, MORIOM]],
  ['Tanvir Ahmed', 'tell Tanvir Ahmed to close the store', [TANVIR]],
  // a role is whoever holds it
  ['Boss', 'boss ke bolo ami oshustho', [TANVIR]],
  ['বস', 'বসকে বলো আমি অসুস্থ', [TANVIR]],
  ['My Manager', 'tell my manager that I am sick', [TANVIR]],
  // what only they are called is theirs
  ['Moni', 'tell Moni to close the store', [MORIOM]],
  ['Tara', 'tara ke bolo store bondho korte', [MORIOM]],
])('whoever calls themselves “%s”: “%s” is for %j', async (preferredName, text, people) => {
  await company.as('moriom').rpc('people.update', moriom, { preferredName })
  // Sorting both sides leaves the order of the offered people open, but somebody missing, added or
  // repeated still fails.
  expect((await meant(text)).toSorted()).toEqual(people.toSorted())
})

test.each(['HR', 'Owner', 'এইচআর', 'Line 3', 'Him'])('nobody gets messages as “%s”', async preferredName => {
  await company.as('moriom').rpc('people.update', moriom, { preferredName })
  // An empty list passes too: what counts is only that Moriom isn't reached by such a word.
  expect(await meant(`${preferredName.toLowerCase()} ke bolo ami chakri charbo`)).not.toContain(MORIOM)
})
