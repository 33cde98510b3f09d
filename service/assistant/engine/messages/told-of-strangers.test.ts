/*
 * Plays whole conversations as ayesha through `runVexo` and compares what the last reply holds:
 * the Message text of its confirm cards, or else the labels offered to choose from. One company,
 * opened before the tests and closed after them, serves them all, so what one row records is still
 * there for the next. Only the thread starts anew with each `read`.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  await rpc('leads.add', { name: 'Azad Rahman', phone: '01711000001', channel: 'Referral' })
})
afterAll(() => company.close())

/** What a card's message says, or else what they may choose from, once all of these were said. */
async function read(who: string, ...texts: string[]) {
  let run: Awaited<ReturnType<typeof runVexo>> | undefined
  for (const text of texts) {
    // YES confirms the ids from the reply just before it; where that reply has no `confirms`, it
    // goes out as plain text.
    const ids = text === YES ? run?.reply.confirms : undefined
    const said = ids ? { confirm: { ids, yes: true } } : { text }
    // The first text has no thread to pass. Later ones carry on in the one returned, without which
    // “he” would have nobody to refer to.
    run = await runVexo(company, who, { ...said, ...(run && { thread: run.thread }) })
  }
  // Only the last run counts, so the card for the call itself never shows up here.
  const messages = run?.events.flatMap(event =>
    event.t === 'confirm' ? (event.args?.find(({ k }) => k === 'Message')?.v ?? []) : [],
  )
  const offered = run?.reply.ask?.questions.flatMap(({ options }) => options.map(({ label }) => label))
  return messages?.length ? messages : (offered ?? [])
}

const YES = 'Yes, do it'
const CALLED = ['I called Azad Rahman: interested', YES]
const MEETS = ['book a meeting with Azad Rahman on 5 January at 11', YES]

// Order matters in the expected lists: for “he wants a discount” after CALLED, Azad Rahman's
// reading comes first, then the reader's own. An empty list means neither a message nor options.
test.each([
  [CALLED, ['tell tanvir he wants a discount'], ['Azad Rahman wants a discount.', 'You want a discount.']],
  [
    CALLED,
    ['tell tanvir', 'he wants polo shirts'],
    ['Azad Rahman wants polo shirts.', 'You want polo shirts.'],
  ],
  [CALLED, ['tell tanvir to call him today'], ['Call Azad Rahman today.']],
  [CALLED, ['tell tanvir that rafi has him now'], ['Rafi has Azad Rahman now.']],
  [['Azad Rahman er lead er ki holo'], ['tanvir ke bolo aj phone dite'], ['Azad Rahman ke aj phone diben.']],
  [['is Rafi in today'], ['tanvir ke jigges koro keno ashe nai'], ['Rafi keno ashe nai?']],
  [CALLED, ['tanvir ke bolo se discount chay'], ['Azad Rahman discount chay.']],
  // leads have no leave
  [CALLED, ['tell tanvir his leave is approved'], ['Your leave is approved.']],
  [
    MEETS,
    ['tell tanvir the meeting with him is at 12'],
    ['The meeting with Azad Rahman is at 12.', 'The meeting with you is at 12.'],
  ],
  [MEETS, ['tell tanvir about the meeting'], ['About the meeting with Azad Rahman on 5 Jan 2027 at 11:00.']],
  [MEETS, ['tell tanvir the meeting is at 12'], ['The meeting with Azad Rahman is at 12.']],
  // they are asked what of it
  [[], ['tell tanvir about the meeting'], []],
  [MEETS, ['tell tanvir about Azad Rahman'], []],
  [MEETS, ["tell tanvir I'm away then"], ["I'm away on 5 Jan 2027 at 11:00."]],
  [['when is my next day off'], ["tell tanvir I'm away then"], ["I'm away on 4 Dec."]],
  [[], ["tell tanvir I'm away then"], []],
])('after %j, of %j they read %j', async (before, said, message) => {
  expect(await read('ayesha', ...before, ...said)).toEqual(message)
})

test('a message to somebody else is no answer to what the first one says, though that names them', async () => {
  const asked = await read('ayesha', ...CALLED, 'tell tanvir he wants a discount', 'tell tanvir rafi is late')
  // The text before left two options open, as in the table's first row; neither may come back
  // here.
  expect(asked).toEqual(['Rafi is late'])
})
