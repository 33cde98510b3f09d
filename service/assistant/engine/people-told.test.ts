/*
 * Plays whole conversations through `runVexo` in one staffed company and checks where the last
 * text leads: to whom a message or reminder goes, what it says, or what is asked back. `lastOf`
 * sends the texts in turn within one thread, so that “her” or “them” can mean somebody from an
 * earlier text. The company is opened once for all cases, while each call of `lastOf` begins
 * without a thread.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  company.add({ name: 'Tahmina Begum', role: 'member', jobTitle: 'Payroll officer' })
})
afterAll(() => company.close())

/** The card or the question that the last of these leads to */
async function lastOf(who: string, texts: string[]) {
  let thread: string | undefined
  let last: (string | undefined)[] = []
  for (const text of texts) {
    const run = await runVexo(company, who, { text, ...(thread && { thread }) })
    thread = run.thread
    const [card] = run.events.flatMap(event => (event.t === 'confirm' ? [event] : []))
    const saidOn = (key: string) => card?.args?.find(({ k }) => k === key)?.v
    // A card gives two values, with its title in place of a missing “To”. Without a card there is
    // one value, the first question asked back, or undefined if nothing was asked.
    last = card ? [saidOn('To') ?? card.title, saidOn('Message')] : [run.reply.ask?.questions[0]?.question]
  }
  return last
}

test.each([
  // they are told to ask Tahmina
  ['how much will rafi get for overtime', 'message her that she has to stay till 8', 'Rafi Islam'],
  ["why was rafi's pay cut last month", 'ask him to come to my desk', 'Rafi Islam'],
  ["who should i ask about rafi's overtime pay", 'message her that i will call at 5', 'Tahmina Begum'],
  ['who approves my leave', 'remind him about the samples', 'Nila Das'],
])('after “%s”, “%s” is for whom they spoke of', async (question, wish, whom) => {
  // Only the first value counts here, so the wording of the message may change without failing
  // these cases.
  expect((await lastOf('tanvir', [question, wish]))[0]).toBe(whom)
})

test('“them” are all that were asked about one after the other, and nobody of another question', async () => {
  const asked = ['is lipi here today?', 'is rafi here today?', 'and nila?']
  expect(await lastOf('ayesha', [...asked, 'tell them to come to line 4'])).toEqual([
    'Rafi Islam and Nila Das',
    'Come to line 4.',
  ])
})

test.each([
  [['rafi ke mone koriye dao sample er kotha'], ['Rafi Islam', 'A reminder: sample']],
  [['রাফিকে স্যাম্পলের কথা মনে করিয়ে দাও'], ['Rafi Islam', 'A reminder: স্যাম্পল']],
  [['is rafi here today?', 'take ektu mone koriye dao'], ['Of what?']],
  [['take ektu mone koriye dao sample er kotha'], ['Who should be reminded?']],
  [
    ['is rafi here today?', 'oke mone koriye dao', 'lipi ke', 'the samples'],
    ['Lipi Akter', 'A reminder: the samples.'],
  ],
  [['ektu mone koriye dao'], ['What is to be done?']],
])('%j reminds whoever is named, and of something', async (texts, last) => {
  expect(await lastOf('ayesha', texts)).toEqual(last)
})
