/*
 * Checks that everyday sentences about a lead are understood as a call, a note, a correction, a
 * meeting or a plain question. The company is opened once and shared by all tests, with Karim
 * Islam as the lead that they speak of. Each sentence is run on its own, without a thread, and no
 * test confirms what is offered.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  // Rafi Islam works here
  const lead = { name: 'Karim Islam', phone: '01711000001', channel: 'Referral' }
  await company.as('ayesha').rpc('leads.add', lead)
})
afterAll(() => company.close())

// Each row holds what is said, a part of the reply and a part of the events. Where two days are
// named, the one meant for the meeting counts: "Sunday is closed" still books Monday, 7 December,
// and "at 3" becomes 15:00.
test.each([
  ['did anybody ever visit Karim Islam?', 'the nearest that I know', 'never called'],
  ['Karim Islam has a new shop in Uttara', 'Write a note on Karim Islam', 'has a new shop in Uttara'],
  ['tell Karim Islam the office is closed on Sunday', 'only write to colleagues', '01711000001'],
  ['write a whatsapp to Karim Islam that the samples are ready', 'only write to colleagues', '01711000001'],
  ['Karim Islam bhai busy chilo, robibar 11 tay call dite bolse', 'Log a call with Karim Islam', 'Sun 6 Dec'],
  ['করিম ইসলামের ফোন বন্ধ', 'Log a call with Karim Islam', 'switched off'],
  ['remind me to send Karim Islam the quotation on Sunday', 'Add “send Karim Islam', 'Sun 6 Dec'],
  ['Karim Islam Tanvir ke dao', 'no access to Leads', 'Tanvir'],
  // just the number is wanted, and no note
  ['Karim Islam er malik er number ta dao', '', '01711000001'],
  ['করিম ইসলামের দোকানের নাম্বারটা দাও', '', '01711000001'],
  [
    'wrong number for Karim Islam, the right one is 01711 000002',
    'Correct the lead Karim Islam',
    '01711000002',
  ],
  ['Karim Islam’s email is karim@islam.example', 'Correct the lead Karim Islam', 'karim@islam.example'],
  ['Sunday is closed, book a meeting with Karim Islam on Monday at 3', 'Book a meeting', 'Mon 7 Dec, 15:00'],
  [
    'move the meeting with Karim Islam from Sunday to Monday at 3',
    'Book a meeting with Karim',
    'Mon 7 Dec, 15:00',
  ],
])('“%s” is about the lead', async (text, reply, detail) => {
  const told = await runVexo(company, 'ayesha', text)
  expect(told.reply.text).toContain(reply)
  // The events are searched as one text, so a detail is found wherever it stands, be it in a
  // title, a day or a phone number.
  expect(JSON.stringify(told.events)).toContain(detail)
})

test('nobody here reads what a customer with the same family name is to be told', async () => {
  // "Him" is the customer, so the colleague Rafi Islam must not be offered as the one to write to.
  const { events } = await runVexo(company, 'ayesha', 'Karim Islam called, tell him the sample is ready')
  expect(JSON.stringify(events)).not.toContain('Write to Rafi')
})
