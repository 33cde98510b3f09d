/*
 * Sends messages whose reader is marked with -re, or with plain “tell”, through the whole
 * assistant and compares the confirmation it asks for. The members are added first because an
 * ending -re is only read as -ke after somebody who can be found by name.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  for (const name of ['Moriom Begum', 'Hasina Banu', 'Bashir Ahmed']) company.add({ name, role: 'member' })
})
afterAll(() => company.close())

test.each([
  ['মরিয়মরে একটা মেসেজ দাও যে মিটিং ৩টায়', 'Moriom Begum', 'মিটিং ৩টায়'],
  ['hasinare ekta message dao je meeting 3tay', 'Hasina Banu', 'Meeting 3tay'],
  // these end so by themselves
  ['হাসিনারে বলো বাজারে যেতে', 'Hasina Banu', 'বাজারে যাবেন'],
  ['tell Hasina to come here before 3', 'Hasina Banu', 'Come here before 3.'],
])('“%s” is for %s', async (text, reader, message) => {
  const { events } = await runVexo(company, 'ayesha', text)
  const args = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  // Exactly two values in this order, reader then message; without a confirmation the list is
  // empty and the test fails. Both sides are normalized because one Bangla letter can be encoded
  // in several ways.
  expect(args.map(({ v }) => v.normalize('NFC'))).toEqual([reader, message.normalize('NFC')])
})
