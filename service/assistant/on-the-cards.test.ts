/*
 * Compares, word for word, what stands on the cards after one or more texts, since the people who
 * get a message or a reason read exactly that. cardsFor plays a conversation and returns its last
 * answer as short strings, and leftAfter shows which cards survive when something is ruled out.
 * The tables put texts beside the strings expected for them. One company is shared: Rafi and Lipi
 * both have leave waiting, and no test may say yes to deciding it, or later tests would find
 * nothing left to approve or decline.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { People } from '../people'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rafi, lipi, tanvir } = company.ids
  // Makes Tanvir the manager of Lipi, so her leave is his to answer just like Rafi's, and “my
  // team” holds both.
  company.inside(call => call.records(People).change(lipi, { managerId: tanvir }))
  await company.as('ayesha').rpc('projects.start')
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  // A Wednesday, from which the expected dates follow: tomorrow is Thu 3 Dec, Sunday is the 6th
  // and Monday the 7th. Moving this clock changes the dates in the tables below.
  company.clock.now = new Date('2026-12-02T06:00:00Z')
  // Yesterday's times for Rafi. Corrections quote them as what is replaced, such as “08:00 in
  // place of 08:46” or “18:00 in place of 17:21”.
  await company.as('tanvir').rpc('time.attendance.edit', rafi, '2026-12-01', '08:46', '17:21', 'Gate log')
  for (const [who, day] of [
    ['rafi', '2026-12-06'],
    ['lipi', '2026-12-07'],
  ] as const) {
    const { types } = await company.as(who).rpc('time.boot')
    const typeId = types.find(({ name }) => name.startsWith('Casual'))?.id ?? ''
    // One day of casual leave each, on Sunday for Rafi and Monday for Lipi. The reason “Family” is
    // what shows up on the cards that approve or decline it.
    const days = { typeId, start: day, end: day, half: 'none', reason: 'Family' } as const
    await company.as(who).rpc('time.leave.request', days)
  }
})
afterAll(() => company.close())

/** What tells one card from another: whom it is about, and what they read or what changes. */
const TELLS = ['Message', 'They are told', 'Due', 'Came', 'Left', 'Reason', 'Text', 'Note']

/** Says one thing after the other: what is asked back, and what stands on the cards of the last answer. */
async function cardsFor(who: string, ...texts: string[]) {
  let thread: string | undefined
  // Overwritten on each turn, so just the answer to the last text is returned. The earlier ones
  // serve to lead up to it.
  let told: string[] = []
  for (const text of texts) {
    const run = await runVexo(company, who, { text, ...(thread && { thread }) })
    thread = run.thread
    const asked = run.reply.ask?.questions.map(({ question }) => question) ?? []
    // A card becomes its title and those details whose key is in TELLS, joined by bars, as in “Add
    // “count the needles” | No date”. Other details, such as whom a task is for, are left out and
    // need a test of their own.
    const cards = run.events.flatMap(event =>
      event.t === 'confirm'
        ? [event.title, ...(event.args ?? []).flatMap(({ k, v }) => (TELLS.includes(k) ? v : []))].join(' | ')
        : [],
    )
    // Cards come before questions. When an answer has both, the expected list must have them in
    // this order.
    told = [...cards, ...asked]
    // With neither a card nor a question, the first line of the reply stands in, so plain answers
    // and refusals can be compared in the same tables.
    if (!told.length) told = [run.reply.text.split('\n')[0] ?? '']
  }
  return told
}

const WHY = 'Why? They read it, so that they know what to change.'
/**
 * Asked when a text could be the awaited answer as well as a new wish, in place of guessing one of
 * them.
 */
const WHETHER = 'Is that your answer, or something for me to do?'
/**
 * “Family” is the reason the leave was asked for, and what follows is the reason that the person
 * will read. The two must not be mixed up.
 */
const declined = (reason: string) => [`Decline Rafi Islam's leave | Family | ${reason}`]
const approved = ["Approve Rafi Islam's leave | Family"]

test.each<[string, string[]]>([
  ['we have a shipment that day', declined('we have a shipment that day')],
  ['change of plans', declined('change of plans')],
  ['kaj beshi, lok kom', declined('kaj beshi, lok kom')],
  ['no replacement for him', declined('no replacement for you')],
  ['ok approve it then', approved],
  ['thik ache approve kore dao', approved],
  ['approve his leave instead', approved],
  ['age bolo ke ke chutite ase', ['Nobody whose leave you can see is on leave today.']],
  // nothing at its beginning says that it asks
  ['casual leave koto din baki amar', ['[Your leave](time:1) this year, none taken so far:']],
  ['had a shipment that day', declined('had a shipment that day')],
  ["lipi's one as well", [WHY]],
  // Lipi can't know which
  ['tell lipi to come on that day', ['On which days?']],
  ['give it to lipi instead', [WHETHER]],
  // whoever asks for a moment gives no reason
  ...['দাঁড়াও', 'ektu por', 'ami pore bolbo', 'brb'].map(
    text => [text, ['All right, I do nothing more.']] as [string, string[]],
  ),
  ['phone', [WHETHER]],
])('asked why Rafi’s leave is declined, “%s” is taken for what it is', async (text, told) => {
  // Three outcomes are told apart: a real reason goes on the card, a new wish or question is dealt
  // with as such, and a doubtful text is asked about. A reason is turned towards its reader, so
  // “no replacement for him” becomes “for you”.
  expect(await cardsFor('tanvir', "decline rafi's leave", text)).toEqual(told)
})

test('asked whom to meet, two names are two of them', async () => {
  // Both names are readers of their own, and each message names the other person. “robibar 9 tay”
  // is Sunday at nine, hence Sun 6 Dec at 9:00.
  const [rafi, lipi, ...others] = await cardsFor('tanvir', 'robibar 9 tay meeting dako', 'rafi and lipi')
  expect([rafi, lipi, others]).toEqual([
    'Write to Rafi | Can we meet on Sun 6 Dec at 9:00, with Lipi?',
    'Write to Lipi | Can we meet on Sun 6 Dec at 9:00, with Rafi?',
    [],
  ])
})

test('no course is called by what somebody has', async () => {
  // The text mentions leave, so it must be answered as a question about leave and not be taken for
  // the title of a course.
  const [told] = await cardsFor('ayesha', 'give rafi a course', "lipi's leave")
  expect(told).toMatch(/^\[Lipi.*on leave/)
})

test('what may be an answer or a wish is asked about, also where it was typed into the question', async () => {
  const wish = 'give it to lipi instead'
  const { thread, reply } = await runVexo(company, 'tanvir', "decline rafi's leave")
  // Answers the question by its id, as the form in the app does, and not with a further text. The
  // doubt about whether it is an answer has to arise on this path too.
  const typed = { id: reply.ask?.id ?? '', answers: [{ answer: wish }] }
  const { reply: asks } = await runVexo(company, 'tanvir', { thread, answer: typed })
  expect(asks.ask?.questions[0]?.question).toBe(WHETHER)
  // The second question has an id of its own, so the answer must carry that one. Giving the same
  // words again settles the doubt, and they become the reason that Rafi is told.
  const chosen = { id: asks.ask?.id ?? '', answers: [{ answer: wish }] }
  const { events } = await runVexo(company, 'tanvir', { thread, answer: chosen })
  const args = expect.arrayContaining([{ k: 'They are told', v: wish }])
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', args }))
  // whoever says it again wants it done
  const again = await cardsFor('tanvir', 'add a task', "approve rafi's leave", "approve rafi's leave")
  expect(again).toEqual(approved)
  // The counterpart: words that can't be a wish to the assistant are taken as the title straight
  // away.
  const task = await cardsFor('tanvir', 'add a task', 'count the needles')
  expect(task).toEqual(['Add “count the needles” | No date'])
})

test.each([
  ['who has the most open leads', 'No lead is open that you can see in [All leads](leads:1).'],
  ['who has the most late leads', WHETHER],
  ['kal ke chutite', WHETHER],
  ['where are you', 'Write to Lipi | Where are you'],
  ['what happened to machine 4', 'Write to Lipi | What happened to machine 4'],
])('asked what Lipi is to read, “%s” is only sent where it can be for her alone', async (text, told) => {
  // What Lipi could answer is sent to her, such as “where are you”. What the assistant could
  // answer from its own records is answered or asked about, so it doesn't end up in her messages
  // by mistake.
  expect(await cardsFor('ayesha', 'write lipi a message', text)).toEqual([told])
})

test('of an approval and a refusal of the same leave, only the last stays on its card', async () => {
  const { thread } = await runVexo(company, 'tanvir', "decline rafi's leave, shipment that day")
  const { events } = await runVexo(company, 'tanvir', { thread, text: 'approve it' })
  // The refusal that was still waiting is declined by the new wish. If both cards stayed, a yes to
  // each would decide the same leave in opposite ways.
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirmed', declined: true }))
  expect(events).toContainEqual(
    expect.objectContaining({ t: 'confirm', title: "Approve Rafi Islam's leave" }),
  )
})

// A row holds who speaks, what they say, and then as many cards as should come of it. The type is
// spelled out because the rows differ in length. Where the words allow two readings, such as “tell
// rafi lipi come at 7”, a question stands in place of the cards.
test.each<[string, string, ...string[]]>([
  // what each of several people reads
  [
    'ayesha',
    'tell rafi and lipi to come at 7, and tell nila to stay home',
    'Write to Rafi | Come at 7',
    'Write to Lipi | Come at 7',
    'Write to Nila | Stay home',
  ],
  [
    'ayesha',
    'tell rafi no overtime on friday, and lipi the store is open till 8',
    'Write to Rafi | No overtime on Friday.',
    'Write to Lipi | The store is open till 8.',
  ],
  [
    'ayesha',
    'tell rafi to give nila the keys and lipi the list we have',
    'Write to Rafi | Give Nila the keys and Lipi the list we have.',
  ],
  [
    'ayesha',
    'tell lipi her leave is approved and nila that hers is declined',
    'Write to Lipi | Your leave is approved.',
    'Write to Nila | Your leave is declined.',
  ],
  [
    'ayesha',
    'rafi ar lipi ke bolo 7 tay ashte, nila ke bolo bashay thakte',
    'Write to Rafi | 7 tay ashben',
    'Write to Lipi | 7 tay ashben',
    'Write to Nila | Bashay thakben',
  ],
  [
    'ayesha',
    'tell rafi and lipi but not nila that we have a party',
    'Write to Rafi | We have a party.',
    'Write to Lipi | We have a party.',
  ],
  [
    'ayesha',
    'tell rafi lipi not to come on sunday',
    'Write to Rafi | Please don’t come on Sunday.',
    'Write to Lipi | Please don’t come on Sunday.',
  ],
  // for both, or about her
  ['ayesha', 'tell rafi lipi come at 7', 'Which of these do you mean?'],
  ['ayesha', 'tell rafi lipi is late', 'Write to Rafi | Lipi is late'],
  ['ayesha', 'tell nila rafi and lipi need help', 'Write to Nila | Rafi and Lipi need help.'],
  ['ayesha', 'tell nila rafi and lipi samples at 5', 'Which of these do you mean?'],
  ...[
    'tell nila rafi and lipi lunch at 1',
    'lunch at 1 tell nila rafi n lipi',
    'let nila rafi & lipi know lunch at 1',
    'lunch at 1, nila rafi r lipi ke janao',
  ].map((text): [string, string, ...string[]] => [
    'ayesha',
    text,
    ...['Nila', 'Rafi', 'Lipi'].map(name => `Write to ${name} | Lunch at 1`),
  ]),
  ['ayesha', 'msg rafi lipi: come at 7', 'Write to Rafi | Come at 7', 'Write to Lipi | Come at 7'],
  [
    'ayesha',
    'tell rafi n lipi meeting at 4pm today',
    'Write to Rafi | Meeting at 4pm today.',
    'Write to Lipi | Meeting at 4pm today.',
  ],
  [
    'ayesha',
    'remind rafi and lipi needle check at 3',
    'Write to Rafi | A reminder: needle check at 3.',
    'Write to Lipi | A reminder: needle check at 3.',
  ],
  ['ayesha', 'reply to rafi ok', 'Write to Rafi | Ok'],
  ['ayesha', 'rafi ke reply dao kal parbo na', 'Write to Rafi | Kal parbo na'],
  // what orders a message is no part of it
  ['ayesha', 'rafi re ekta msg den je kal 7 tay ashte hobe', 'Write to Rafi | Kal 7 tay ashte hobe.'],
  ['ayesha', 'kal 7 tay ashte hobe, rafi ke ekta message pathan', 'Write to Rafi | Kal 7 tay ashte hobe.'],
  ['ayesha', 'ekta sms koren rafi ke je kal 7 tay ashte hobe', 'Write to Rafi | Kal 7 tay ashte hobe.'],
  ['ayesha', 'রাফিকে মেসেজ করে দেন যে কাল ৭টায় আসতে হবে', 'Write to Rafi | কাল ৭টায় আসতে হবে।'],
  ['ayesha', 'send rafi a msg saying we start at 7 am', 'Write to Rafi | We start at 7 am.'],
  ['ayesha', 'message rafi to say that we start at 7 am', 'Write to Rafi | We start at 7 am.'],
  [
    'ayesha',
    'tell rafi to call nila and lipi to plan the day',
    'Write to Rafi | Call Nila and Lipi to plan the day.',
  ],
  [
    'ayesha',
    'message rafi: tell lipi to come and nila to stay',
    'Write to Rafi | Tell Lipi to come and Nila to stay.',
  ],
  // two wishes are two cards
  [
    'tanvir',
    "approve rafi's leave and lipi's",
    "Approve Rafi Islam's leave | Family",
    "Approve Lipi Akter's leave | Family",
  ],
  [
    'tanvir',
    "approve rafi's leave and tell him to come back on tuesday",
    "Approve Rafi Islam's leave | Family",
    'Write to Rafi | Come back on Tuesday.',
  ],
  // what they want before a message is a card as well, and what only says why is none
  ['tanvir', 'rafi leave ok, tell him enjoy', "Approve Rafi Islam's leave | Family", 'Write to Rafi | Enjoy'],
  [
    'tanvir',
    'ok for lipi leave and tell her get well',
    "Approve Lipi Akter's leave | Family",
    'Write to Lipi | Get well',
  ],
  [
    'rafi',
    'kal casual chuti lagbe, tanvir ke bolo',
    'Ask for 1 day of casual leave | None given',
    'Write to Tanvir | Kal casual chuti lagbe.',
  ],
  ['tanvir', 'lipi apa re ekta task dao, notun needle ana', 'Add “notun needle ana” | No date'],
  ['rafi', 'i am sick today, tell tanvir', 'Write to Tanvir | I am sick today.'],
  [
    'rafi',
    'im sick and cant come tomorrow, pls tell tanvir',
    'Ask for 1 day of sick leave | im sick',
    "Write to Tanvir | I'm sick and can't come tomorrow.",
  ],
  [
    'rafi',
    'আমি কাল অসুস্থ, আসতে পারব না, তানভীর ভাইকে জানায় দেন',
    'Ask for 1 day of sick leave | অসুস্থ',
    'Write to Tanvir | আমি কাল অসুস্থ, আসতে পারব না।',
  ],
  [
    'rafi',
    "i can't come to the meeting tomorrow, tell tanvir",
    "Write to Tanvir | I can't come to the meeting tomorrow.",
  ],
  [
    'tanvir',
    'rafi forgot to check out yesterday, tell him',
    'Write to Rafi | You forgot to check out yesterday.',
  ],
  // whoever names days alone asks for them, and other days in place of them move a leave
  ...['chuti kal', 'chuti 14 jan', 'ছুটি কাল', 'chuti next week'].map(
    text => ['rafi', text, 'Which kind of leave?'] as [string, string, string],
  ),
  ['rafi', 'cancel my leave on 6 and take 8 instead', 'Move your leave to other days'],
  ['rafi', 'leave 6 dec cancel, take 8', 'Move your leave to other days'],
  ['rafi', 'move my leave of 6 december to 13 to 14 december', 'Move your leave to other days'],
  [
    'tanvir',
    'add task clean line 3 for rafi and lipi',
    'Add “clean line 3” | No date',
    'Add “clean line 3” | No date',
  ],
  [
    'rafi',
    'add a task to call the bank tomorrow and one to send samples on sunday',
    'Add “call the bank” | Thu 3 Dec',
    'Add “send samples” | Sun 6 Dec',
  ],
  [
    'rafi',
    'kal bank e call korte ar robibar sample pathate mone koriye dio',
    'Add “bank e call korte” | Thu 3 Dec',
    'Add “sample pathate” | Sun 6 Dec',
  ],
  [
    'rafi',
    'add a task to call the bank and send samples on sunday',
    'Add “call the bank and send samples” | Sun 6 Dec',
  ],
  ['tanvir', 'add a task for rafi: send samples tomorrow', 'Add “send samples” | Thu 3 Dec'],
  [
    'rafi',
    'remind me on sunday to call the bank and on tuesday to send samples',
    'Add “call the bank” | Sun 6 Dec',
    'Add “send samples” | Tue 8 Dec',
  ],
  // what they say of coming and leaving
  [
    'rafi',
    'correct my attendance yesterday, the machine was down, i left at 8 pm',
    'Ask to correct your check-out | 20:00 in place of 17:21 | the machine was down',
  ],
  ...([
    'rafi gotokal 8 tay ashche kintu punch hoy nai, thik kore dao',
    'রাফি গতকাল ৮টায় আসছে কিন্তু পাঞ্চ হয় নাই, ঠিক করে দাও',
  ].map(text => [
    'tanvir',
    text,
    `Correct Rafi Islam's attendance | 08:00 in place of 08:46 | 17:21 | ${text.includes('punch') ? 'punch hoy nai' : 'পাঞ্চ হয় নাই'}`,
  ]) as [string, string, string][]),
  // all but the order is what a notice says, wherever the order stands
  ...([
    [
      '5 january sokal 10tay sobaike niye meeting, ekta notice dao',
      '5 January sokal 10tay sobaike niye meeting',
    ],
    ['একটা নোটিশ দাও: ৫ জানুয়ারি ১০টায় সবাইকে নিয়ে মিটিং', '৫ জানুয়ারি ১০টায় সবাইকে নিয়ে মিটিং'],
    [
      'meeting with everybody on 5 January at 10, put up a notice',
      'Meeting with everybody on 5 January at 10',
    ],
    ['সবাইকে ঈদের শুভেচ্ছা জানিয়ে একটা নোটিশ দাও', 'সবাইকে ঈদের শুভেচ্ছা'],
    [
      'সবাইকে নতুন বছরের শুভেচ্ছা জানিয়ে একটা নোটিশ দাও, শনিবার কাজ শুরু ১০টায়',
      'সবাইকে নতুন বছরের শুভেচ্ছা | সবাইকে নতুন বছরের শুভেচ্ছা। শনিবার কাজ শুরু ১০টায়।',
    ],
    ['shonibar 10tay kaj shuru, eta likhe ekta notice dao sobaike', 'Shonibar 10tay kaj shuru'],
    ['sobaike notice diye janao je lift nosto', 'Lift nosto'],
    ['সবাইকে ধন্যবাদ জানাও', 'সবাইকে ধন্যবাদ'],
    ['post a notice wishing everybody a happy new year', 'We wish everybody a happy new year'],
  ].map(([text, said]) => ['ayesha', text, `Post a notice: ${said}`]) as [string, string, string][]),
  // nobody here is called so, and it is for nobody else
  [
    'ayesha',
    'shonibar 10 tay fire training, sewing er shobai ke notice dao',
    'Draft a notice: Shonibar 10 tay fire training',
  ],
  ['ayesha', '5 january meeting niye ekta notice dao', 'What should it say?'],
  ['ayesha', 'সবাইকে শনিবারের মিটিংয়ের কথা জানিয়ে একটা নোটিশ দাও', 'What should it say?'],
  [
    'ayesha',
    'lipi ke 3 january sokal 11 tay meeting e dako, appraisal niye',
    'Write to Lipi | Can we meet on Sun 3 Jan at 11:00 about appraisal?',
  ],
  ['rafi', 'ami aj jor, ashte parbo na', 'Ask for 1 day of sick leave | jor'],
  ['tanvir', 'send a msg to lipi: check the invoice', 'Write to Lipi | Check the invoice'],
  [
    'rafi',
    'robibar mone koraiyen buyer ke sample pathate hobe',
    'Add “buyer ke sample pathate hobe” | Sun 6 Dec',
  ],
  // that needs no leave
  ['rafi', "i can't come to the meeting tomorrow", 'Whom should I tell?'],
  ['rafi', 'আমি কাল মিটিংয়ে আসতে পারব না', 'Whom should I tell?'],
  // another reader is no message
  ['tanvir', 'tell lipi and nila', 'What should it say?'],
])('%s says “%s”', async (who, text, ...cards) => {
  // The whole list is compared in order, so one card too many fails as surely as a wrong word. The
  // wording is checked from the reader's side: “nila that hers is declined” has to reach Nila as
  // “Your leave is declined.”
  expect(await cardsFor(who, text)).toEqual(cards)
})

test.each<[string[], ...string[]]>([
  // what is wanted in place of what they drop, also where the first still waited for its words
  [
    ['tell rafi the lift is broken', 'ignore that, tell lipi it is repaired'],
    'Write to Lipi | The lift is repaired.',
  ],
  [['tell rafi', 'forget it and tell lipi the lift is repaired'], 'Write to Lipi | The lift is repaired.'],
  [['রাফিকে বলো লিফট নষ্ট', 'বাদ দাও, লিপিকে বলো লিফট ঠিক আছে'], 'Write to Lipi | লিফট ঠিক আছে'],
  [
    ['tell rafi', 'ignore my last message, the lift works'],
    'Write to Rafi | Ignore my last message, the lift works.',
  ],
  // somebody else is to hear it, or to hear something else
  [["don't tell rafi, tell lipi the lift is repaired"], 'Write to Lipi | The lift is repaired.'],
  [['rafi ke bolo na, lipi ke bolo lift thik ache'], 'Write to Lipi | Lift thik ache'],
  [['tell rafi the lift is broken', "don't tell rafi, tell lipi"], 'Write to Lipi | The lift is broken.'],
  ...['not rafi, tell lipi', 'no not him. tell lipi', 'sorry, tell lipi not him', 'oke na, lipi ke bolo'].map(
    (said): [string[], string] => [
      ['tell rafi the lift is broken', said],
      'Write to Lipi | The lift is broken.',
    ],
  ),
  [['tell rafi the lift is broken', 'রাফিকে না, লিপিকে বলো'], 'Write to Lipi | The lift is broken.'],
  [["don't approve rafi's leave, approve lipi's leave"], "Approve Lipi Akter's leave | Family"],
  // both of those named together, or one after the other
  [['where are rafi and lipi', 'tell both to come at 7'], 'Write to 2 people, each alone | Come at 7'],
  [
    ['tell rafi the lift works', 'and lipi?', 'dujonke bolo kal ashte'],
    'Write to 2 people, each alone | Kal ashben',
  ],
  [['tell both rafi and lipi to come at 7'], 'Write to Rafi | Come at 7', 'Write to Lipi | Come at 7'],
  [
    ['where is rafi', 'tell both to come early'],
    'I sent nothing, as I can’t tell which two you mean. Tell me their names.',
  ],
  [['tell rafi to come at 7', 'and lipi?'], 'Write to Lipi | Come at 7'],
  // what may be a question to the assistant isn't sent off as a message
  [['rafi ke bolo', 'aj ke ke asheni'], WHETHER],
  [['tell rafi', 'the needles are finished'], 'Write to Rafi | The needles are finished.'],
  // nor is what somebody else is to be told
  [['message rafi', 'tell lipi the file is ready'], 'Write to Lipi | The file is ready.'],
  [['message rafi', 'lipi ke bolo file ready'], 'Write to Lipi | File ready'],
  [['tell her i need it today'], 'Whom do you mean? Ask me again with the name.'],
])('after %j, the last is told to whom it is for', async (texts, ...cards) => {
  // All texts of a row are one conversation held by Tanvir, and just the last answer is compared.
  // The message may therefore come from an earlier text: after “tell rafi the lift is broken” and
  // “not rafi, tell lipi”, Lipi reads “The lift is broken.”
  expect(await cardsFor('tanvir', ...texts)).toEqual(cards)
})

test.each([
  ['ekta task banao rafir jonno kapor gunte hobe', 'kapor gunte hobe', 'Rafi Islam'],
  ['একটা টাস্ক বানাও রাফির জন্য কাপড় গুনতে হবে', 'কাপড় গুনতে হবে', 'Rafi Islam'],
  ['rafi er jonno kaj: kapor gona', 'kapor gona', 'Rafi Islam'],
  ['add task: kapor gona, rafir jonno', 'kapor gona', 'Rafi Islam'],
  ['ekta task banao rafir jonno cake kinte hobe', 'rafir jonno cake kinte hobe', 'Tanvir Ahmed'],
  ['task: machine er jonno tel ana', 'machine er jonno tel ana', 'Tanvir Ahmed'],
  ['amake kal mone koriye dio sui kinte hobe', 'sui kinte hobe', 'Tanvir Ahmed'],
  ['rafi ke mone koriye dio, kal audit', 'audit', 'Rafi Islam'],
  ['remind me fri mornign to buy needles', 'buy needles', 'Tanvir Ahmed'],
  ['remind me on Tuesday the 8th to buy needles', 'buy needles', 'Tanvir Ahmed'],
])('“%s” names what is to be done, and who does it', async (text, item, whose) => {
  // Read from the events directly, as cardsFor leaves out the keys Item and For that matter here.
  const { events } = await runVexo(company, 'tanvir', text)
  // “rafir jonno” can say who does the work or be part of the work. Counting the cloth goes to
  // Rafi, whereas buying a cake for him stays whole and belongs to Tanvir, who speaks.
  const args = expect.arrayContaining([
    { k: 'Item', v: item },
    { k: 'For', v: whose },
  ])
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', args }))
})

test('a notice to everybody is put right to be for some of them alone', async () => {
  // The text comes first and the expected readers after it. “only tomorrow” has none, so readers
  // is an empty list and no new card may appear.
  for (const [text, ...readers] of [
    ['no, only the managers', 'Nila Das and Tanvir Ahmed'],
    ['shudhu managers', 'Nila Das and Tanvir Ahmed'],
    ['shudhu managerder dao', 'Nila Das and Tanvir Ahmed'],
    ['send it to the managers', 'Nila Das and Tanvir Ahmed'],
    ['only tomorrow'],
  ] as const) {
    // A fresh notice for each correction, so no row builds on the one before.
    const { thread } = await runVexo(company, 'ayesha', 'post a notice that the lift is broken')
    const { events } = await runVexo(company, 'ayesha', { thread, text })
    const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
    expect(cards.map(({ args }) => args?.find(({ k }) => k === 'For')?.v)).toEqual(readers)
  }
})

test.each([
  'gotokal ami 8 tay ashchi kintu machine e uthe nai, thik kore den',
  'gotokal sokal 8 tay ashchi kintu machine e uthe nai',
  "yesterday i came at 8 but the machine didn't take it, please fix it",
  'গতকাল আমি ৮টায় এসেছি কিন্তু মেশিনে ওঠে নাই, ঠিক করে দেন',
])('all of “%s” counts, and why it is missing denies nothing of it', async text => {
  // With no answer at all, card falls back to an empty string and the match below fails with a
  // readable message.
  const [card = ''] = await cardsFor('rafi', text)
  // The last part asks for some reason without fixing its words. “uthe nai” and “didn't take it”
  // hold a negation that belongs to the reason and must not undo the wish to correct the time.
  expect(card).toMatch(/^Ask to correct your check-in \| 08:00 in place of 08:46 \| \S+/)
})

test.each([
  ["approve rafi's expense", 'bills, expenses or payments'],
  ['rafi er khoroch ta approve kore dao', 'bills, expenses or payments'],
  ['রাফির ওভারটাইম অনুমোদন করো', 'overtime'],
  ['rafir chithi ta approve koro', 'letters'],
])('“%s” approves nothing else of his', async (text, about) => {
  const [told] = await cardsFor('tanvir', text)
  // A plain string is looked for as a part of the reply. The one other thing that waits is his
  // leave, which must not be approved in place of the expense, overtime or letter.
  expect(told).toMatch(
    `Nothing of Rafi Islam about ${about} waits for your answer. 1 other thing of theirs does`,
  )
})

test('two places of a list are two wishes, and what was done stays when they forget about it', async () => {
  // Leaves Lipi with two tasks, both due Thu 3 Dec. Each gets its yes before “forget it”, which
  // can then no longer take the finished work away.
  for (const title of ['Call the bank', 'Send the samples']) {
    const { thread, events } = await runVexo(company, 'lipi', `Add a task: ${title} tomorrow`)
    const ids = events.flatMap(event => (event.t === 'confirm' ? event.id : []))
    await runVexo(company, 'lipi', { thread, confirm: { ids, yes: true } })
    const { reply } = await runVexo(company, 'lipi', { thread, text: 'forget it' })
    expect(reply.text).toContain('stays')
  }
  // “The first one” and “the second” point into the list that the first text brought up, so both
  // texts have to be in the same conversation.
  const [finish, move] = await cardsFor(
    'lipi',
    'what are my tasks',
    'finish the first one and move the second to monday',
  )
  expect(finish).toMatch(/^Move \S+ to Done$/)
  expect(move).toMatch(/^Make \S+ due Mon 7 Dec \| Thu 3 Dec → Mon 7 Dec$/)
  // The second word of either title is the key of the task, as in “Move KEY to Done”. The two must
  // differ, or both wishes would have landed on the same task.
  expect(finish?.split(' ')[1]).not.toBe(move?.split(' ')[1])
})

/** Which cards wait after something was ruled out, and what is said of it. */
async function leftAfter(wish: string, ruledOut: string) {
  const { thread, events } = await runVexo(company, 'tanvir', wish)
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  const after = await runVexo(company, 'tanvir', { thread, text: ruledOut })
  // Ruling something out may take cards away but must not prepare new ones.
  expect(after.events.filter(({ t }) => t === 'confirm')).toEqual([])
  const gone = after.events.flatMap(event => (event.t === 'confirmed' && event.declined ? event.id : []))
  // Cards that were not declined count as still waiting. They are given by title, in the order in
  // which they first came.
  return {
    left: cards.filter(({ id }) => !gone.includes(id)).map(({ title }) => title),
    text: after.reply.text,
  }
}

/**
 * Bare titles, without the reason that cardsFor would add, since leftAfter compares titles.
 */
const [RAFIS, LIPIS] = ["Approve Rafi Islam's leave", "Approve Lipi Akter's leave"]
const LATE = 'tell nila that the line is late because lipi was sick'

test.each<[string, string, string[], RegExp]>([
  ["approve rafi's leave and lipi's", "no, not lipi's", [RAFIS], /nothing is done about Lipi Akter/],
  // one wish for all, which names nobody
  ['approve all leave requests', 'not lipi', [RAFIS], /nothing is done about Lipi Akter.*Rafi Islam/],
  ['approve all leave requests', "don't approve lipi", [RAFIS], /nothing is done about Lipi Akter/],
  ['approve all leave requests', "approve all but lipi's", [RAFIS], /nothing is done about Lipi Akter/],
  ['approve all leave requests', 'lipi bade', [RAFIS], /nothing is done about Lipi Akter/],
  ['approve all leave requests', 'লিপিরটা না', [RAFIS], /nothing is done about Lipi Akter/],
  ['approve all leave requests', 'not lipi she has an exam', [RAFIS], /nothing is done about Lipi Akter/],
  ['approve all leave requests', 'lipi ke na, o kal chutite', [RAFIS], /nothing is done about Lipi Akter/],
  ['approve all leave requests', 'no lipi', [RAFIS], /nothing is done about Lipi Akter/],
  ['approve all leave requests', 'না লিপি', [RAFIS], /nothing is done about Lipi Akter/],
  ['approve all leave requests', 'lipi no', [RAFIS], /nothing is done about Lipi Akter/],
  ['approve all leave requests', "lipi's not", [RAFIS], /nothing is done about Lipi Akter/],
  ['approve all leave requests', "everyone's but lipi's", [RAFIS], /nothing is done about Lipi Akter/],
  ['approve all leave requests', "not lipi's, the other one", [RAFIS], /nothing is done about Lipi Akter/],
  ['approve all leave requests', 'also not lipi', [RAFIS], /nothing is done about Lipi Akter/],
  ["approve rafi's leave", 'no rafi', [], /nothing is done about Rafi Islam/],
  ['approve all leave requests', 'stop', [], /took that away, and nothing is changed/],
  ["approve rafi's leave", 'wait who else is off that day', [RAFIS], /on 6 Dec 2026/],
  ['approve all leave requests', 'not rafi and lipi', [], /nothing is done about Rafi Islam and Lipi Akter/],
  ['approve all leave requests', "only lipi's", [LIPIS], /only Lipi Akter/],
  ['approve all leave requests', 'oke chara', [RAFIS, LIPIS], /^Whose, or which one/],
  ['approve all leave requests', 'not nila', [RAFIS, LIPIS], /^No card names Nila/],
  ['approve all leave requests', "don't run payroll", [RAFIS, LIPIS], /Still waiting for your yes/],
  ['tell nila and lipi to come at 7', "don't send it to lipi", ['Write to Nila'], /about Lipi Akter/],
  ['tell nila and lipi to come at 7', 'লিপিকে পাঠিও না', ['Write to Nila'], /about Lipi Akter/],
  // one card can't do without it
  [LATE, "don't mention lipi", [], /can't leave Lipi Akter out of “Write to Nila”.* nothing of it is done/],
  [LATE, "don't tell her that", [], /took away “Write to Nila”/],
])('after “%s”, “%s” leaves %j', async (wish, ruledOut, left, text) => {
  // The rows tell three things apart: a person who is ruled out loses their card, “only” keeps
  // that person's card and drops the others, and a text that is unclear or about something else
  // leaves every card waiting.
  const after = await leftAfter(wish, ruledOut)
  // The order of the cards doesn't matter here. sort works in place, so left is copied first to
  // keep the row of the table as it is.
  expect(after.left.sort()).toEqual([...left].sort())
  expect(after.text).toMatch(text)
})

test.each([
  ['Rafi Islam', RAFIS],
  ['Lipi Akter', LIPIS],
])('the oldest leave of %s is nobody else’s', async (whose, card) => {
  const { events } = await runVexo(company, 'tanvir', `approve the oldest leave of ${whose}`)
  // Both people have leave waiting and Rafi's is for the earlier day, so the row for Lipi shows
  // that the name narrows the choice before the oldest is picked.
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual([card])
})

test.each(["no not his, lipi's", 'rafi er ta na, lipir ta'])(
  'after a card for Rafi’s leave, “%s” has Lipi’s in its place',
  async text => {
    const { thread } = await runVexo(company, 'tanvir', "approve rafi's leave")
    const { events } = await runVexo(company, 'tanvir', { thread, text })
    // The card that waited has to go as the other one comes. Otherwise a yes to both would approve
    // the leave that was just ruled out.
    expect(events).toContainEqual(expect.objectContaining({ t: 'confirmed', declined: true }))
    expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual([LIPIS])
  },
)

test.each(['yes cancel', 'cancel it', 'ok cancel leave', 'batil koro', 'হ্যাঁ, বাতিল করো'])(
  '“%s” agrees to a card that withdraws leave, and “never mind” does not',
  async agrees => {
    // The card is itself about cancelling, so “cancel it” could mean that the card should go ahead
    // or that it should be dropped. It is read as agreement here.
    const { thread, events } = await runVexo(company, 'rafi', 'cancel my leave on 6 december')
    expect(events).toContainEqual(expect.objectContaining({ title: 'Withdraw your leave of Sun 6 Dec' }))
    const { reply, events: after } = await runVexo(company, 'rafi', { thread, text: agrees })
    // Agreeing in words still does nothing by itself: the reply points to the button and the card
    // goes on waiting, which the next line checks.
    expect(reply.text).toContain('press “Yes, do it”')
    expect(after.filter(({ t }) => t === 'confirmed')).toEqual([])
    // Sent in the same conversation after the agreement, which proves that the card was still open
    // and can be dropped.
    const { events: dropped } = await runVexo(company, 'rafi', { thread, text: 'never mind' })
    expect(dropped).toContainEqual(expect.objectContaining({ t: 'confirmed', declined: true }))
  },
)

test.each<[string[], string[]]>([
  [['tell lipi well done', 'no wait, tell nila'], ['Write to Nila | Well done']],
  [['tell lipi to come to my office', 'wait, tell nila instead'], ['Write to Nila | Come to my office.']],
  [['tell lipi to come to my office', 'no, tell nila to wait'], ['Write to Nila | Wait']],
  [['tell lipi to come to my office', 'not lipi, nila'], ['Write to Nila | Come to my office.']],
  [['tell lipi, no, nila, to come on sunday, sorry, monday'], ['Write to Nila | Come on Monday']],
  [['lipi na, nila ke bolo kal ashte'], ['Write to Nila | Kal ashben']],
  [['tell lipi no nila today'], ['Write to Lipi | No Nila today']],
  [['tell lipi line 2 is down, no wait tell nila'], ['Write to Nila | Line 2 is down.']],
  [['লিপিকে বলো লাইন ২ বন্ধ, না না নীলাকে বলো'], ['Write to Nila | লাইন ২ বন্ধ']],
  [['lipi ke bolo line 2 bondho, na na nila ke bolo'], ['Write to Nila | Line 2 bondho']],
  [['tell lipi line 2 is down, no wait, tell nila line 3 is down'], ['Write to Nila | Line 3 is down.']],
  [
    ['tell rafi to come at 7 and lipi to stay home, no wait, tell nila'],
    ['Write to Rafi | Come at 7', 'Write to Nila | Stay home'],
  ],
  [
    ['tell lipi no power, no water, and tell nila to wait'],
    ['Write to Lipi | No power, no water.', 'Write to Nila | Wait'],
  ],
  [['tell lipi that rafi is away, no, nila'], ['Write to Lipi | Rafi is away, no, Nila.']],
  // whoever reads it as well reads what is right
  ...[
    [
      'tell lipi we need 12 machines on line 4',
      '15 machines, and also tell nila',
      'We need 15 machines on line 4.',
    ],
    ['লিপিকে বলো ১২টা মেশিন লাগবে', '১৫টা মেশিন, নীলাকেও বলো', '১৫টা মেশিন লাগবে'],
    ['lipi ke bolo 12 ta machine lagbe', '15 ta machine, ar nila keo bolo', '15 ta machine lagbe.'],
  ].map(
    ([first = '', then = '', text]) =>
      [
        [first, then],
        [`Write to Lipi | ${text}`, `Write to Nila | ${text}`],
      ] as [string[], string[]],
  ),
  // nothing of what Lipi was told is wrong
  ...[
    ['tell nila i told lipi and will help her', 'I told Lipi and will help her.'],
    ['tell nila i told lipi and rafi', 'I told Lipi and Rafi.'],
    ['nila ke bolo ami lipi ke bolsi ar take help korbo', 'Ami Lipi ke bolsi ar take help korbo.'],
  ].map(
    ([then = '', text]) =>
      [['tell lipi we need 12 machines', then], [`Write to Nila | ${text}`]] as [string[], string[]],
  ),
  ...['nila instead', 'বরং নীলাকে', 'nila ke borong'].map(
    whom => [['tell lipi', whom, 'well done'], ['Write to Nila | Well done']] as [string[], string[]],
  ),
  [['tell lipi', 'use the red thread instead'], ['Write to Lipi | Use the red thread instead.']],
  // whoever is named in it, and not whoever gets it
  [['tell nila that rafi is sick', 'not rafi, lipi'], ['Write to Nila | Lipi is sick']],
  [['নিলাকে বলো রাফির ছুটি কাল', 'রাফি না, লিপি'], ['Write to Nila | লিপির ছুটি কাল']],
  [['tell nila to call rafi', 'no, lipi'], ['Which of these do you mean?']],
  [['tell nila to call rafi', 'no, lipi', 'Tell Nila Das: call lipi'], ['Write to Nila | Call Lipi']],
])('of %j, only what somebody is to read goes on the card', async (texts, cards) => {
  expect(await cardsFor('tanvir', ...texts)).toEqual(cards)
})

test.each(['make it 11 instead', '11 instead', 'no, at 11 instead'])(
  '“%s” changes the hour of a reminder that waits',
  async text => {
    const reminder = 'remind me to count the needles on sunday at 10'
    // The hour is part of the task's title and not of its date, so “at 10” becomes “at 11” there
    // while Sun 6 Dec stays.
    expect(await cardsFor('tanvir', reminder, text)).toEqual(['Add “count the needles at 11” | Sun 6 Dec'])
  },
)

/**
 * The 17:21 comes from the attendance entered in the setup, and 18:00 is what the corrected “6”
 * has to become for somebody who leaves in the evening.
 */
const ASKED_OUT = 'Ask to correct your check-out | 18:00 in place of 17:21 | the machine was off'

test.each<[string[], string]>([
  [['i forgot to punch out 1 dec', '5', 'no 6', 'the machine was off'], ASKED_OUT],
  [['i forgot to punch out yesterday, left 5', '6 sorry', 'the machine was off'], ASKED_OUT],
  [['i forgot to punch out yesterday, left 5', '6', 'the machine was off'], ASKED_OUT],
  ...['sry 6', '6:00*', 'bhul 6', 'vul hoise 6 tay'].map(
    right =>
      [['i forgot to punch out yesterday, left 5', right, 'the machine was off'], ASKED_OUT] as [
        string[],
        string,
      ],
  ),
  [['i forgot to punch out yesterday, left 5', 'oh its ok then'], 'All right.'],
  // the day, or another hour, may be meant as well
  [['i forgot to punch out 1 dec, left 5pm', 'no 6'], 'At what time, such as 17:30?'],
  [['i forgot to punch yesterday, came 8 left 5', 'no 6'], 'What was forgotten?'],
])('of %j, a number after an hour is that hour, and neither a day nor a reason', async (texts, told) => {
  // After “left 5”, a lone 6 replaces the hour, so 17:00 turns into 18:00 and the next text is the
  // reason. Where the first text also names 1 December or a second hour, the 6 could correct
  // either, and a question has to come back.
  expect(await cardsFor('rafi', ...texts)).toEqual([told])
})

test.each<[string[], string]>([
  [['i will be late tomorrow', '1 hour'], 'I will be late tomorrow: 1 hour.'],
  [['running late', '30 min', 'traffic', 'no 20 min'], 'Running late: 20 min, traffic.'],
  [['aj ektu age jabo', '4 tay'], 'Aj ektu age jabo: 4 tay.'],
  [['আজ দেরি হবে', '২০ মিনিট'], 'আজ দেরি হবে: ২০ মিনিট।'],
  [['tell boss im late', '20 min'], "I'm late: 20 min."],
  [['tell madam i will be late'], 'I will be late.'],
  [['tell manager i will leave at 4'], 'I will leave at 4.'],
])('of %j, their manager reads one whole message', async (texts, message) => {
  // The pieces given one by one are joined into a single message. In the longest row “20 min”
  // takes the place of “30 min” while “traffic”, said in between, is kept.
  expect(await cardsFor('rafi', ...texts)).toEqual([`Write to Tanvir | ${message}`])
})

test('a number that counts nothing is added to no message', async () => {
  // “1 hour” and “30 min” carry a unit and are added to the message in the table above. A bare 20
  // could be minutes or anything else, so it is questioned.
  const [told] = await cardsFor('rafi', 'i will be late', '20')
  expect(told).toMatch(/^I'm not sure what that number is for/)
})

test('each card that is put right takes the place of its own', async () => {
  const { thread, events } = await runVexo(company, 'tanvir', 'tell nila and lipi to come at 7')
  const before = events.flatMap(event => (event.t === 'confirm' ? event.id : []))
  const after = await runVexo(company, 'tanvir', { thread, text: 'no, at 8' })
  // The ids that were declined have to be the very ids of the first two cards. Counting them would
  // not show that the right ones were replaced.
  const gone = after.events.flatMap(event => (event.t === 'confirmed' && event.declined ? event.id : []))
  expect(gone.toSorted()).toEqual(before.toSorted())
  expect(after.events.filter(({ t }) => t === 'confirm')).toHaveLength(2)
})

test.each<[string[], string[]]>([
  [
    ['tell nila and lipi to come at 7', 'no', 'make it 8'],
    ['Write to Nila | Come at 8', 'Write to Lipi | Come at 8'],
  ],
  [
    ['meet nila and lipi on sunday at 10', 'no', 'no, monday'],
    [
      'Write to Nila | Can we meet on Mon 7 Dec at 10:00, with Lipi?',
      'Write to Lipi | Can we meet on Mon 7 Dec at 10:00, with Nila?',
    ],
  ],
  [['add a task: order 3 rolls', 'no', 'make that 4'], ['Add “order 4 rolls” | No date']],
])('of %j, each card that got a no comes back with what is right', async (texts, cards) => {
  // The bare “no” declines the cards before it is known what was wrong. The next text must still
  // find them, so “make it 8” brings back both messages with the new hour and “make that 4” turns
  // 3 rolls into 4.
  expect(await cardsFor('tanvir', ...texts)).toEqual(cards)
})

test('one more reader of a message to several gets it alone, and who is ruled out gets none', async () => {
  // Puts the clock back to the instant of the setup, so this test starts from the same time
  // whatever ran before it.
  company.clock.now = new Date('2026-12-02T06:00:00Z')
  const asked = ['who is on my team', 'tell them to come at 7'] as const
  // A group meant by “them” shares one card that gives the number of readers, unlike people who
  // are named, who get a card each.
  expect(await cardsFor('tanvir', ...asked)).toEqual([expect.stringMatching(/^Write to \d people/)])
  // The card for the group is left alone and Nila gets one of her own. Each line here starts a new
  // conversation, so the additions don't pile up.
  expect(await cardsFor('tanvir', ...asked, 'nila also')).toEqual(['Write to Nila | Come at 7'])
  // With Lipi gone from a group of two, one reader is left, and the card names him in place of a
  // number.
  expect(await cardsFor('tanvir', ...asked, 'no lipi')).toEqual(['Write to Rafi | Come at 7'])

  const { thread } = await runVexo(company, 'tanvir', asked[0])
  await runVexo(company, 'tanvir', { thread, text: asked[1] })
  const { events } = await runVexo(company, 'tanvir', { thread, text: 'not lipi' })
  // Takes the ids from the last answer, since the card for the whole group was replaced by this
  // one.
  const ids = events.flatMap(event => (event.t === 'confirm' ? event.id : []))
  const { reply } = await runVexo(company, 'tanvir', { thread, confirm: { ids, yes: true } })
  // What is sent has to match what the card said, so the reply after the yes must name Rafi and
  // nobody else.
  expect(reply.text).toBe('Done: Write to Rafi.')
})

/**
 * Holds the hour after the correction to 4 pm. The row that keeps three o'clock swaps 16 for 15,
 * which works because 16 occurs once in it.
 */
const MEETS = 'Can we meet on Thu 3 Dec at 16:00, with'

test.each<[string, string, string[]]>([
  [
    'ask nila and lipi for a meeting tomorrow at 3',
    '4 pm',
    [`Write to Nila | ${MEETS} Lipi?`, `Write to Lipi | ${MEETS} Nila?`],
  ],
  [
    'ask nila, rafi and lipi for a meeting tomorrow at 3',
    'not rafi',
    [
      `Write to Nila | ${MEETS.replace('16', '15')} Lipi?`,
      `Write to Lipi | ${MEETS.replace('16', '15')} Nila?`,
    ],
  ],
  ['tell lipi to come at 7', 'sorry, nila not lipi', ['Write to Nila | Come at 7']],
  ['tell lipi to come at 7 on thu', 'fri not thu', ['Write to Lipi | Come at 7 on fri.']],
  ['tell lipi to come at 7', 'no nila', ['Write to Nila | Come at 7']],
  ['add a task: count the needles', 'due 7 december', ['Add “count the needles” | Mon 7 Dec']],
  [
    'tell nila and lipi to come at 7',
    'only lipi',
    ['All right, only Lipi Akter: nothing is done about anybody else.'],
  ],
  ['tell nila to come before 8 tomorrow', '7:45 not 8', ['Write to Nila | Come before 7:45 tomorrow.']],
  ['tell nila the fabric is late', 'no, the trims', ['What should it say?']],
  ['tell nila to come at 7', 'nila', [expect.stringContaining('stays as it was')]],
])('“%s” is corrected by “%s”, or they read that it wasn’t', async (text, correction, told) => {
  // Where the correction can't be fitted in, the reply must say so. “no, the trims” leaves open
  // what is said of them and leads to a question, and naming the same reader again reports that
  // the card stays as it was.
  expect(await cardsFor('tanvir', text, correction)).toEqual(told)
})

test.each<[string, string[], RegExp]>([
  ['tanvir', ['i need casual leave on 9 december', 'approve it'], /^Press “Yes, do it”/],
  ['tanvir', ['i need leave on 9 december', 'approve it'], /^You ask for that yourself/],
  ['tanvir', ["can i see lipi's salary"], /(?:is for|are for|isn't open to you)/],
  ['tanvir', ['how much leave does lipi have left', 'and mine?'], /^\[Your leave\]/],
  ['rafi', ["what is lipi's salary?", 'and mine?'], /^(?!.*things? to do).*\b(?:pay|slip|salary)\b/i],
  ['rafi', ['can ayesha read my messages'], /shown only to those who wrote or got them/],
])('%s reads what is theirs to know after %j', async (who, texts, told) => {
  // Just the first card, question or line is looked at, as the patterns describe how the answer
  // begins or what it mentions.
  const [answer] = await cardsFor(who, ...texts)
  // “and mine?” has to keep the subject of the question before it. After a question about salary,
  // the pattern therefore rules out an answer about things to do and asks for a word about pay.
  expect(answer).toMatch(told)
})

test.each([
  'Move my leave of 6 December to 8 December',
  'Move my casual leave from 6 December to 8 December',
])('“%s” is on its card as a whole', async text => {
  const { events, reply } = await runVexo(company, 'rafi', text)
  // Details of all cards are flattened into one list, so the new day is found by its key “Then”
  // whatever the order.
  const details = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  expect(details).toContainEqual({ k: 'Then', v: 'Tue 8 Dec' })
  // A card alone isn't enough: the reply must not claim that a part of the wish, such as the word
  // “casual”, was left out.
  expect(reply.text).not.toContain("I can't take")
})

test.each([
  ['is my leave approved?', 'move it to 8 December'],
  ['did tanvir say yes?', 'move it to the 8th'],
  ['did tanvir agree with my leave of the 6th', 'ok move it to the 8th please'],
])('after “%s”, “%s” is about that leave', async (...texts) => {
  // “it” goes back to the leave that the question before was about, though that question changed
  // nothing and had no card.
  expect(await cardsFor('rafi', ...texts)).toEqual([expect.stringContaining('Move your leave')])
})

/**
 * Stands above the tables that call it, because they are built while the module loads and a const
 * can't be read before its own line.
 */
const write = (name: string, text: string) => `Write to ${name} | ${text}`

test.each<[string[], string[]]>([
  [
    ['tell rafi to come at 8 on saturday', 'lipi too', '9 not 8'],
    ['Rafi', 'Lipi'].map(name => write(name, 'Come at 9 on Saturday.')),
  ],
  [
    ['rafi ke bolo kal 7 tay ashte', 'lipi keo', '7 ta na 8 ta'],
    ['Rafi', 'Lipi'].map(name => write(name, 'Kal 8 tay ashben.')),
  ],
  [
    ['tell rafi and lipi to clean the tables today', 'not lipi, nila', 'tomorrow, not today'],
    ['Rafi', 'Nila'].map(name => write(name, 'Clean the tables tomorrow.')),
  ],
  // whoever was named first is ruled out as well
  [
    ['tell rafi and lipi to clean the tables today', 'not rafi, tell nila', 'tomorrow, not today'],
    ['Lipi', 'Nila'].map(name => write(name, 'Clean the tables tomorrow.')),
  ],
  [
    ['tell rafi to come at 8 on saturday', 'lipi too', 'no, only lipi'],
    ['All right, only Lipi Akter: nothing is done about anybody else.'],
  ],
  [['ask rafi or lipi to come at 8'], ['Which of these do you mean?']],
  // told by itself
  [
    ['tell rafi to come at 8 on saturday', 'tell lipi to come at 8 on saturday', 'no, at 9'],
    [write('Lipi', 'Come at 9 on Saturday.')],
  ],
])('after %j all that was wanted together is put right', async (texts, told) => {
  // “lipi too” joins the earlier message, so the later “9 not 8” has to reach both readers. A
  // message that was given to Lipi as a full sentence of its own is separate, and there “no, at 9”
  // changes hers alone.
  expect(await cardsFor('tanvir', ...texts)).toEqual(told)
})

/**
 * No reason is given in it, so a question for the reason is open when the next text comes.
 */
const LEFT_AT = "correct rafi's check out yesterday, he left at 5pm"

// An expected entry is either the exact string or a pattern, for answers whose wording is not
// fixed as a whole.
test.each<[string, string[], (string | RegExp)[]]>([
  ['tanvir', [LEFT_AT, 'same for lipi'], [/^Rafi Islam .* tell me why/]],
  ['tanvir', [LEFT_AT, 'lipir o same'], [/^Rafi Islam .* tell me why/]],
  ['tanvir', [LEFT_AT, 'lipi as well, the machine was off'], [/^Rafi Islam .* tell me why/]],
  ['tanvir', [LEFT_AT, 'he forgot, and the machine was off'], [/he forgot, and the machine was off$/]],
  [
    'tanvir',
    ['tell rafi to come at 8', 'same for lipi and nila'],
    ['Lipi', 'Nila'].map(name => write(name, 'Come at 8')),
  ],
  ['rafi', ['remind me tomorrow', 'at 10'], ['What is to be done then?']],
  ['rafi', ['remind me tomorrow', '10 tay', 'call the bank'], ['Add “10 tay call the bank” | Thu 3 Dec']],
  // whom it is for is nothing to read
  ['tanvir', ['send a message to lipi'], ['What should it say?']],
  ['tanvir', ['send a message to lipi', 'no, to nila', 'come at 8'], [write('Nila', 'Come at 8')]],
  [
    'tanvir',
    ['send a message to lipi', 'and nila too', 'come at 8'],
    ['Lipi', 'Nila'].map(name => write(name, 'Come at 8')),
  ],
  ['tanvir', ['send a text to lipi to come early'], [write('Lipi', 'Come early')]],
])('%s says %j: a further wish is no answer', async (who, texts, told) => {
  // While a reason, a title or a message is awaited, “same for lipi” or “no, to nila” must not be
  // taken for it. In the conversation about a message, the reader is changed first and “come at 8”
  // then becomes its text.
  const all = await cardsFor(who, ...texts)
  // Turns each pattern into a matcher, so that strings and patterns can stand in one list and its
  // length is checked as well.
  expect(all).toEqual(told.map(one => (typeof one === 'string' ? one : expect.stringMatching(one))))
})

test.each<[string[], string[]]>([
  [['ask rafi why line 3 stopped'], [write('Rafi', 'Can you tell me why line 3 stopped?')]],
  [['ask rafi what the new price is'], [write('Rafi', 'Can you tell me what the new price is?')]],
  [['ask rafi how many operators are absent'], [write('Rafi', 'How many operators are absent?')]],
  [
    ['ask rafi if i can order needles for 40,000 taka'],
    [write('Rafi', 'Can I order needles for 40,000 taka?')],
  ],
  [
    ['remind rafi and lipi to bring their NID copy'],
    ['Rafi', 'Lipi'].map(name => write(name, 'A reminder: bring your NID copy.')),
  ],
  [['rafi ke bolo oi machine ta na dhorte'], [write('Rafi', 'Oi machine ta dhorben na.')]],
  [['rafi ke ekta message pathao', 'bolo kal 7 tay ashte'], [write('Rafi', 'Kal 7 tay ashben.')]],
  [['let everyone on my line know we start early'], ['Draft a notice: We start early']],
  [['tell everyone to check out before they leave'], ['Post a notice: Check out before you leave']],
  [
    ['tell all suppliers we are closed on friday'],
    [
      'Notices are only for people who work here, so I can’t send one to suppliers. Write to them by email, or call them.',
    ],
  ],
])('after %j whoever is meant reads what is meant', async (texts, told) => {
  // An order to ask becomes a question the reader can answer, and “their NID copy” becomes “your”.
  // Whom it is for decides the form: a person gets a message, everybody who works here gets a
  // notice, and suppliers get neither, which the reply explains.
  expect(await cardsFor('ayesha', ...texts)).toEqual(told)
})

// Each row joins a message with something further, either for the assistant or for the person who
// reads it. Where declining is wanted without a reason, the question for the reason takes the
// place of the card.
test.each<[string, string[]]>([
  [
    'tell rafi line 3 is down and remind me tomorrow to call nila',
    [write('Rafi', 'Line 3 is down.'), 'Add “call nila” | Thu 3 Dec'],
  ],
  [
    'রাফিকে বলো লাইন ৩ বন্ধ আর আমাকে কাল মনে করিয়ে দিও নিলাকে ফোন করতে',
    [write('Rafi', 'লাইন ৩ বন্ধ'), 'Add “নিলাকে ফোন করতে” | Thu 3 Dec'],
  ],
  [
    'ask rafi if he can stay till 8 and approve his leave',
    [write('Rafi', 'Can you stay till 8?'), ...approved],
  ],
  [
    'tell rafi the leave is approved, then approve it',
    [write('Rafi', 'The leave is approved.'), ...approved],
  ],
  [
    'rafi ke bolo kal 7 tay ashte ar or chuti approve koro',
    [write('Rafi', 'Kal 7 tay ashben.'), ...approved],
  ],
  [
    "decline rafi's leave, too many are away, and tell him i'm sorry",
    [...declined('too many are away'), write('Rafi', "I'm sorry")],
  ],
  [
    'rafi er chuti reject koro, line 3 e lok kom, ar take bolo ami dukkhito',
    [...declined('line 3 e lok kom'), write('Rafi', 'Ami dukkhito')],
  ],
  [
    "tell everybody we start at 7 on sunday and approve rafi's leave",
    ['Post a notice: We start at 7 on Sunday', ...approved],
  ],
  [
    'tell everybody the audit starts on sunday and remind rafi to bring the books',
    ['Post a notice: The audit starts on Sunday', write('Rafi', 'A reminder: bring the books.')],
  ],
  [
    'আমার টিমকে বলো কাল ৭টায় আসতে, আর আমাকে মনে করিয়ে দিও চাবি আনতে',
    ['Post a notice: কাল (Thu 3 Dec) ৭টায় আসবেন', 'Add “চাবি আনতে” | No date'],
  ],
  [
    "tell rafi that his leave isn't possible and decline it",
    [write('Rafi', "Your leave isn't possible."), WHY],
  ],
  [
    'rafi ke bolo tar chuti hobe na, tarpor chuti ta reject koro',
    [write('Rafi', 'Apnar chuti hobe na.'), WHY],
  ],
  [
    "tell nila i can't come on sunday and apply for casual leave",
    [write('Nila', "I can't come on Sunday."), 'Ask for 1 day of casual leave | None given'],
  ],
  ['tell rafi that we meet at 4 and put it in my calendar', [write('Rafi', 'We meet at 4.')]],
  [
    'ask lipi to open the store and tell nila that she opens it',
    [write('Lipi', 'Open the store'), write('Nila', 'Lipi opens the store.')],
  ],
  [
    'ask lipi to open the store and tell nila she has the key',
    [write('Lipi', 'Open the store'), 'What should Nila read?'],
  ],
  [
    'ask lipi to clean machine 2 and nila machine 3 tomorrow',
    [write('Lipi', 'Clean machine 2 tomorrow.'), write('Nila', 'Clean machine 3 tomorrow.')],
  ],
  [
    'lipi ke bolo 7 tay ashte ar nila ke 8 tay',
    [write('Lipi', '7 tay ashben'), write('Nila', '8 tay ashben')],
  ],
  ["tell lipi to stay until 7. if she can't, ask nila", [write('Lipi', 'Stay until 7')]],
  // what they are to do themselves
  [
    'tell lipi to check the needles. if they are broken, tell rafi',
    [write('Lipi', 'Check the needles. If they are broken, tell Rafi.')],
  ],
  ['tell rafi the truck is here and unload it', [write('Rafi', 'The truck is here and unload it.')]],
  ['tell rafi to come at 8 and approve the bill', [write('Rafi', 'Come at 8 and approve the bill.')]],
  ['tell rafi to call nila and approve her leave', ['Write to Rafi | Call Nila and approve her leave.']],
  [
    "decline rafi's leave because he has to stay and finish line 3",
    declined('you have to stay and finish line 3'),
  ],
])('“%s”: what somebody reads ends where the next wish begins', async (text, told) => {
  // The order decides little, the doer decides much: “and approve his leave” is for the assistant
  // and becomes a card, while “come at 8 and approve the bill” is left whole for Rafi to do.
  expect(await cardsFor('tanvir', text)).toEqual(told)
})

test.each<[string, string[]]>([
  [
    'remind me on sunday at 10 to call the bank and on monday to send samples',
    ['Add “call the bank at 10” | Sun 6 Dec', 'Add “send samples” | Mon 7 Dec'],
  ],
  [
    'remind me tomorrow at 9 to call the bank and at 11 to send samples',
    ['Add “call the bank at 9” | Thu 3 Dec', 'Add “send samples at 11” | Thu 3 Dec'],
  ],
  [
    'remind me on sunday and tuesday to call the bank',
    ['Add “call the bank” | Sun 6 Dec', 'Add “call the bank” | Tue 8 Dec'],
  ],
  [
    'remind me and rafi to count the thread',
    ['Add “count the thread” | No date', write('Rafi', 'A reminder: count the thread.')],
  ],
  [
    'amake ar rafi ke robibar thread gunte mone koriye dio',
    ['Add “thread gunte” | Sun 6 Dec', write('Rafi', 'Robibar thread gunben')],
  ],
  [
    'add a task to fix the fan for rafi and tell him',
    ['Add “fix the fan” | No date', write('Rafi', 'A new task for you: fix the fan.')],
  ],
])('“%s”: each reminder has its own day, hour and reader', async (text, told) => {
  // What is shared is carried over and what is named again is replaced. “tomorrow at 9 … and at
  // 11” gives two tasks on Thu 3 Dec with hours of their own, and “sunday and tuesday” gives the
  // same task on both days.
  expect(await cardsFor('tanvir', text)).toEqual(told)
})

test.each([
  ["approve rafi's leave and tell him", [...approved, write('Rafi', 'Your leave of Sun 6 Dec is approved.')]],
  ['start the project line 5 and tell everybody', [expect.not.stringContaining('Post a notice')]],
  ['confirm rafi and tell him', [expect.not.stringContaining('Write to')]],
  ['start at 7 tomorrow, tell everybody', ['Post a notice: Start at 7 tomorrow (Thu 3 Dec)']],
])('“%s”: nobody reads an order to the assistant', async (text, told) => {
  // Cut to the length of the expected list, so further cards or questions don't count. Some rows
  // merely state what the first entry must not contain.
  expect((await cardsFor('tanvir', text)).slice(0, told.length)).toEqual(told)
})

test.each([
  ['casual leave from 10 january for 3 days, no, 2', 'Ask for 2 days of casual leave'],
  ['casual leave on 26 january, no, 27 january', 'Ask for 1 day of casual leave'],
  ['tell rafi to bring 500 pieces, no, 600', 'Write to Rafi | Bring 600 pieces'],
])('“%s”: what they put right on the way is no reason, and nobody reads it', async (text, card) => {
  const [told = ''] = await cardsFor('lipi', text)
  // “None given” is removed before comparing, which lets one column hold both leave and messages.
  // If the correction had been taken for a reason, it would still stand on the card and the
  // comparison would fail.
  expect(told.replace(' | None given', '')).toBe(card)
})

test.each(['na thak, shudhu 10 january', 'না, শুধু ১০ জানুয়ারি', 'no, only 10 january'])(
  '2 days from then, “%s” is a single one',
  async text => {
    const cards = await cardsFor('lipi', 'i need 2 days of casual leave from 10 january', text)
    // The second text names the first day again and drops the length, so two days become one.
    // “shudhu 10 january” must not end up as the reason either.
    expect(cards).toEqual(['Ask for 1 day of casual leave | None given'])
  },
)

test('a weekday that is none of its date is told', async () => {
  const { reply } = await runVexo(company, 'lipi', 'casual leave on Tuesday the 9th')
  // 9 December 2026 is a Wednesday. The date and the weekday contradict each other, and the reply
  // has to open with that so that the wrong day isn't confirmed unseen.
  expect(reply.text).toMatch(/^Wed 9 Dec isn’t a Tuesday/)
  // last month, it was one
  const message = await runVexo(company, 'lipi', 'tell rafi the samples of Fri 27 Nov are here')
  expect(message.reply.text).not.toContain('isn’t')
})

/**
 * Matches just the beginning, where the reply names the contradiction between declining and
 * approving.
 */
const UNDECIDED = /^First you decline it, then you don’t/
test.each<[string, string | RegExp]>([
  ["decline rafi's leave, no, approve it", UNDECIDED],
  ["Decline Rafi's leave. Sorry, approve it", UNDECIDED],
  ["decline rafi's leave, no, leave it", 'All right, I left it as it was.'],
  ["decline rafi's leave, thanks", WHY],
  ["decline rafi's leave, thank you", WHY],
  ["decline rafi's leave. wait", WHY],
  ["decline rafi's leave because he was late again, don't tell him that", WHY],
  ['rafi er chuti reject koro, take bolo na', WHY],
])('“%s” tells him no reason', async (text, told) => {
  // Thanks, a request to wait or a reason that he must not hear are no reasons to pass on, so the
  // question for one comes back. A card here would have shown such words to the person whose leave
  // is declined.
  expect(await cardsFor('tanvir', text)).toEqual([
    typeof told === 'string' ? told : expect.stringMatching(told),
  ])
})

test.each([
  ['ask rafi and lipi whether they got the letter', 'Can you tell me whether you got the letter?'],
  ["ask rafi and lipi if they're ready", 'Are you ready?'],
  ['ask rafi and lipi if they have to bring their cards', 'Can you tell me if you have to bring your cards?'],
  ['tell rafi and lipi if they finish early they can go home', 'If you finish early, you can go home.'],
])('“%s” reads as a whole to each', async (text, read) => {
  // Two readers get the same text, and “they” has to become “you” throughout, including the verb:
  // “if they're ready” is read as “Are you ready?”
  expect(await cardsFor('tanvir', text)).toEqual(['Rafi', 'Lipi'].map(name => write(name, read)))
})

test.each([
  ['ask rafi whether he can come on friday and tell lipi if not', 'tell lipi if not'],
  ["ask rafi whether he can come on friday. if he can't, ask lipi", "if he can't, ask lipi"],
  ["ask rafi if he can come on friday, if he can't ask lipi", "if he can't ask lipi"],
  ['ask rafi if he can come on friday, otherwise ask lipi', 'otherwise ask lipi'],
  ['ask rafi when the truck comes and tell lipi the answer', 'tell lipi the answer'],
  ['rafi ke jiggesh koro truck kokhon ashbe ar lipi ke janao', 'lipi ke janao'],
])('“%s”: nothing that hangs on the answer is done before it', async (text, later) => {
  // The list holds the one question to Rafi. A card for Lipi would invite a yes before anybody
  // knows whether her part is needed.
  const { events, reply } = await runVexo(company, 'tanvir', text)
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual(['Write to Rafi'])
  // The part left out is quoted in the speaker's own words, so they can see what they still have
  // to do once the answer is there.
  expect(reply.text).toContain(`I can't wait for an answer, so I left out “${later}”.`)
})

test('whether they or we are to keep something quiet is asked, unless it belongs to what they do', async () => {
  const { reply } = await runVexo(
    company,
    'tanvir',
    "tell rafi that the cloth is late but don't mention nordhem",
  )
  // Both readings are offered: the first keeps the request between the speaker and the assistant,
  // the second passes it on to Rafi as part of the message.
  expect(reply.ask?.questions[0]?.options.map(({ label }) => label)).toEqual([
    'tell rafi: the cloth is late',
    "tell rafi: the cloth is late but don't mention nordhem",
  ])
  // Here he is told to do something, and what he must not mention belongs to doing it. So it goes
  // on the card without a question.
  expect(await cardsFor('tanvir', "tell rafi to call the buyer but don't mention the price")).toEqual([
    write('Rafi', "Call the buyer but don't mention the price."),
  ])
})

test.each([
  [
    'give rafi a task to count the thread, and one to lipi to clean the floor',
    ['Add “count the thread”', 'Add “clean the floor”'],
  ],
  [
    'add a task: send the price list, for rafi, and tell him about it',
    ['Add “send the price list”', write('Rafi', 'A new task for you: send the price list.')],
  ],
  ['add a task to send the price list, assign it to rafi', ['Add “send the price list”']],
  [
    "give rafi a task to send the price list and tell him it's urgent",
    ['Add “send the price list”', write('Rafi', "A new task for you: send the price list, it's urgent.")],
  ],
  [
    'rafi ke ekta task den, cutting table er blade bodlate hobe',
    ['Add “cutting table er blade bodlate hobe”'],
  ],
])('“%s” gives everybody what is theirs', async (text, told) => {
  const { events } = await runVexo(company, 'tanvir', text)
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  // Collects the owners from the “For” details. A message has none, so in the rows that also tell
  // him about the task the list still holds one name.
  const owners = cards.flatMap(({ args = [] }) => args.flatMap(({ k, v }) => (k === 'For' ? v : [])))
  expect(owners).toEqual(text.includes('lipi') ? ['Rafi Islam', 'Lipi Akter'] : ['Rafi Islam'])
  // The text is said a second time in a new conversation to get the short strings. That is
  // harmless because the first cards had no yes. “No date” is cut off, as it says nothing about
  // who gets what.
  expect((await cardsFor('tanvir', text)).map(card => card.replace(/ \| No date$/, ''))).toEqual(told)
})

test('of what came to nothing, nobody is told that it was done', async () => {
  // Nila has asked for no leave in the setup, so there is nothing to approve. The second half
  // hangs on the first, and she must not read that something is fine which didn't happen.
  expect(await cardsFor('ayesha', "approve nila's leave and tell her it's ok")).toEqual([
    'No leave of Nila Das waits for your answer.',
  ])
})
