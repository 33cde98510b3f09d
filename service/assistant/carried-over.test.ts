/*
 * Plays conversations in which the last text makes sense only with what came before it: “it”,
 * “him”, “that day”, “the other one”, or a correction. The helper last() sends the texts in one
 * thread, says yes to cards where the list has “yes!”, and gives back what the last run alone put
 * up, asked or said. All tests share one company with two leave requests that wait, of 14 and of
 * 21 December. What gets a yes stays there for the tests after it; cards without one change
 * nothing.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { People } from '../people'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { ids } = company
  // Both get the same manager before they ask for leave. The tests count on it: he is the one who
  // approves, and the one meant by “his manager”.
  company.inside(call =>
    [ids.lipi, ids.rafi].map(id => call.records(People).change(id, { managerId: ids.tanvir })),
  )
  for (const [who, start] of [
    ['rafi', '2026-12-14'],
    ['lipi', '2026-12-21'],
  ] as const) {
    const { rpc } = company.as(who)
    // The id of the kind of leave is looked up by how its name begins, as the caller sees it.
    const typeId = (await rpc('time.boot')).types.find(({ name }) => name.startsWith('Casual'))?.id ?? ''
    // One day each, since start and end are the same. The two differ in their dates, so a card or
    // a message shows whose leave was meant.
    await rpc('time.leave.request', { typeId, start, end: start, half: 'none', reason: 'Family' })
  }
})
afterAll(() => company.close())

/** Says one thing after the other, with a yes to each card that is followed by "yes!", and tells what came of the last. */
async function last(who: string, texts: string[]) {
  let run = await runVexo(company, who, texts[0] ?? '')
  for (const text of texts.slice(1)) {
    const { thread } = run
    // Only the cards of the run just before are answered, and all of them at once. A “yes!” after
    // a run without cards sends an empty list of ids.
    const ids = run.events.flatMap(event => (event.t === 'confirm' ? event.id : []))
    run = await runVexo(
      company,
      who,
      text === 'yes!' ? { thread, confirm: { ids, yes: true } } : { thread, text },
    )
  }
  const cards = run.events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  const details = run.events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  // The details of all cards lie in one list and find takes the first, so with two cards this is
  // the message of the first that has one.
  const [due, message] = ['Due', 'Message'].map(name => details.find(({ k }) => k === name)?.v)
  const asks = run.reply.ask?.questions[0]?.question
  return { cards, due, message, asks, by: answeredBy(company, run), text: run.reply.text }
}

const RAFIS = "show rafi's leave"
// Each conversation begins with one person's leave; in the last three a remark about somebody else
// comes between. “it” then follows the remark, although that speaks of tomorrow and the request is
// for another day.
test.each([
  [[RAFIS, 'approve it'], /^Approve Rafi/],
  [[RAFIS, 'lipi wont come tomorrow she said', 'fine, approve it'], /^Approve Lipi/],
  [[RAFIS, 'lipi kal ashbe na bolse', 'ok approve koro'], /^Approve Lipi/],
  [[RAFIS, 'লিপি কাল আসবে না বলছে', 'অনুমোদন করো'], /^Approve Lipi/],
])('after %j, the leave is that of whoever was named last', async (texts, card) => {
  expect((await last('tanvir', texts)).cards).toEqual([expect.stringMatching(card)])
})

// The first text names no kind of leave, so nothing has been asked for yet. Its date has to be
// kept all the same.
test('“that day” is the one they just asked for, also where only the kind of leave was asked back', async () => {
  const { by, text } = await last('tanvir', ['i need leave on 16 december', 'who else is off that day?'])
  expect(by).toContain('leave_off')
  expect(text).toContain('16 Dec')
})

// Words about days get the leave put before them, as the reader didn't see the question they
// follow. The keys have nothing to do with the leave, so that message goes without it.
test.each([
  [RAFIS, 'tell him only one day is ok', /^Your leave of Mon 14 Dec: only one day is ok/],
  [RAFIS, 'oke bolo onno din nite', /^Your leave of Mon 14 Dec: onno din niben/],
  [RAFIS, 'tell him to bring the keys', /^Bring the keys/],
])('after “%s”, “%s” says what its reader can’t know', async (asked, wish, read) => {
  expect((await last('tanvir', [asked, wish])).message).toMatch(read)
})

// “him” is not the one whose leave it is: he can't approve it himself. The message therefore names
// the leave in full, since its reader wasn't part of the conversation.
test.each([
  ["when is rafi's leave", 'tell him not to approve it', 'Please don’t approve Rafi Islam’s leave.'],
  ['rafir chuti ke approve kore', 'take bolo approve na korte', 'Rafi Islam er chuti approve korben na.'],
])('after “%s”, “%s” goes to whoever decides on that leave', async (asked, wish, message) => {
  const { cards, message: read } = await last('farhana', [asked, wish])
  expect(cards).toEqual(['Write to Tanvir'])
  expect(read).toBe(message)
})

test.each([
  ["what is rafi's number", 'call his manager'],
  ['is rafi in today', "what is his manager's number"],
])('after “%s”, “%s” tells how to reach Tanvir', async (asked, wish) => {
  expect((await last('farhana', [asked, wish])).text).toContain('Tanvir Ahmed')
})

test('the week after next week is never next week once more', async () => {
  // The second list begins with the same question as the first, so the answers can be the same
  // only if “ar porer soptahe” was taken for next week again.
  const [next, then] = [['who is on leave next week'], ['who is on leave next week', 'ar porer soptahe?']]
  expect((await last('tanvir', then)).text).not.toBe((await last('tanvir', next)).text)
})

test.each([
  // nobody reads a question that was for the assistant
  [
    'how many people work here?',
    "tell rafi it's fine",
    "What is “it's fine” about? Rafi reads only this message.",
  ],
  [
    'is the salary of november approved?',
    'ask lipi to do it today, workers are asking',
    'The salary of November: do it today, workers are asking.',
  ],
])('after “%s”, “%s” names what it is about, or asks', async (asked, wish, read) => {
  // Either a message was prepared or a question was asked back, and one comparison serves both
  // rows. “it” becomes the salary of November in one; in the other the count of people gives it no
  // meaning.
  const { message, asks } = await last('tanvir', [asked, wish])
  expect(message ?? asks).toBe(read)
})

test('a name alone asks the same of that person', async () => {
  const { by } = await last('tanvir', ['who is in today?', 'rafi?'])
  expect(by).toEqual(['hours_worked'])
})

/**
 * Both messages were sent, and the one to Lipi last, so a bare “undo that” means hers.
 */
const TWO_TOLD = ['tell rafi to check the boiler', 'yes!', 'tell lipi to clean the floor', 'yes!']
test.each([
  ['undo that', /^Undo: Write to Lipi/],
  ['undo the one to rafi', /^Undo: Write to Rafi/],
  ["undo rafi's", /^Undo: Write to Rafi/],
  ['undo the message about the boiler', /^Undo: Write to Rafi/],
  ['rafi er ta undo koro', /^Undo: Write to Rafi/],
  ['take back rafis', /^Undo: Write to Rafi/],
  ["take rafi's back", /^Undo: Write to Rafi/],
  ['rafir ta ferot nao', /^Undo: Write to Rafi/],
  ['রাফিরটা ফেরত নাও', /^Undo: Write to Rafi/],
  ['undo the one to ayesha', undefined],
])('of two messages, “%s” takes back the one that it names, or none', async (text, card) => {
  const { cards, text: told } = await last('tanvir', [...TWO_TOLD, text])
  // The last row names somebody who got no message. Taking back the latest instead would undo the
  // wrong thing, so there has to be no card at all.
  expect(cards).toEqual(card ? [expect.stringMatching(card)] : [])
  if (!card) expect(told).toContain('I left all as it is')
})

// One request reached two people here, yet each message can be taken back by itself, also with
// “lipis” typed without an apostrophe.
test('of a message to two, “take back lipis” leaves the other', async () => {
  const { cards } = await last('tanvir', ['tell rafi and lipi that lunch is at 1', 'yes!', 'take back lipis'])
  expect(cards).toEqual(['Undo: Write to Lipi'])
})

const THREE_DAYS = 'i need casual leave from sunday to tuesday'
// Sunday to Tuesday is three days, and ending on Monday leaves two. In the second row the kind is
// given only after the correction, so the shorter time has to last through one more turn. The
// other rows withdraw the leave of 14 December; nobody says yes to those cards, so it is still
// there for the next row.
test.each([
  [[THREE_DAYS, 'no, until monday is enough'], /^Ask for 2 days/],
  [
    ['robi theke mongolbar porjonto chuti chai', 'na, sombar porjonto dile hobe', 'casual'],
    /^Ask for 2 days/,
  ],
  [['is my leave on 14 december approved?', 'ok cancel it then, plans changed'], /^Withdraw your leave/],
  [['is my leave on 14 december approved?', 'cancel it, ar lagbe na'], /^Withdraw your leave/],
  [['is my leave on 14 december approved?', 'না থাক, ছুটিটা বাতিল করো'], /^Withdraw your leave/],
])('%j changes what was spoken of, with whatever is said around it', async (texts, card) => {
  expect((await last('rafi', texts)).cards).toEqual([expect.stringMatching(card)])
})

// The last text may keep the person or the matter, or turn to something new. “how many are left”
// stays with the person just asked about, while “next chuti ta kobe” after a message to him is
// about holidays. Some rows have one text only, and there the words have to do by themselves.
test.each([
  ['tanvir', ["approve rafi's leave", 'আর কি কি বাকি আছে'], 'approvals_waiting'],
  ['tanvir', ["approve rafi's leave", 'what else is left?'], 'approvals_waiting'],
  ['tanvir', ['how long is maternity leave', 'who is on it now'], 'leave_off'],
  ['tanvir', ['tell rafi i am late', 'next chuti ta kobe'], 'holidays'],
  ['rafi', ['amar next chuti kobe'], 'leave_mine'],
  ['ayesha', ['approve the salaries of november', 'আগে বলো মোট কত'], 'salary_month'],
  ['ayesha', ['thank you! whose birthday is next'], 'birthdays'],
  ['ayesha', ['when does the new one start?'], 'team_joined'],
  ['ayesha', ['who took leave in december', 'who the most'], 'leave_most'],
  ['rafi', ['amar hajira dekhao', 'kon kon din late'], 'hours_worked'],
  // his, and not everybody's
  ['tanvir', ['rafi december e koydin chuti nise', 'ar koydin baki'], 'leave_left'],
  ['tanvir', ['how many days was rafi off in december', 'how many are left'], 'leave_left'],
  ['ayesha', ['ডিসেম্বরের ভ্যাট কত দিতে হবে', 'নভেম্বরের কত দিয়েছি'], 'money_tax_due'],
  // to work, and not away
  ['tanvir', ['is anyone working friday', 'put rafi on friday'], 'shift_change'],
  ['rafi', ['amar training ki baki', 'kobe sesh korte hobe'], 'own_courses'],
])('%s: the last of %j is answered by %s', async (who, texts, by) => {
  expect((await last(who, texts)).by).toEqual([by])
})

// A reminder is read days later, when “him” says nothing any more, so the name goes into the
// title. In the second row “him” may stay, because the title already has a name before it.
test.each([
  ['remind me to call him on sunday', /^Add “call Rafi/],
  ['remind me to call lipi and give him the key', /^Add “call lipi and give him the key”/],
])('after a question about Rafi, “%s” still says who that is on the day', async (text, card) => {
  expect((await last('tanvir', ["who is rafi's manager?", text])).cards.at(-1)).toMatch(card)
})

// Only one day was spoken of, so every way of saying “then” means 14 December. In English the date
// goes to the end of the sentence; in Bangla it takes the place of the words it stands for.
test.each([
  ['tell lipi to open the store that day', 'Open the store on 14 Dec.'],
  ['lipi ke bolo oidin er age store khulte', '14 Dec er age store khulben.'],
  ['লিপিকে বলো ওইদিন স্টোর খুলতে', '14 Dec স্টোর খুলবেন।'],
  ['লিপিকে বলো ওই সময় স্টোর খুলতে', '14 Dec স্টোর খুলবেন।'],
  ['lipi ke bolo tokhon store khulte', '14 Dec store khulben.'],
  ['ask lipi to open the store then', 'Open the store on 14 Dec.'],
])('after Rafi’s only leave, “%s” says when that is', async (text, message) => {
  expect((await last('tanvir', [RAFIS, text])).message).toBe(message)
})

// A guess would put the wrong days or nobody's name into something that is read later, so both end
// in a question. In the second nobody was named before “him”.
test.each([
  [['who is on leave in december', 'tell ayesha we need somebody for those two days'], 'On which days?'],
  [['remind me on sunday to call him'], 'Who or what is “him”? The item has to name it.'],
])('of %j nobody could tell what is meant, so they are asked', async (texts, question) => {
  expect((await last('tanvir', texts)).asks).toBe(question)
})

// Two figures about yesterday came before, and “total” could be taken as adding those up.
// “Together” is the word that such a sum would show.
test('a month that is asked for after two questions about one day is no sum of two', async () => {
  const { by, text } = await last('rafi', ['was i late yesterday', 'how many hours', 'total this month'])
  expect(by).toEqual(['hours_worked'])
  expect(text).not.toContain('Together')
})

// “everyone” is also how a notice is addressed, but these are hours of work, so no card may come
// of it.
test('what is to be done with everybody is no notice', async () => {
  expect((await last('tanvir', ['put everyone on 7 to 4 tomorrow'])).cards).toEqual([])
})

const OWN_LEAVE = 'how much leave do i have left'
test.each([
  [[OWN_LEAVE, 'ok then i take 2 days from sunday'], 'leave_request'],
  [['আমার আর কয়দিন ছুটি বাকি আছে', 'তাহলে রবিবার থেকে ২ দিন নিব'], 'leave_request'],
  [['amar koto chuti ache', 'tahole robi ar shombar lagbe'], 'leave_request'],
  [['who is off next week', 'ok i take monday off then'], 'leave_request'],
  [[OWN_LEAVE, 'then put in for monday and tuesday, my brother is getting married'], 'leave_request'],
  [['amar casual leave koydin ase', 'tahole sombar er jonno apply kore dao, bhaiyer biye'], 'leave_request'],
  [['আমার ছুটি কয়দিন বাকি', 'তাহলে সোমবার একটা নিয়ে দাও'], 'leave_request'],
  // those wish for no leave
  [[OWN_LEAVE, 'i need 2 more people from sunday'], undefined],
  [['who is off this week', 'i want next week'], undefined],
])('after an answer about leave, %j goes to %s', async (texts, skill) => {
  const { by } = await last('tanvir', texts)
  // For the wishes that aren't about leave it doesn't matter which skill answers, as long as none
  // asks for leave.
  if (skill) expect(by).toEqual([skill])
  else expect(by).not.toContain('leave_request')
})

// The second text has only the day. The kind comes from the question before it, and the title
// shows both.
test('leave taken of what was told has the kind that was asked about', async () => {
  const { cards } = await last('rafi', ['how much sick leave do i have', "i'll take monday then"])
  expect(cards).toEqual(['Ask for 1 day of sick leave'])
})

// The leads get a yes and stay in the company, so each row needs a name and a phone of its own.
// Most wishes point back with “okhane”, “him” or “them”, or name the lead in other letters. The
// last row names a bank instead, and has to become a plain item that leaves the new lead alone.
test.each([
  ['Rahim Fashion', '01819556671', 'okhane monday call korar reminder dio', /^Call Rahim Fashion on Mon/],
  ['Karim Store', '01819556672', 'call him on monday', /^Call Karim Store on Mon/],
  ['Selim Store', '01819556673', 'remind me to call them on monday', /^Call Selim Store on Mon/],
  ['Jahid Store', '01819556674', 'সোমবার উনাকে ফোন দেয়ার কথা মনে করায়ে দিও', /^Call Jahid Store on Mon/],
  ['Habib Store', '01819556676', 'সোমবার ৩টায় হাবিব স্টোররে ফোন দিতে মনে করায়ে দিও', /^Call Habib Store on Mon/],
  [
    'Nabil Store',
    '01819556677',
    'amare monday 3tay Nabil Store re phone dite mone koray dio',
    /^Call Nabil Store on Mon/,
  ],
  ['Mizan Store', '01819556675', 'remind me to call the bank on monday', /^Add “call the bank”/],
])('once %s (%s) was added as a lead, “%s” is about that', async (name, phone, text, card) => {
  const added = `add the lead ${name}, phone ${phone}, from facebook`
  const { cards } = await last('ayesha', [added, 'yes!', text])
  expect(cards.at(-1)).toMatch(card)
})

const TASK = 'make a task for rafi to clean the tables by saturday'
test.each([
  'na robibar porjonto time dao',
  'না রবিবার পর্যন্ত সময় দাও',
  'give him until sunday',
  'push it to sunday',
])('on a card that is due on Saturday, “%s” changes that alone', async text => {
  // The card still waits when the new day is given. The title has to stay word for word, and only
  // the day it is due moves from Saturday to Sunday.
  const { cards, due } = await last('tanvir', [TASK, text])
  expect(cards.at(-1)).toBe('Add “clean the tables”')
  expect(due).toMatch(/^Sun /)
})

// After a question, its answer is passed on; after a plain statement, the statement itself. In the
// third case either no message or one without the kind of leave will do, hence the empty text for
// none.
test('“tell lipi” passes on what was told, or else what they said themselves', async () => {
  const told = await last('tanvir', ['how many people work here?', 'tell lipi'])
  expect(told.message).toMatch(/people work here/)
  const said = await last('tanvir', ["rafi's machine is in the wrong place", 'tell lipi'])
  expect(said.message).toBe("Rafi's machine is in the wrong place.")
  // only some may know which kind of leave it is
  const away = await last('tanvir', ['when is rafi on leave?', 'tell lipi'])
  expect(away.message ?? '').not.toMatch(/casual/i)
})

// A decision that hangs on something later can't be put on a card, since a yes would decline the
// leave now. The reply repeats the condition, so the person sees why nothing was prepared.
test('leave is decided at once, or not at all', async () => {
  const { cards, text } = await last('tanvir', ["decline rafi's leave as soon as lipi is back"])
  expect(cards).toEqual([])
  expect(text).toContain('as soon as lipi is back')
})

// The first two bring a matter of their own and may not be drawn into the one before. In the last
// two “it” and “same day” mean nothing without the first text.
test.each([
  [['show my payslip', 'did i check in today'], 'attendance_mine'],
  [['what do i have to do today', 'kalke koto ghonta korsi'], 'hours_worked'],
  [['any new notices?', 'what does it say'], 'notice_read'],
  [['was i late yesterday', 'same day last week?'], 'hours_worked'],
])('after %j, the second is a question of its own, or of the first', async (texts, by) => {
  expect((await last('rafi', texts)).by).toEqual([by])
})

// The question is for the assistant and stays out: “who do i tell that” and “is there a training”
// are gone, while what the person said about the lift or about themselves goes along.
test.each([
  ['who do i tell that the lift makes a noise', 'tell lipi', 'The lift makes a noise.'],
  [
    'i want to learn overlock, is there a training',
    'ask lipi to teach me next week',
    'I want to learn overlock. Teach me next week.',
  ],
])('after “%s”, “%s” passes on only what they tell of themselves', async (asked, wish, message) => {
  expect((await last('rafi', [asked, wish])).message).toBe(message)
})
