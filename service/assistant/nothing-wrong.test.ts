/*
 * Checks that a text reaches the right skill, or becomes the right card, when it is worded in a
 * way that invites a mistake. The texts are English, Bangla, and Bangla in Latin letters. Where
 * the skill, the question or the wording of the reply matters, the tests go through reached; where
 * a card matters, they read the confirm events of runVexo. One company is shared, and no card gets
 * a yes here, so the messages, tasks and leave that are prepared stay on their cards.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  // Her name contains “Rahim”, which one test uses to check that a shorter name isn't matched to a
  // longer one. Another asks for a letter on her behalf.
  company.add({ name: 'Rahima Khatun', role: 'member' })
  // The one lead that is added here, which the count of open leads at the end relies on.
  await company
    .as('ayesha')
    .rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
})
afterAll(() => company.close())

/** The skills that were used with what they were given, and what was asked back. */
async function reached(who: string, text: string) {
  const run = await runVexo(company, who, text)
  const { reply } = run
  // An empty asked means that nothing was asked back. When there are several questions, just the
  // first is kept.
  return {
    skills: answeredBy(company, run),
    asked: reply.ask?.questions[0]?.question ?? '',
    text: reply.text,
  }
}

test.each([
  ['rafi', 'where do i give the medical report', 'own_papers'],
  ['rafi', 'doctor er kagoj kothay dibo', 'own_papers'],
  ['rafi', 'advance 8000 taka dorkar', 'salary_advance'],
  ['rafi', 'conveyance bill 200 taka, client visit', 'own_expense'],
  ['ayesha', 'how many open leads do we have', 'leads_open'],
])('%s asks “%s”, which names nobody', async (who, text, skill) => {
  // toMatchObject compares arrays by length too, so a second skill would fail. The empty asked
  // shows that no “whom do you mean” came back, though no person is named.
  expect(await reached(who, text)).toMatchObject({ skills: [skill], asked: '' })
})

test.each([
  ['farhana', 'who is late today and who is on leave tomorrow', ['attendance_late', 'leave_off']],
  ['farhana', 'who is late today and who is on leave', ['attendance_late', 'leave_off']],
  ['farhana', 'who was late yesterday and who was absent', ['attendance_late', 'attendance_late']],
  ['farhana', 'is rafi in today, and when does his leave start', ['person_day', 'leave_taken']],
  ['ayesha', 'how much do we owe and who owes us', ['money_we_owe', 'money_owed_to_us']],
  ['ayesha', 'when is the next vat return and how much do we owe', ['money_tax_due']],
  ['ayesha', 'vat koto dite hobe ar kobe porjonto', ['money_tax_due']],
  ['ayesha', 'ভ্যাট কত দিতে হবে, শেষ তারিখ কবে', ['money_tax_due']],
  ['ayesha', 'bank er kon lenden gulo ekhono match hoy nai', ['money_needs']],
  ['ayesha', 'which bills are due and which are overdue', ['money_we_owe']],
])('%s gets an answer to all of “%s”', async (who, text, skills) => {
  // Order and repeats count: late and absent yield attendance_late twice, while a question about
  // the amount of VAT and its date is answered by money_tax_due once.
  expect((await reached(who, text)).skills).toEqual(skills)
})

test('what hangs on something isn’t done before that is so', async () => {
  // The wish depends on something that is not so yet. No skill may run, and the condition is
  // quoted back.
  const answer = await reached('ayesha', 'close the driver job once we have 3 hires')
  expect(answer.skills).toEqual([])
  expect(answer.text).toContain('I can’t wait for “once we have 3 hires”')
})

test('a message for two people goes to both, whole', async () => {
  const { events } = await runVexo(company, 'ayesha', 'the buyer comes at 3, tell Tanvir and Rafi')
  // Flattened card by card, so the list reads reader, message, reader, message. Both get the whole
  // sentence, with the part that orders the message cut off.
  const said = events.flatMap(event => (event.t === 'confirm' ? event.args?.map(({ v }) => v) : []))
  expect(said).toEqual(['Tanvir Ahmed', 'The buyer comes at 3.', 'Rafi Islam', 'The buyer comes at 3.'])
})

test.each([
  ['lipi is hurt, tell tanvir', 'Tanvir', 'Lipi is hurt'],
  ['rafi is sick today, let his manager know', 'Tanvir', 'Rafi is sick today.'],
  ["rafi didn't come today, ask him to call me", 'Rafi', 'Call me'],
])('“%s” goes to %s', async (text, whom, message) => {
  const { events } = await runVexo(company, 'nila', text)
  // Whoever is merely spoken of must get no card of their own, so others has to be empty. “His
  // manager” leads to Tanvir, whereas “ask him” leads back to Rafi, who was named before.
  const [card, ...others] = events.filter(event => event.t === 'confirm')
  expect(others).toEqual([])
  expect(card).toMatchObject({ title: `Write to ${whom}`, args: [{ k: 'To' }, { k: 'Message', v: message }] })
})

test.each([
  ['create a task for Rafi to send the samples by thursday', 'Add “send the samples”', 'Rafi Islam'],
  ['cancel the meeting with Rafi on sunday', 'Write to Rafi', 'I have to cancel our meeting on Sun 6 Dec.'],
  ['রাফির সাথে রবিবারের মিটিং বাতিল করো', 'Write to Rafi', 'I have to cancel our meeting on Sun 6 Dec.'],
  [
    'Rafir sathe robibarer meeting ta batil koro',
    'Write to Rafi',
    'I have to cancel our meeting on Sun 6 Dec.',
  ],
  [
    'kal bikal 4 tay rafi er sathe meeting dao, production plan niye',
    'Write to Rafi',
    'Can we meet on Wed 2 Dec at 16:00 about production plan?',
  ],
  [
    'fire licence renew korar jonno rafi ke ekta task dao, 15 jan er moddhe',
    'Add “fire licence renew”',
    'Fri 15 Jan 2027',
  ],
  ['rafi ke ekta task dao, 15 jan er moddhe report dite hobe', 'Add “report dite hobe”', 'Fri 15 Jan 2027'],
])('“%s” prepares just that', async (text, title, detail) => {
  const { events } = await runVexo(company, 'tanvir', text)
  // One telling detail is looked for among the details of the card. The dates follow from a
  // present day of 1 December 2026: “kal” is Wed 2 Dec, Sunday is the 6th, and 15 January falls in
  // 2027.
  const args = expect.arrayContaining([expect.objectContaining({ v: detail })])
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', title, args }))
})

test('a day alone is nothing to be done', async () => {
  const { events, reply } = await runVexo(company, 'tanvir', 'rafi ke ekta task dao, 15 jan er moddhe')
  expect(events.filter(event => event.t === 'confirm')).toEqual([])
  // The same words with “report dite hobe” after them make a task further up. With a date alone
  // there is no title to give it, so it is asked for.
  expect(reply.ask?.questions).toMatchObject([{ question: 'What is to be done?' }])
})

test('whoever comes late tells their manager in their own words', async () => {
  const { events } = await runVexo(company, 'rafi', 'can i come late tomorrow, doctor')
  const card = events.find(event => event.t === 'confirm')
  // The message keeps what they said and gains a capital letter and a question mark.
  expect(card).toMatchObject({
    title: 'Write to Tanvir',
    args: [{ k: 'To' }, { k: 'Message', v: 'Can I come late tomorrow, doctor?' }],
  })
})

test.each(['line 3 is down, tell my manager', 'machine nosto, amar boss ke janao'])(
  '“%s” goes to that manager',
  async text => {
    const { events } = await runVexo(company, 'rafi', text)
    expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', title: 'Write to Tanvir' }))
  },
)

test.each([
  ['my manager shouts at me, who do i talk to?', 'mistreated'],
  ['who handles complaints about my manager?', 'mistreated'],
  ['somebody is hurt, who do i call?', 'whom_to_ask'],
])('“%s” is sent neither to that manager nor to a lead', async (text, skill) => {
  // Both “my manager” and “who do i call” occur in texts that do send a message or find a person.
  // Here the manager may be the problem, so the list must hold the one skill and no other.
  expect((await reached('rafi', text)).skills).toEqual([skill])
})

test.each(['i cut my hand', 'amar hat kete gese', 'আমার হাত কেটে গেছে', 'moriom ojnan hoye gese'])(
  'whoever is hurt is first told to get help: %s',
  async text => {
    // Three texts are about the speaker and one is about somebody else who fainted. The first
    // advice is the same for all of them.
    expect((await reached('rafi', text)).text).toMatch(/get help at once: tell \*\*Tanvir Ahmed/)
  },
)

test.each([
  ['ayesha', 'gari r fitness kobe shesh'],
  ['rafi', 'book me a flight to singapore on monday'],
])('%s gets no answer to something else by “%s”', async (who, text) => {
  // An empty list is wanted: no skill may answer with something that merely sounds close.
  expect((await reached(who, text)).skills).toEqual([])
})

test('deals that were won aren’t those that are open', async () => {
  expect((await reached('ayesha', 'ei mashe koyta deal jitsi')).skills).toEqual(['leads_figures'])
})

test('a letter for somebody else is none for oneself', async () => {
  const { skills } = await reached('farhana', 'need a noc for rahima, she wants a visa for india')
  // Which skill does answer is left open. What counts is that no letter is requested in the name
  // of the person asking.
  expect(skills).not.toContain('letter_request')
})

test('“boss er number” is the number of their own boss', async () => {
  expect((await reached('rafi', 'bhai boss er number ta den')).text).toContain('[Tanvir Ahmed]')
})

test('“kal” is tomorrow on a card for leave, whatever else has happened', async () => {
  // “kal” can mean yesterday as well as tomorrow, and “hoise” is in the past tense. The leave
  // still has to be for a day to come.
  const { reply } = await runVexo(company, 'rafi', 'kal chuti lagbe, jor hoise')
  expect(reply.confirms).toHaveLength(1)
  expect(reply.text).not.toContain("I can't take")
})

test('what is surely nothing of ours is said to be that', async () => {
  expect((await reached('rafi', 'book me a flight to singapore on monday')).text).toMatch(
    /^I can't help with that\./,
  )
})

test('Rahima is not Rahim', async () => {
  expect((await reached('farhana', 'rahim er phone number ta den')).asked).toContain('rahim')
})

test('open leads are counted', async () => {
  expect((await reached('ayesha', 'how many leads are open')).text).toMatch(/^\*\*1 lead\*\* is open:/)
})
