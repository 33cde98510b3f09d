import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  company.add({
    name: 'Sumi Akter',
    email: 'sumi.akter@meghna.test',
    role: 'member',
    jobTitle: 'Quality inspector',
  })
  company.add({ name: 'Sumi Rani Das', role: 'member', jobTitle: 'Sewing operator' })
})
afterAll(() => company.close())

/** Who a message is for at the end, of those that still wait. */
async function readers(texts: string[]) {
  let thread: string | undefined
  let to: string[] = []
  for (const text of texts) {
    const run = await runVexo(company, 'ayesha', thread ? { thread, text } : text)
    thread = run.thread
    to = run.events.flatMap(event =>
      event.t === 'confirm' ? (event.args ?? []).flatMap(({ k, v }) => (k === 'To' ? v : [])) : [],
    )
  }
  return to
}

const [AKTER, DAS] = ['Sumi Akter', 'Sumi Rani Das']
test.each([
  [['the one in sewing'], DAS],
  [['the inspector'], AKTER],
  [['সেলাইয়ের জন'], DAS],
  [['jeta quality te'], AKTER],
  [['2'], DAS],
  [['2 number ta'], DAS],
  [['প্রথম জন'], AKTER],
  [['not Sumi Akter'], DAS],
  [['দ্বিতীয় জন না'], AKTER],
  [['the first one', 'no, the other one'], DAS],
  [['the first one', 'and the other one'], DAS],
  [['both'], AKTER, DAS],
  [['duijonke'], AKTER, DAS],
  // more than the inspector is no answer
  [['who is on leave today']],
])('asked which Sumi, %j is %s', async (answers, ...expected) => {
  expect(await readers(['tell Sumi to come at 7', ...answers])).toEqual(expected)
})

test('the other one is asked about in the same way', async () => {
  const { thread } = await runVexo(company, 'ayesha', "what is Sumi's phone number?")
  await runVexo(company, 'ayesha', { thread, text: 'the one in sewing' })
  const run = await runVexo(company, 'ayesha', { thread, text: 'and the other one?' })
  expect(answeredBy(company, run)).toHaveLength(1)
  expect(run.reply.text).toContain(AKTER)
})
