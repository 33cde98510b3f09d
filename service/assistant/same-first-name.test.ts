/*
 * Checks how the assistant tells people with the same first name apart. The setup adds two Sumis,
 * and a second Rafi beside Rafi Islam. The tests name one of them loosely, answer the question
 * that comes back, and then look at the To line of the cards, since a title like “Write to Sumi”
 * doesn't show which one is meant.
 */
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
  company.add({ name: 'Rafi Kabir', email: 'rafi.kabir@meghna.test', role: 'member' })
})
afterAll(() => company.close())

/** Who a message is for at the end, of those that still wait. */
async function readers(texts: string[]) {
  let thread: string | undefined
  let to: string[] = []
  for (const text of texts) {
    const run = await runVexo(company, 'ayesha', thread ? { thread, text } : text)
    thread = run.thread
    // Replaced on each turn, and empty when the last answer has no message card.
    to = run.events.flatMap(event =>
      event.t === 'confirm' ? (event.args ?? []).flatMap(({ k, v }) => (k === 'To' ? v : [])) : [],
    )
  }
  return to
}

const [AKTER, DAS] = ['Sumi Akter', 'Sumi Rani Das']
// What follows the answers in a row is who the last answer writes to. The Sumis are offered with
// Akter first, so “2” is Das, and “not the second” is Akter. “And the other one” expects Das
// alone, because the card for the first was on the turn before. The last row expects nobody.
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

// The one in sewing is Das, so the other one is Akter, and the question about the phone number
// carries over to her.
test('the other one is asked about in the same way', async () => {
  const { thread } = await runVexo(company, 'ayesha', "what is Sumi's phone number?")
  await runVexo(company, 'ayesha', { thread, text: 'the one in sewing' })
  const run = await runVexo(company, 'ayesha', { thread, text: 'and the other one?' })
  expect(answeredBy(company, run)).toHaveLength(1)
  expect(run.reply.text).toContain(AKTER)
})

// The yes sends the message first, so the correction has something to undo. The undo card must
// come before the new one, and only the second is checked for its reader.
test.each([
  'sorry the other sumi',
  'wrong sumi',
  'it was for the other Sumi',
  'onno sumi ke',
  'না, অন্য সুমিকে',
])('sent to one Sumi, “%s” takes it back and writes to the other', async text => {
  const { thread, reply } = await runVexo(company, 'ayesha', 'tell Sumi Akter to come at 7')
  await runVexo(company, 'ayesha', { thread, confirm: { ids: reply.confirms, yes: true } })
  const { events } = await runVexo(company, 'ayesha', { thread, text })
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(cards.map(({ title }) => title)).toEqual(['Undo: Write to Sumi', 'Write to Sumi'])
  expect(cards[1]?.args).toContainEqual({ k: 'To', v: DAS })
})

const [ISLAM, KABIR] = ['Rafi Islam', 'Rafi Kabir']
// “Akter” settles Sumi and leaves one question. “First one, second one” is matched to the
// questions in order: the first Sumi, then the second Rafi. A lone “the first one” fits both
// questions, so neither is settled and both are asked again.
test.each([
  [['akter'], [AKTER], 1],
  [['আক্তার', 'kabir'], [KABIR], 0],
  [['akter and kabir'], [AKTER, KABIR], 0],
  [['first one, second one'], [AKTER, KABIR], 0],
  // it may answer either
  [['the first one'], [], 2],
])('asked which Sumi and which Rafi, %j is for %j, and %i are asked again', async (answers, to, left) => {
  let last = await runVexo(company, 'ayesha', 'tell Sumi to come at 7 and Rafi that line 2 is down')
  expect(last.reply.ask?.questions).toHaveLength(2)
  for (const text of answers) last = await runVexo(company, 'ayesha', { thread: last.thread, text })
  const cards = last.events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  expect(cards.flatMap(({ k, v }) => (k === 'To' ? v : []))).toEqual(to)
  expect(last.reply.ask?.questions ?? []).toHaveLength(left)
})

// “Islam” means something only while the question about Rafi is open, so the yes to Sumi's card
// must not close it.
test('what was left open is still asked after a yes to the rest', async () => {
  const { thread } = await runVexo(company, 'ayesha', 'tell Sumi to come at 7 and Rafi that line 2 is down')
  const { reply } = await runVexo(company, 'ayesha', { thread, text: 'akter' })
  await runVexo(company, 'ayesha', { thread, confirm: { ids: reply.confirms, yes: true } })
  const { events } = await runVexo(company, 'ayesha', { thread, text: 'islam' })
  const [card] = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(card?.args).toContainEqual({ k: 'To', v: ISLAM })
})
