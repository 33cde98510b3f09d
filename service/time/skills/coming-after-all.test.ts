/*
 * Sends chat messages as Rafi and checks what becomes of his leave when he says that he is coming
 * after all. The first test gives each message a conversation of its own and compares the title of
 * the card it leads to; the second plays several messages in one thread and looks at the last
 * reply.
 */
import { expect, test } from 'vitest'
import { openStaffedCompany, runVexo } from '../../testing'

test('whoever is coming after all withdraws their leave, and asks for none', async () => {
  const company = openStaffedCompany()
  const { rpc } = company.as('rafi')
  const { types } = await rpc('time.boot')
  const typeId = types.find(({ name }) => name.startsWith('Casual'))?.id ?? ''
  // Tomorrow's leave, which the messages are about. No card is ever confirmed, so it is still
  // there for each message in turn.
  await rpc('time.leave.request', {
    typeId,
    start: '2026-12-02',
    end: '2026-12-02',
    half: 'none',
    reason: '',
  })
  const [withdraws, asks] = ['Withdraw your leave of Wed 2 Dec', 'Ask for 1 day of sick leave']
  // The second entry is the expected title, and undefined means that no card may appear. Some
  // messages name no day, such as “actually i can come”, and must still find the leave of 2 Dec.
  const said: [string, string?][] = [
    ['ami kal asbo na bolsilam, oita bad den', withdraws],
    ['kal chuti cheyechilam, oita bad den', withdraws],
    ['কাল ছুটি লাগবে না আর, আসতে পারবো', withdraws],
    ['kal chuti lagbe na ar, ashbo', withdraws],
    ['কাল আসবো না বলেছিলাম, এখন আসতে পারবো', withdraws],
    ["i said i can't come tomorrow but now i can", withdraws],
    ['i am coming tomorrow after all', withdraws],
    ["i don't need leave tomorrow, i can come", withdraws],
    ["actually I'm fine, I come to work tomorrow", withdraws],
    ['actually i can come', withdraws],
    ['I feel better, I am coming', withdraws],
    ['bhalo achi, kal ashbo', withdraws],
    ['আসলে আমি আসতে পারবো', withdraws],
    ['না থাক, ছুটিটা বাতিল করো', withdraws],
    ['na thak, amar chuti ta batil koro', withdraws],
    ['na, chuti batil koro na', undefined],
    ['amar jor, porshu asbo na', asks],
    ["i can't come on thursday, i have a fever", asks],
    // on another day they may well need one
    ['kal chuti lagbe na, porshu lagbe', undefined],
  ]
  const cards = []
  for (const [text] of said) {
    const { events } = await runVexo(company, 'rafi', text)
    // The first confirm event counts; without one, the index gives undefined, which matches the
    // rows that expect no card.
    cards.push([text, events.flatMap(event => (event.t === 'confirm' ? event.title : []))[0]])
  }
  // Closed before the comparison, so that a mismatch doesn't leave the company open.
  company.close()
  expect(cards).toEqual(said)
})

// Except in the last row, the leave spoken of is one that was never sent, so taking it back must
// not touch the one that Rafi does have.
test.each([
  [["I can't come on thursday", 'I can come after all'], 'do nothing more'],
  [["I can't come on thursday", 'no, sunday', 'actually i can come'], 'do nothing more'],
  [['ami brihoshpotibar ashte parbo na', 'asole ashte parbo'], 'do nothing more'],
  [['আমি বৃহস্পতিবার আসতে পারব না', 'আসলে আসতে পারব'], 'do nothing more'],
  [['sick leave on thursday', 'I can come after all'], 'I took that away'],
  // that one they have
  [["I can't come on thursday", 'I can come on the 14th after all'], 'Withdraw your leave of Mon 14 Dec'],
])('%j takes back only the leave that was spoken of', async (said, told) => {
  const company = openStaffedCompany()
  const { rpc } = company.as('rafi')
  const { types } = await rpc('time.boot')
  const typeId = types.find(({ name }) => name.startsWith('Casual'))?.id ?? ''
  // This leave of 14 Dec is the bystander: it may be offered for withdrawal only when the 14th is
  // named.
  const day = { start: '2026-12-14', end: '2026-12-14', half: 'none' } as const
  await rpc('time.leave.request', { typeId, ...day, reason: '' })
  let run: Awaited<ReturnType<typeof runVexo>> | undefined
  // The first message opens a thread and the later ones carry it on; without it, “after all” would
  // have nothing earlier to refer to.
  for (const text of said) run = await runVexo(company, 'rafi', { text, ...(run && { thread: run.thread }) })
  company.close()
  expect(run?.reply.text).toContain(told)
})
