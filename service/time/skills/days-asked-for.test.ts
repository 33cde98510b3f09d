/*
 * Tests what comes of people asking for leave in English, Bangla and romanised Bangla: the days,
 * kind and reason on the cards, and the questions asked where something is open. Most tests go
 * through told(), which sends the messages of one conversation in turn and reads what the last
 * answer brought. In the tables “ > ” parts one message from the next. One company serves the
 * whole file, which works because told() confirms no card; the test of “cancel it” is the one that
 * does, and it stores leave for Rafi.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

/** Today is Tuesday, 1 December 2026; Fridays are off. */
let company: StaffedCompany
// Opened once and shared. A test that confirms a card leaves its leave behind for those after it,
// so whoever adds one has to mind what later tests read of Rafi's days.
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

/** Says one thing after the other, and answers with what stands on the last cards, or what is asked last. */
async function told(who: string, texts: string[]) {
  // Undefined until the first message is answered, so that message goes out without a thread and
  // starts a conversation of its own. Rows of a table therefore don't hear each other.
  let last: Awaited<ReturnType<typeof runVexo>> | undefined
  // Sent one at a time, as a message needs the thread from the answer before it. Sent together,
  // “casual” would answer no question.
  for (const text of texts) last = await runVexo(company, who, { text, ...(last && { thread: last.thread }) })
  // Cards of earlier answers are dropped on purpose: after “casual leave on sunday > no, the day
  // after” the first card no longer counts. The args of a card stay wrapped in a list of their
  // own, so that two cards aren't run together into one.
  const cards = last?.events.flatMap(event => (event.t === 'confirm' ? [event.args] : [])) ?? []
  // Takes the first row of that name from a card, and nothing from a card without it. Two cards,
  // for Sunday and Wednesday, give two entries in the order they came.
  const on = (name: string) => cards.flatMap(args => args?.find(({ k }) => k === name)?.v ?? [])
  const questions = last?.reply.ask?.questions.map(({ question }) => question) ?? []
  // Questions stand in the same list as the days, so a row can expect “Which days?” where another
  // expects “2 Dec – 5 Dec”. It also means that a question nobody expected makes a test of days
  // fail.
  return {
    days: [...on('Days'), ...questions],
    reasons: on('Reason'),
    kinds: on('Kind'),
    text: last?.reply.text ?? '',
  }
}

// An illness is taken as an answer too: “jor” is fever, and it gives sick leave as “medical” does.
test.each([
  ['নৈমিত্তিক', 'Casual leave'],
  ['medical', 'Sick leave'],
  ['jor', 'Sick leave'],
  ['অসুস্থতা', 'Sick leave'],
  ['bina betone', 'Unpaid leave'],
])('asked which kind of leave, “%s” is %s', async (answer, kind) => {
  // The first message names a day and no kind, which brings the question that the second one
  // answers. The list is compared whole, so no card, or two of them, fails as a wrong kind would.
  expect((await told('rafi', ['I need Sunday off', answer])).kinds).toEqual([kind])
})

// A row holds who writes, what they say and the days expected, one entry for every card. Rafi asks
// for himself, Tanvir enters leave for him. Today being a Tuesday, “until tuesday” means the next
// one, 8 December, while “since sunday” looks back to 29 November. With Friday closed, two days
// from Friday 4 December take Saturday and Sunday, so they end on the 6th; 6 to 10 December has no
// Friday in it and takes 5 days, which is why “3 days” beside it brings a question.
test.each([
  // from today, or from the day spoken of, until then
  ['rafi', 'I need sick leave until Sunday', '1 Dec – 6 Dec'],
  ['rafi', 'রবিবার পর্যন্ত ক্যাজুয়াল ছুটি লাগবে', '1 Dec – 6 Dec'],
  ['rafi', 'robibar porjonto ashte parbo na, jor', '1 Dec – 6 Dec'],
  ['rafi', 'sick leave den kal theke robibar porjonto', '2 Dec – 6 Dec'],
  ['rafi', 'i need casual leave until tuesday', '1 Dec – 8 Dec'],
  ['rafi', 'কাল আসতে পারব না, জ্বর। ছুটি লাগবে > না, শনিবার পর্যন্ত দেন', '2 Dec – 5 Dec'],
  ['rafi', 'i need casual leave tomorrow > until sunday', '2 Dec – 6 Dec'],
  ['tanvir', 'put Rafi on sick leave till 8 december', '1 Dec – 8 Dec'],
  ['tanvir', 'Rafi is on sick leave since sunday', '29 Nov – 1 Dec'],
  ['tanvir', 'rafi robibar theke osustho, chuti likhe rakho', '29 Nov – 1 Dec'],
  // back on a day, they are away until the one before
  ['rafi', 'I will be back on Sunday, casual leave from tomorrow', '2 Dec – 5 Dec'],
  ['rafi', 'ami robibar ashbo, kal theke casual leave lagbe', '2 Dec – 5 Dec'],
  ['rafi', 'i need casual leave from 10 december, i will be back on 14 december', '10 Dec – 13 Dec'],
  ['rafi', "I need casual leave, I'll be back on Sunday", 'Which days?'],
  ['rafi', 'I need a casual leave till Sunday from Thursday', '3 Dec – 6 Dec'],
  ['rafi', 'রবিবার পর্যন্ত কাল থেকে ক্যাজুয়াল ছুটি লাগবে', '2 Dec – 6 Dec'],
  // nobody was away on days that are over, unless they say so
  ['rafi', "i'm sick, I can't come this week", '1 Dec – 4 Dec'],
  ['rafi', 'ei soptahe casual chuti lagbe', '1 Dec – 4 Dec'],
  ['tanvir', 'put Rafi on casual leave this week', '1 Dec – 4 Dec'],
  ['rafi', 'i was sick last week, put it in', 'Which days last week?'],
  ['rafi', 'i was sick last week, put it in > monday and tuesday', '23 Nov – 24 Nov'],
  // those just over are entered late, and nobody plans to be ill
  ['rafi', 'casual leave on 25 November', 'Wed 25 Nov'],
  ['rafi', 'amar 29 tarikher sick leave lagbe', 'Sun 29 Nov'],
  ['rafi', 'amar 29 tarikhe casual leave lagbe', 'Tue 29 Dec'],
  ['rafi', '20 tarikh aste parbo na, jor', 'Sun 20 Dec'],
  ['rafi', 'casual leave on 25 november > no, the 24th', 'Tue 24 Nov'],
  ['tanvir', 'Rafi was sick from 22 to 23 November, enter it', '22 Nov – 23 Nov'],
  ['tanvir', 'Enter unpaid leave for Rafi on the 25th', 'Wed 25 Nov'],
  // what is long over is wanted again, or entered very late
  ['rafi', 'book casual leave from 18 to 20 october', '18 Oct – 20 Oct 2027'],
  ['tanvir', 'put Rafi on casual leave from 18 to 20 october', 'Which days do you mean?'],
  [
    'tanvir',
    'put Rafi on casual leave from 18 to 20 october > 18 Oct 2027 to 20 Oct 2027',
    '18 Oct – 20 Oct 2027',
  ],
  ['tanvir', 'Enter sick leave for Rafi on 18 october', 'Sun 18 Oct'],
  // another first day leaves the last one as it was
  ['rafi', 'i need casual leave from 7 to 9 december > no, from the 8th', '8 Dec – 9 Dec'],
  ['rafi', '৭ তারিখ থেকে ৯ তারিখ ক্যাজুয়াল ছুটি লাগবে > না ৮ তারিখ থেকে', '8 Dec – 9 Dec'],
  // leave is all that they can mean
  ['rafi', 'robibar theke 2 din lagbe, bari jabo > casual', '6 Dec – 7 Dec'],
  // several days
  ['rafi', 'casual leave on the 3rd and 4th of february', '3 Feb – 4 Feb 2027'],
  ['rafi', 'i need casual leave february 10 and 11', '10 Feb – 11 Feb 2027'],
  ['rafi', 'robi ar sombar casual chuti lagbe', '6 Dec – 7 Dec'],
  ['rafi', 'robi o budhbar casual chuti chai', 'Sun 6 Dec', 'Wed 9 Dec'],
  ['rafi', 'casual leave on sunday, monday and wednesday', '6 Dec – 7 Dec', 'Wed 9 Dec'],
  ['rafi', 'i need 2 days casual leave, sunday and wednesday', 'Sun 6 Dec', 'Wed 9 Dec'],
  ['rafi', 'i need leave > sunday and wednesday > casual', 'Sun 6 Dec', 'Wed 9 Dec'],
  ['rafi', 'amar kal casual chuti lagbe, ma mara gese', 'Wed 2 Dec'],
  // one more, while it asks for the kind
  ['rafi', 'leave sunday > also monday > and wednesday > casual', 'Sun 6 Dec', 'Mon 7 Dec', 'Wed 9 Dec'],
  ['rafi', 'need leave > sunday > & monday > casual', 'Sun 6 Dec', 'Mon 7 Dec'],
  ['rafi', 'রবিবার ছুটি লাগবে > সোমবারও > ক্যাজুয়াল', 'Sun 6 Dec', 'Mon 7 Dec'],
  ['rafi', 'kal ashbo na > porshu o na > casual', 'Wed 2 Dec', 'Thu 3 Dec'],
  // what they pointed at was in the list of kinds
  ['rafi', 'leave sunday > 1st one > no, the 2nd', 'Wed 2 Dec'],
  // half a day
  ['rafi', 'কাল দুপুরের পর ক্যাজুয়াল ছুটি লাগবে', 'Wed 2 Dec, second half'],
  ['rafi', 'kal dupur porjonto casual chuti chai', 'Wed 2 Dec, first half'],
  ['rafi', 'casual leave sunday bikale', 'Sun 6 Dec, second half'],
  ['rafi', 'kal ordhek bela casual chuti lagbe', 'Which half of the day?'],
  ['rafi', 'casual leave tmrw half', 'Which half of the day?'],
  ['rafi', 'kal half chuti casual', 'Which half of the day?'],
  ['rafi', 'casual leave tmrw 1st half', 'Wed 2 Dec, first half'],
  ['tanvir', 'put Rafi on casual leave tomorrow afternoon', 'Wed 2 Dec, second half'],
  // another than they said first
  ['rafi', 'casual leave tomorrow > sorry not tomorrow, day after', 'Thu 3 Dec'],
  ['rafi', 'casual leave on sunday > no, the day after', 'Mon 7 Dec'],
  ['rafi', 'casual leave tomorrow morning > na thak, kalke full day nei', 'Wed 2 Dec'],
  // so many of them
  ['rafi', 'i need sick leave tomorrow > 2 din lagbe mone hoy', '2 Dec – 3 Dec'],
  ['rafi', 'i need leave tomorrow > casual, 2 days', '2 Dec – 3 Dec'],
  [
    'rafi',
    'i need 3 days casual leave from 6 to 10 december',
    'You said 3 days, and 6 Dec – 10 Dec takes 5 days of leave. Which do you mean?',
  ],
  ['rafi', 'i need 3 days casual leave from 6 to 10 december > 3 days', '6 Dec – 8 Dec'],
  ['rafi', 'i need 3 days casual leave from 6 to 10 december > 5 days', '6 Dec – 10 Dec'],
  // Friday is closed
  ['rafi', 'i need 2 days casual leave from friday', '4 Dec – 6 Dec'],
  ['rafi', 'sick leave on 3 december > no, 2 days, 3 and 4 december', '3 Dec – 4 Dec'],
])('%s: “%s”', async (who, said, ...days) => {
  // The days are gathered as rest arguments because rows differ in how many cards they expect.
  // Their order counts, and so does a card too many.
  expect((await told(who, said.split(' > '))).days).toEqual(days)
})

// “Kal” is both yesterday and tomorrow. With “chilo”, was, the fever was yesterday and the leave
// is for today, 1 December; with “dao”, give, it is for 2 December. Illness in the sentence
// settles the kind without a question, unless it is the child who has the fever: then “casual” has
// to follow.
test.each([
  ['আজকে শরীর খারাপ, কাজে আসতে পারব না', 'Tue 1 Dec', 'Sick leave'],
  ['kal jor chilo, ashte parbo na', 'Tue 1 Dec', 'Sick leave'],
  ['কাল আমার জ্বর, আসতে পারবো না, ছুটি লাগবে', 'Wed 2 Dec', 'Sick leave'],
  ['kal casual leave dao', 'Wed 2 Dec', 'Casual leave'],
  ['আমি আগামীকাল অসুস্থ, আসতে পারব না', 'Wed 2 Dec', 'Sick leave'],
  ['ami kal oshustho, ashte parbo na', 'Wed 2 Dec', 'Sick leave'],
  ['i am sick tomorrow, cant come', 'Wed 2 Dec', 'Sick leave'],
  // whoever stays with a child isn't ill
  ['কাল আমার ছেলের জ্বর, আসতে পারব না, ছুটি লাগবে > casual', 'Wed 2 Dec', 'Casual leave'],
  // what is put right while the kind is asked for
  ['i need leave tomorrow > casual, sat', 'Sat 5 Dec', 'Casual leave'],
  ['i need leave tomorrow > sonibar, kal na > casual', 'Sat 5 Dec', 'Casual leave'],
  ['কাল আমার ছেলের পরীক্ষা, দুপুরের পর হাফ বেলা ছুটি লাগবে > casual', 'Wed 2 Dec, second half', 'Casual leave'],
])('“%s” is %s, %s', async (said, days, kind) => {
  // Reason and text are left open here. The two lists still have to match in length, so there is
  // one card and no question beside it.
  expect(await told('rafi', said.split(' > '))).toMatchObject({ days: [days], kinds: [kind] })
})

test('“as” is no kind of leave, though “casual” has it', async () => {
  const { kinds } = await told('tanvir', ["Mark Rafi's absence on 25 November as sick leave"])
  expect(kinds).toEqual(['Sick leave'])
})

test('“cancel it” is for all days of a leave that was made longer', async () => {
  // The thread of this first answer is used to the end: “no, 2 days” and “cancel it” name no
  // leave, and have nothing but the conversation to refer to.
  const { thread, events } = await runVexo(company, 'rafi', 'casual leave on 14 december')
  // Says yes to every card of an answer at once, by the ids of its confirm events. If a change
  // came as two cards, both would be confirmed.
  const yes = (said: typeof events) => ({
    thread,
    confirm: { ids: said.flatMap(event => (event.t === 'confirm' ? event.id : [])), yes: true },
  })
  // The leave has to be entered before the next message, so that “no, 2 days” changes a leave that
  // exists and not a card that is still open.
  await runVexo(company, 'rafi', yes(events))
  // The inner call gets the card for the change, the outer one confirms it. From here on the leave
  // covers 14 and 15 December, a Monday and a Tuesday.
  await runVexo(company, 'rafi', yes((await runVexo(company, 'rafi', { thread, text: 'no, 2 days' })).events))
  await runVexo(company, 'rafi', yes((await runVexo(company, 'rafi', { thread, text: 'cancel it' })).events))
  // Read from the stored leave and not from what the assistant says about it.
  const { items } = await company.as('rafi').rpc('time.leave.list', { scope: 'mine', status: '', typeId: '' })
  // One entry for both days, as the lists must be equally long. It would fail if the second day
  // had become a leave of its own, or if just one of the days were cancelled.
  expect(items).toMatchObject([{ start: '2026-12-14', end: '2026-12-15', status: 'cancelled' }])
})

// The reason is what remains once the wish, its days and its kind are taken away, in the words
// they used. It may come with the wish or with the answer about the kind, as in “casual, my son is
// ill”. Where nothing remains, the card says “None given”.
test.each([
  ['kal ashte parbo na, mathay onek betha. sick leave diye den', 'mathay onek betha'],
  ['my mother died, i need leave tomorrow > casual', 'my mother died'],
  ['i have fever since yesterday, need leave today', 'i have fever since yesterday'],
  ['i need leave tomorrow > casual, my son is ill', 'my son is ill'],
  ['i need tomorrow off, unpaid', 'None given'],
  ['i need leave tomorrow > casual, mon kharap', 'mon kharap'],
  ['january 5 ar 6 tarikh chuti lagbe bari jabo > casual', 'bari jabo'],
  ['5 jan ekdin casual leave lagbe bari jabo', 'bari jabo'],
  ['৫ জানুয়ারি ছুটি লাগবে মেয়ের স্কুলে ভর্তি > casual', 'মেয়ের স্কুলে ভর্তি'],
  ['৫ জানুয়ারি ছুটি লাগবে বাচ্চা অসুস্থ > casual', 'বাচ্চা অসুস্থ'],
  ['casual chuti lagbe kalke', 'None given'],
  ['kal asbo na chuti lagbe biye ache > casual', 'biye ache'],
  // whoever says “give it” tells no reason
  ['amar kal chuti lagbe, dao > casual', 'None given'],
  ['আমার কাল ছুটি লাগবে, দেন স্যার > casual', 'None given'],
  ['i need leave tomorrow, approve it > casual', 'None given'],
  ['amar kal chuti lagbe, biye ache, diye den > casual', 'biye ache'],
  ['শরীরটা খারাপ, কাল আসতে পারব না, ছুটি লাগবে', 'শরীরটা খারাপ'],
])('the reason of “%s” stands on the card', async (said, reason) => {
  expect((await told('rafi', said.split(' > '))).reasons).toEqual([reason])
})

test('of days in another year, what is left then is told', async () => {
  // Said in December 2026, 5 January is a day of 2027, so that year's balance is the one that
  // matters.
  const { reply } = await runVexo(company, 'rafi', 'i need 5 january off')
  // The number is fetched and not written down here, so the test holds when the allowance of the
  // test company changes.
  const { balances } = await company.as('rafi').rpc('time.balances', company.ids.rafi ?? '', 2027)
  const casual = balances.find(({ name }) => name === 'Casual leave')
  // The year is part of the description, so an option that tells what is left in 2026 doesn't
  // match.
  expect(reply.ask?.questions[0]?.options).toContainEqual({
    ...{ label: 'Casual leave', description: `${casual?.left} days left in 2027` },
  })
})

// In the first row the hours come before the question about the kind, in the second along with its
// answer. Both times the last answer must tell of them, so in the first row the note has to
// outlast a question.
test.each(['i need 2 hours leave tomorrow > casual', 'i need leave tomorrow > casual, only 2 hours'])(
  'of “%s” it says what the card leaves out, also after a question',
  async said => {
    expect((await told('rafi', said.split(' > '))).text).toMatch(/^I can't take “2 hours” into account here/)
  },
)

// “Too”, or “o” in Bangla, adds a day with a card of its own. “7th and 8th” without it names the
// days anew, and replaces the 7th by one leave of two days.
test.each([
  ['i need leave on monday and tuesday', 'make it wednesday too', ['7 Dec – 8 Dec', 'Wed 9 Dec']],
  ['i need leave on the 7th', 'the 8th too', ['Mon 7 Dec', 'Tue 8 Dec']],
  ['i need leave on the 7th', '7th and 8th', ['7 Dec – 8 Dec']],
  ['আমার ৭ তারিখ ছুটি লাগবে', '৮ তারিখও', ['Mon 7 Dec', 'Tue 8 Dec']],
  ['ami 7 tarikh chuti chai', '8 tarikh o', ['Mon 7 Dec', 'Tue 8 Dec']],
])('after “%s”, “%s” adds a day while the kind is still asked for', async (wish, more, days) => {
  // The kind comes last because the cards wait for it; before that, told() would find just the
  // question.
  expect((await told('rafi', [wish, more, 'casual'])).days).toEqual(days)
})

// None of these says “leave”. “Casual” makes sense after them only if the first message was taken
// for a wish, and the kind was asked for.
test.each([
  'ami 7 tarikh theke 8 tarikh bari jabo',
  'আমি ৭ তারিখ থেকে ৮ তারিখ গ্রামের বাড়ি যাব',
  "i'm going home from the 7th to the 8th",
])('“%s” asks for leave', async wish => {
  expect((await told('rafi', [wish, 'casual'])).days).toEqual(['7 Dec – 8 Dec'])
})

// “No 2nd” is the second option here, and Sunday stays as it was. With “the” it is a date: in the
// long table, “no, the 2nd” at the same point moves the leave to 2 December.
test('“1st one”, “no 2nd” takes the second of the kinds that were offered', async () => {
  expect(await told('rafi', ['leave sunday', '1st one', 'no 2nd'])).toMatchObject({
    days: ['Sun 6 Dec'],
    kinds: ['Sick leave'],
  })
})

// In the last row “tomorrow” and “monday” are whole messages: they move the question of who came
// to another day. As that day is still to come, the answer has to say that it isn't known, and not
// that nobody came.
test.each([
  ['enough people on monday?', /work on Mon 7 Dec 2026/],
  ['sombar lok thakbe to?', /work on Mon 7 Dec 2026/],
  ['who came today > tomorrow > monday', /^Who comes on Mon 7 Dec 2026 isn't known yet/],
])('“%s” looks ahead', async (said, answer) => {
  expect((await told('tanvir', said.split(' > '))).text).toMatch(answer)
})
