/*
 * Checks that a follow-up question is answered about the customer or supplier that the answer
 * before it named. The books of one company are filled once with two sales and two payments, and
 * every row reads from them. A row plays its questions in order as one conversation, and only the
 * last reply is matched.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { EntryCard } from '../model/money/entry'
import type { IntentId } from '../model/money/intents'
import { poisha } from '../model/poisha'
import { addPlace, openBooks } from './money/testing'
import { openStaffedCompany, runVexo, type StaffedCompany } from './testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  await openBooks(company)
  const place_id = await addPlace(company)
  const record = (intent: IntentId, taka: number, card: Partial<EntryCard>, day: string) =>
    rpc('acc.quick.post', intent, { place_id, amount_p: poisha(taka * 100), ...card }, day, { ref: '' })
  const party = async (name: string, role: 'customer' | 'supplier') =>
    (await rpc('acc.party.add', { name, role })).id
  // 700 against 300 is what makes Jamuna Stores the biggest customer; equal sums would leave that
  // question without one right answer.
  for (const [name, taka] of [
    ['Jamuna Stores', 700],
    ['Nakshi Bazar', 300],
  ] as const)
    await record('sale', taka, { party_id: await party(name, 'customer'), account_id: '4010' }, '2026-11-12')
  const power = await party('Gazipur Power Supply', 'supplier')
  // The later payment is posted first. “Last” must therefore go by the day and give 18 Nov, and
  // the one before it 18 Oct with ৳2,000, whatever the order of entry.
  for (const [taka, day] of [
    [3000, '2026-11-18'],
    [2000, '2026-10-18'],
  ] as const)
    await record('cost', taka, { party_id: power, account_id: '6030' }, day)
})
afterAll(() => company.close())

async function lastOf(texts: string[]) {
  let answer = ''
  let thread: string | undefined
  for (const text of texts) {
    // The first question has no thread yet, so the key is left out altogether. Each later one
    // carries the thread its predecessor returned, without which it would have nothing to refer
    // back to.
    const run = await runVexo(company, 'ayesha', { text, ...(thread && { thread }) })
    thread = run.thread
    answer = run.reply.text
  }
  return answer
}

const [BIGGEST, TOP, SUPPLIER] = [
  'who is our biggest customer',
  'who are our top customers',
  'who is our biggest supplier',
]
test.each([
  // the one they asked for, though others are listed below it
  [[BIGGEST, 'do they pay on time?'], /Jamuna Stores and the company/],
  [['boro customer ke', 'tader kache koto pabo'], /Jamuna Stores and the company/],
  [[SUPPLIER, 'last kobe taka disi'], /Gazipur Power Supply and the company(.|\n)*18 Nov 2026/],
  [['when did we last pay gazipur power supply', 'tar ager ta'], /^That is 18 Oct 2026, .*৳2,000/],
  // of several, each of them stands there
  [[TOP, 'what did we sell them in november'], /\n- Jamuna Stores: ৳700\n- Nakshi Bazar: ৳300$/],
  // nothing new is asked for, so it is still electricity
  [
    ['what did we spend on electricity in november', 'for whom?'],
    /^The company spent \*\*৳3,000\*\* on elec/,
  ],
])('%j is about whom the answer before told of', async (texts, answer) => {
  expect(await lastOf(texts)).toMatch(answer)
})
