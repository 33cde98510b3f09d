/*
 * Checks that a title before a name, in either script and even another than the stored one, still
 * leads to the right person. All cases share one company, filled once with four members whose
 * stored names carry titles themselves.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  for (const name of ['মোঃ জামাল উদ্দিন', 'Md. Shahin Alam', 'Engr. Mizanur Rahman', 'Mst. Moriom Begum'])
    company.add({ name, role: 'member' })
})
afterAll(() => company.close())

/**
 * Gathers the “To” values of all confirm events in the order they came, and gives an empty list
 * where nothing is to be confirmed.
 */
const readersOf = ({ events }: Awaited<ReturnType<typeof runVexo>>) =>
  events.flatMap(event =>
    event.t === 'confirm' ? (event.args ?? []).flatMap(({ k, v }) => (k === 'To' ? v : [])) : [],
  )

const SHAHIN = 'Md. Shahin Alam'
const JAMAL = 'মোঃ জামাল উদ্দিন'
const MIZAN = 'Engr. Mizanur Rahman'
test.each([
  ['মোঃ শাহীনকে বলেন স্টোর বন্ধ করতে', SHAHIN],
  ['মো: শাহীনকে বলেন স্টোর বন্ধ করতে', SHAHIN],
  ['জনাব শাহীনকে বলেন স্টোর বন্ধ করতে', SHAHIN],
  ['tell Dr. Shahin to close the store', SHAHIN],
  ['tell Mohammad Shahin to close the store', SHAHIN],
  ['send a message to Md. Shahin: close the store', SHAHIN],
  ['মো. জামালকে বলেন স্টোর বন্ধ করতে', JAMAL],
  ['janab jamal ke bolo store bondho korte', JAMAL],
  ['Line 4 is down, tell Engr. Mizan', MIZAN],
  ['tell Md. Shahin and Engr. Mizan to close the store', SHAHIN, MIZAN],
  // nobody here is called so, whatever others have before their names
  ['মোঃ কুদ্দুসকে বলেন স্টোর বন্ধ করতে'],
])('“%s” is for %s', async (text, ...readers) => {
  // The order of two readers counts, and a row without readers demands an empty list.
  expect(readersOf(await runVexo(company, 'ayesha', text))).toEqual(readers)
})

test('the dot behind a title ends no sentence', async () => {
  // If the dot ended the sentence, “Moriom's leave” would be cut off from “approve”.
  const { reply } = await runVexo(company, 'ayesha', "approve Mst. Moriom's leave")
  expect(reply.text).toContain('No leave of Mst. Moriom Begum')
})
