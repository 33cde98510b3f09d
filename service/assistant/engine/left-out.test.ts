/*
 * Puts questions to the assistant as different members of one staffed company, chiefly to see that
 * a part of a question which the answer can't use is named, and that nothing of the kind is said
 * where all of it was used. The company is opened once and shared by the tests, with two leads and
 * one leave request added first. From a run they read the reply's text, its steps, its cards
 * (confirms, or confirm events with their titles and details) and what it asks back. A follow-up
 * hands on the thread of the run before it, which is what ties the two together. No test here says
 * yes to a card, so the request is only ever prepared for approval.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  await rpc('leads.add', { name: 'Golam Mostafa', phone: '01711000001', channel: 'Referral' })
  await rpc('leads.add', { name: 'Rahima Khatun', phone: '01711000002', channel: 'Referral' })
  const rafi = company.as('rafi')
  const typeId = (await rafi.rpc('time.boot')).types.find(({ name }) => name.startsWith('Casual'))?.id ?? ''
  // Two days, so that later tests can tell a part from the whole: “only for 8 December” goes for
  // half of this leave and must get no card, while “only for 8 to 9 December” is all of it and
  // gets one.
  const days = { start: '2026-12-08', end: '2026-12-09', half: 'none' } as const
  await rafi.rpc('time.leave.request', { typeId, ...days, reason: 'Family' })
})
afterAll(() => company.close())

/**
 * One question without a thread, so nothing said earlier can help to answer it. Tests that need
 * the thread or the events call runVexo themselves.
 */
const answer = async (who: string, text: string) => (await runVexo(company, who, text)).reply

// The third column is the text between the quotes of the note. Where two parts are left out they
// are joined by ” and “ in the order in which leftOut looks for them, time before limit: “more
// than 5 lakh this week” is told as “this week” and “more than 5 lakh”.
test.each([
  ['ayesha', 'kar kar kach theke 3 lakh er beshi pabo', '3 lakh er beshi'],
  ['ayesha', 'how many women work in Sales', 'sales'],
  ['ayesha', 'Give Golam Mostafa to Lipi and Tanvir', 'Tanvir Ahmed'],
  ['ayesha', 'who is off in the sales team tomorrow', 'sales'],
  ['ayesha', 'which invoices are late this wk', 'this wk'],
  ['ayesha', "how much does Tanvir's team earn", "Tanvir's team"],
  ['ayesha', 'how much does the team of Tanvir earn', 'the team of Tanvir'],
  ['tanvir', 'who late 28', '28'],
  ['ayesha', 'how much tax does Rafi pay a year', 'a year'],
  ['ayesha', 'which women are on leave tomorrow', 'women'],
  ['ayesha', 'which customers in gazipur owe us money', 'in gazipur'],
  ['ayesha', 'late invoices of more than 5 lakh this week', 'this week” and “more than 5 lakh'],
  ['ayesha', 'who is on leave on 8 December, only the operators', 'only the operators'],
  ['ayesha', 'december e ke ke chutite, shudhu operator ra', 'shudhu operator ra'],
])('%s: “%s” is answered with a word on what was left out', async (who, text, left) => {
  expect((await answer(who, text)).text).toContain(`I can't take “${left}” into account`)
})

// Both end by asking for an amount, “and how much is it” and “kobe r koto”. The note comes only
// where the answer has no ৳, no bold number and no word such as “none”, so a day alone brings it
// up.
test.each(['when is the VAT return due and how much is it', 'vat return kobe r koto'])(
  '“%s” is answered with the day, and says that the amount is left out',
  async text => {
    expect((await answer('ayesha', text)).text).toContain('I left out how much')
  },
)

test('what an answer could not take into account, the next one says as well', async () => {
  const { thread } = await runVexo(company, 'ayesha', 'who is off in the sales team tomorrow')
  // “Sales” isn't said again here, so it can only come from the thread: stillLeftOut reads it out
  // of the text of the answer before. The wording of that note and the pattern LEFT_BEFORE
  // therefore have to change together.
  const { reply } = await runVexo(company, 'ayesha', { text: 'and on sunday?', thread })
  expect(reply.text).toContain("I can't take “sales” into account")
})

// None of the second questions names overtime. What the money is for has to come from the first
// one, through the thread.
test.each([
  ['এই মাসে আমি কত ঘন্টা ওভারটাইম করছি', 'এর জন্য কত টাকা পাব'],
  ['এই মাসে আমি কত ঘন্টা ওভারটাইম করছি', 'ওইটার টাকা কবে পাবো'],
  ['how many hours overtime did i do this month', 'how much will i get for that'],
  ['আমার এই মাসের ওভারটাইম কত ঘণ্টা', 'টাকা কত হবে'],
  ['আমার এই মাসের ওভারটাইম কত ঘণ্টা', 'টাকা কত পাবো?'],
  ['how many hours overtime did i do this month', 'how much will I get?'],
])('after “%s”, “%s” asks for no whole salary', async (first, next) => {
  const { thread } = await runVexo(company, 'rafi', first)
  const { reply } = await runVexo(company, 'rafi', { text: next, thread })
  expect(reply.text).toMatch(/overtime/i)
})

test.each([
  ['i need 2 hours sick leave tomorrow', '2 hours'],
  ['remind me to call the bank tomorrow afternoon', 'afternoon'],
])('beside the card for “%s” stands what it does not hold', async (text, left) => {
  const { text: told, confirms } = await answer('rafi', text)
  expect(told).toContain(`I can't take “${left}” into account`)
  // The note alone isn't enough: the card has to be offered with it, unlike in the next test,
  // where the part left out would make the card do more than was asked.
  expect(confirms).not.toEqual([])
})

// With undefined, nothing is left out and one card is expected. A reason (“he deserves it”) or an
// “only” that limits nothing further must not stop it.
test.each([
  ["Give Lipi's late leads to Ayesha", 'late'],
  ["Give half of Lipi's leads to Ayesha", 'half'],
  ["Give Lipi's leads in Dhaka to Ayesha", 'Dhaka'],
  ["Approve Rafi's leave but only for 8 December", 'only on 8 Dec 2026'],
  ["Approve Rafi's leave only for the morning", 'only for the morning'],
  ["Approve Rafi's leave as unpaid", 'unpaid'],
  ['rafi er chuti shudhu shokale approve koro', 'shudhu shokale'],
  ["Approve Rafi's leave, he deserves it", undefined],
  ["Approve only Rafi's leave", undefined],
  ["Approve Rafi's leave only for 8 to 9 December", undefined],
])('of “%s” nothing is prepared that goes beyond %j', async (text, part) => {
  const asked = await runVexo(company, 'ayesha', text)
  // Either the reply asks back, and then its first option is typed into the same thread, or it is
  // judged as it stands. Without this step a question back would pass for “nothing prepared”,
  // though the choice might still lead to a card that goes too far.
  const offered = asked.reply.ask?.questions[0]?.options[0]?.label
  // where it wasn't sure, what they choose keeps to it as well
  const { reply } = offered
    ? await runVexo(company, 'ayesha', { text: offered, thread: asked.thread })
    : asked
  expect(reply.confirms).toHaveLength(part ? 0 : 1)
  if (part) expect(reply.text).toContain(`I can't take “${part}” into account here, so I prepared nothing`)
})

// Tomorrow is Wed 2 Dec, so today is 1 December for this company. Sunday is then the 6th, and the
// first day counts: 3 days from it are the 6th, 7th and 8th.
test.each([
  ['call Golam Mostafa on thursday 11am', 'Thu 3 Dec, 11:00 am'],
  ['call Golam Mostafa tomorrow at 3', 'Wed 2 Dec, 3:00 pm'],
  ['i need two days sick leave from sunday', '6 Dec – 7 Dec'],
  ['i need sick leave from sunday for 3 days', '6 Dec – 8 Dec'],
  ['i forgot to check out yesterday, i came at 9 and left at 6', '18:00'],
])('the card for “%s” holds the time', async (text, time) => {
  const { events } = await runVexo(company, 'ayesha', text)
  const details = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  // In a list, toContain wants an equal entry, so the time must be the whole value of one detail
  // on the card and not just stand somewhere in it.
  expect(details.map(({ v }) => v)).toContain(time)
})

test.each([
  ['rafi', 'has tanvir sir approved my leave on the 8th yet?', '8 Dec'],
  [
    'rafi',
    'if i take sunday and monday off how many casual days do i have left after that?',
    '**Casual leave**',
  ],
  ['farhana', 'rafi wants 2 days off from sunday, does he have enough leave left?', '**Casual leave**'],
])('%s: “%s” is answered, whatever days stand in it', async (who, text, told) => {
  expect((await answer(who, text)).text).toContain(told)
})

test('what was chosen is done for each who was named', async () => {
  const asked = await runVexo(company, 'farhana', 'Rafi and Lipi called in sick, leave today')
  // Makes sure that there was something to choose. If the cards came at once, the message below
  // would no longer test that both names outlast a question back.
  expect(asked.reply.ask).toBeDefined()
  const { reply } = await runVexo(company, 'farhana', {
    text: "Enter somebody's leave",
    thread: asked.thread,
  })
  expect(reply.confirms).toHaveLength(2)
})

test('what nobody has done is never answered with all there is', async () => {
  const used = async (text: string) => (await answer('ayesha', text)).steps.map(({ label }) => label)
  expect(await used('any new leads nobody picked up?')).toEqual(['Look which leads nobody has taken'])
  expect(await used('which leads have no owner yet')).toEqual(['Look which leads nobody has taken'])
  // No step at all is right here: a list of projects would be taken for those that nobody works
  // on.
  expect(await used('which projects have nobody working on them')).toEqual([])
})

// A reminder for “tomorrow afternoon” gets its card with a note, as tested above, but a call isn't
// prepared until its time is known.
test('a call that names a part of the day alone is asked for its time', async () => {
  const { ask } = await answer('ayesha', 'call Golam Mostafa tomorrow afternoon')
  expect(ask?.questions[0]?.question).toContain('At what time')
})

// Each has words that could be taken for a limit and are none. In “naki ekhono atke ache”, OR_ELSE
// matches at “naki ekhono”, and leftWords drops whatever stands from there on, so “atke” is never
// reported.
test.each([
  'who was absent this month?',
  'how many people work here',
  'who owes us money',
  // asked in words of their own, and yet nothing else is meant
  'amar kache ki ki approve er jonno pore ache',
  'rafi r chuti ta ki approve hoise naki ekhono atke ache',
  'what needs my attention today, most urgent first',
  'রাফি গত মাসে কয়দিন দেরি করে এসেছে?',
  'rafi 8 tarikh chuti chaise, oidin ar ke ke thakbe na?',
  'rafi wants the 8th off, who else is away that day?',
  "what's waiting for my ok, only the leave",
  // verbs, and words that lead in to a question
  'sorry to bother but who is on leave tomorrow',
  'accha aj ke ke chutite, jante chaisilam',
])('“%s” is answered without one', async text => {
  const { text: told, steps } = await answer('ayesha', text)
  expect(told).not.toMatch(/I can't take|This is the nearest/)
  // Without this, a reply that looked nothing up would pass as well, since it has neither note.
  expect(steps).toHaveLength(1)
})

test.each([
  ["Rafi won't come tomorrow, fever. Enter a sick day for him", 'Enter 1 day of leave for Rafi'],
  ['rafi kal ashbe na bolse, jor. or jonno ekdin er sick leave diye dao', 'Enter 1 day of leave for Rafi'],
  // an order for something else, and one that tells what was done
  ['rafi er ta thik kore dao, or oi 2 din er chuti approve kora chilo', undefined],
  ['robibar 11 tay rafi r sathe ekta interview boshao, operator er candidate er jonno', undefined],
])('“%s” gets a card only where the order is plain beside its reason', async (text, title) => {
  const { events } = await runVexo(company, 'farhana', text)
  const titles = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  // The whole list is compared, so a second card beside the right one fails too.
  expect(titles).toEqual(title ? [expect.stringContaining(title)] : [])
})

test('where a word asks for something else, they choose, and are answered for what they had asked', async () => {
  const { reply, thread } = await runVexo(company, 'farhana', 'leave list dept wise')
  const [question] = reply.ask?.questions ?? []
  expect(question?.options.map(({ label }) => label)).toContain('Look who is on leave')
  const chosen = { id: reply.ask?.id ?? '', answers: [{ answer: 'Look who is on leave' }] }
  const next = await runVexo(company, 'farhana', { thread, answer: chosen })
  expect(next.reply.steps.map(({ label }) => label)).toEqual(['Look who is on leave'])
})

test('a word that is said of something else alone is never left out of an answer about pay', async () => {
  expect((await answer('rafi', 'আমার কমিশনের টাকা কবে পাব')).text).not.toContain('seven working days')
  // The two questions differ in one word, commission or salary. This one shows that the phrase is
  // still part of the answer about pay; if it were reworded there, the line above would pass
  // without proving anything.
  expect((await answer('rafi', 'আমার বেতনের টাকা কবে পাব')).text).toContain('seven working days')
})

test('a wish to have something done is answered with how, never with what there is', async () => {
  const { text } = await answer('farhana', 'notun job post dite chai driver er jonno')
  expect(text).toContain('press “New job” there')
})

test('whoever is no colleague may be a lead, but only by their whole name', async () => {
  expect((await answer('ayesha', "what is Golam Mostafa's phone number")).text).toContain('01711000001')
  // The lead added at the start is Rahima Khatun. A shared first name must not be enough, so the
  // reply has to quote the name that was typed.
  expect((await answer('ayesha', 'how does the lead Rahima Begum stand')).text).toContain('“Rahima Begum”')
})

// Days in a row share a card and others get their own: 13, 14 and 20 January give one for 2 days,
// and 13 and 20 January one for 1 day each. Only the title given here is looked for, and other
// cards may stand beside it.
test.each([
  ['i need casual leave on sunday and monday', 'Ask for 2 days of casual leave'],
  ['i need casual leave on 13, 14 and 20 January', 'Ask for 2 days of casual leave'],
  ['১৩ আর ২০ জানুয়ারি ক্যাজুয়াল ছুটি লাগবে', 'Ask for 1 day of casual leave'],
  ['remind me tomorrow 10am to call the mechanic', 'Add “call the mechanic at 10am”'],
  ['remind Nila tomorrow at 10 to send the samples', 'Add “send the samples at 10”'],
  ['নিলাকে বলে দাও কাল সকাল ৮টায় আসতে', 'Write to Nila'],
  ["tell Nila I can't come and ask Lipi to take my calls", 'Write to Lipi'],
])('“%s” is taken as a whole', async (text, title) => {
  const { events } = await runVexo(company, 'rafi', text)
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toContain(title)
})

test('what is closed to somebody is named, as they may have meant something else', async () => {
  const { text, steps } = await answer('rafi', 'whose nid is missing')
  expect(text).toBe(
    'Only some people here can see whose NID or other paper is missing: ask an owner if you need it.',
  )
  expect(steps).toEqual([])
  // This names an NID too, but asks where to hand in one's own, so the refusal above must not
  // catch it.
  expect((await answer('rafi', 'notun NID card paisi, kothay dibo')).text).toContain('“Add a file”')
})

test('what was refused stays what they talk about, though nobody was named', async () => {
  const { reply, thread } = await runVexo(company, 'rafi', 'whose nid is missing')
  const next = (text: string) => runVexo(company, 'rafi', { thread, text })
  expect((await next('সবচেয়ে পুরনোটা কোনটা')).reply.text).toBe(reply.text)
  expect((await next('tell lipi to call them')).reply.text).toMatch(/^I sent nothing/)
  // Asked again because the message to Lipi came in between. The card below then has to spell out
  // “them” with this question, as the reminder is read later without the talk around it.
  await next('whose nid is missing')
  const { events } = await next('remind me to call them at 10')
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toContain(
    'Add “call them (whose nid is missing) at 10”',
  )
})

test('where it is not sure, it offers what is nearest, and whoever types something else is heard', async () => {
  const { reply, thread } = await runVexo(company, 'farhana', 'people count by line')
  expect(reply.ask?.questions[0]?.options).toContainEqual({ label: 'Count the team' })
  // The answer goes to the question that was asked back, by its id, but is none of its options. It
  // has to be read as a new question and not forced into the nearest choice.
  const other = { id: reply.ask?.id ?? '', answers: [{ answer: 'who is off tomorrow' }] }
  const next = await runVexo(company, 'farhana', { thread, answer: other })
  expect(next.reply.text).toContain('on leave tomorrow')
})

test.each([
  ['rafi', 'is my probation over? landlord asking', 'Look up when probation ends'],
  ['farhana', 'man here for Tanvir sir, is he in', 'Look up when somebody works'],
  ['rafi', 'my boss shouts at me, what should i do', 'Look whom you can turn to in confidence'],
])('%s: “%s” is answered for the question in it', async (who, text, title) => {
  const { text: told, steps } = await answer(who, text)
  // Exactly one step: the landlord, the man at the door and the shouting tell why it is asked, and
  // must neither add a look-up nor change which one is made.
  expect(steps.map(({ label }) => label)).toEqual([title])
  expect(told).not.toContain("I can't take")
})
