/*
 * Checks that a correction said right after something was logged replaces it and doesn't add a
 * second record. Before each test a new company is opened and the lead Noor Fashion is added, so
 * no test sees the calls or notes of another. Most tests play a conversation through done, which
 * confirms whatever is offered, and then read the lead, its history or the list of leads back over
 * rpc to see what stands.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
let noor = ''
const owner = () => company.as('ayesha').rpc
beforeEach(async () => {
  company = openStaffedCompany()
  const lead = { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' }
  const added = await owner()('leads.add', lead)
  // The reply to adding a lead doesn't carry an id in all its shapes, so the id is checked for
  // before it is kept. The tests below read the lead back by it.
  noor = ('id' in added && added.id) || ''
})
afterEach(() => company.close())

/** What they say one after the other, each with a yes to all that waits for it, after so many minutes. */
async function done(texts: string[], minutes = 0) {
  let [thread, told] = ['', '']
  for (const text of texts) {
    const run = await runVexo(company, 'ayesha', { text, ...(thread && { thread }) })
    // The next text goes on in the same thread. That is how a bare "sorry sunday" can refer to the
    // call told before it.
    thread = run.thread
    const ids = run.events.flatMap(event => (event.t === 'confirm' ? event.id : []))
    // A text that offers nothing to confirm fails right here, with the reply as the message,
    // rather than later as a puzzling state of the lead.
    expect(ids, run.reply.text).not.toEqual([])
    // The time passes after the last text was answered but before it is confirmed. With 20
    // minutes, the correction is offered at once and agreed to 20 minutes later.
    if (text === texts.at(-1)) await company.pass({ minutes })
    const { reply } = await runVexo(company, 'ayesha', { thread, confirm: { ids, yes: true } })
    told = reply.text
  }
  return told
}

// Each row holds the first message, the correction and the fields that must stand afterwards. A
// correction changes only what it names: "tomorrow at 11" followed by "na, 12 tay" keeps the day,
// 2 December, and moves the hour to 12:00.
test.each([
  [
    'called Noor Fashion, she wants the price by monday',
    'sorry sunday',
    { lastCall: { note: 'she wants the price by sunday' }, followUp: '' },
  ],
  ['Noor Fashion no answer, try again tomorrow at 11', 'na, 12 tay', { followUp: '2026-12-02T12:00:00' }],
  [
    'Noor Fashion no answer',
    'no i mean interested',
    { lastCall: { outcome: expect.stringContaining('interested') } },
  ],
  [
    'Noor Fashion ke call disi, dhore nai',
    'na, busy',
    { lastCall: { outcome: expect.stringMatching(/busy/i) } },
  ],
  [
    'Noor Fashion no answer',
    'no he did pick up, he is interested',
    { lastCall: { outcome: expect.stringContaining('interested') } },
  ],
  [
    'Noor Fashion no answer',
    'he did pick up, interested',
    { lastCall: { outcome: expect.stringContaining('interested') } },
  ],
  [
    'Noor Fashion no answer',
    'na uni dhorse, interested',
    { lastCall: { outcome: expect.stringContaining('interested') } },
  ],
])('“%s”, put right by “%s”, is one call', async (told, right, stands) => {
  await done([told, right])
  // One call is the point of every row: two would mean that the correction was logged beside the
  // first.
  expect(await owner()('leads.lead.get', noor)).toMatchObject({ callsMade: 1, ...stands })
})

test.each(['no he did pick up, he is interested', 'nope she is busy'])(
  '“%s” is no call with Noor Fashion, whom nobody named',
  async text => {
    // No lead was named in this thread before, so the general request that follows must not come
    // with a lead ready to confirm.
    const { thread } = await runVexo(company, 'ayesha', text)
    const { events } = await runVexo(company, 'ayesha', { text: 'Log a call with a lead', thread })
    expect(events.some(({ t }) => t === 'confirm')).toBe(false)
  },
)

test('what can’t be taken back any more isn’t logged a second time', async () => {
  // After 20 minutes the first call can't be undone, so the correction is turned down as well.
  // Logging it anyway would count two calls for one.
  const told = await done(['Noor Fashion no answer', 'no, interested'], 20)
  expect(told).toContain('I didn’t do “Log a call with Noor Fashion: interested” either')
  expect((await owner()('leads.lead.get', noor)).callsMade).toBe(1)
})

test('a call that closed the lead is taken back first', async () => {
  await done(['called Noor Fashion, not interested, price too high', 'undo that'])
  // Both are checked, as undoing the call alone would leave the lead closed.
  expect(await owner()('leads.lead.get', noor)).toMatchObject({ callsMade: 0, closed: false })
})

test('right after a lead was told, a call with “him” is with them, at the hour that was said', async () => {
  // Asking about the lead first gives "him" somebody to stand for, so the call has to go on in the
  // same thread.
  const { thread } = await runVexo(company, 'ayesha', 'how does the lead Noor Fashion stand?')
  const text = 'called him, didnt pick up. will try again saturday 11'
  const { events } = await runVexo(company, 'ayesha', { thread, text })
  const ids = events.flatMap(event => (event.t === 'confirm' ? event.id : []))
  await runVexo(company, 'ayesha', { thread, confirm: { ids, yes: true } })
  expect(await owner()('leads.lead.get', noor)).toMatchObject({
    callsMade: 1,
    followUp: '2026-12-05T11:00:00',
  })
})

test('what a lead wants more of is noted', async () => {
  await done(['Noor Fashion wants 50 more polos, put it in'])
  const history = await owner()('legacy:apiHistory', noor)
  // Entries of the history without an id are left out, and the rest must be this one note. "Put it
  // in" is an instruction and doesn't belong to its words.
  expect(history.flatMap(({ id, detail }) => (id ? detail : []))).toEqual(['wants 50 more polos'])
})

test('a note is put right, and not written twice', async () => {
  await done(['Note on Noor Fashion: wants 300 polos', 'no, 500'])
  const history = await owner()('legacy:apiHistory', noor)
  expect(history.flatMap(({ id, detail }) => (id ? detail : []))).toEqual(['wants 500 polos'])
})

test('a lead who was just added is put right, and not added twice', async () => {
  // Two corrections in a row: the first changes the number of polos, the second the phone number.
  const texts = ['new lead Salam Store 01811224455 referral, wants 300 polos', 'no, 500', 'sorry 01811224466']
  await done(texts)
  const leads = await owner()('leads.find.list', 'Salam')
  // Matching against a list also checks its length, so a second Salam Store would fail here.
  expect(leads).toMatchObject([{ phone: '01811224466', hasNotes: true }])
})
