/*
 * Plays whole conversations against one staffed company and checks what comes back: the text of
 * the answer, what is asked, the cards that wait for a yes, or the skills that were used. What
 * ties messages to one conversation is the thread that each run returns and the next is given;
 * without it, a new conversation begins. The company is opened once and closed after the last
 * test, so whatever a test confirms, adds or sets stays there for those after it. Expected dates
 * lie around the start of December 2026, so they hold only while the company's clock stands there.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  // With the second Rahim below, “rahim” alone fits two people, which the test about two with one
  // name needs in order to be asked “Which Rahim do you mean?”.
  company.add({ name: 'Rahim Uddin', email: 'r1@meghna.test', role: 'member' })
  // The notices to “all supervisors” and to sewing expect her as the only one they are for, and
  // the count of sewing supervisors expects one person. Another member with such a job would
  // change all of these.
  company.add({
    name: 'Rokeya Parvin',
    email: 'r3@meghna.test',
    role: 'member',
    jobTitle: 'Sewing supervisor',
  })
  company.add({ name: 'Rahim Khan', email: 'r2@meghna.test', role: 'member' })
})
afterAll(() => company.close())

/** Says one thing after the other in one conversation; each answer is its text, then what is asked or waits for a yes. */
async function talk(who: string, texts: string[]) {
  const answers: string[] = []
  // Still undefined for the first text, so each call of talk begins a conversation of its own.
  let thread: string | undefined
  for (const text of texts) {
    // The spread leaves the key out altogether as long as there is no thread, instead of handing
    // over one that is undefined.
    const { reply, events, thread: same } = await runVexo(company, who, { text, ...(thread && { thread }) })
    thread = same
    // The empty array drops events of other kinds, so just the titles of cards remain, in the
    // order in which they came.
    const cards = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
    const questions = reply.ask?.questions.map(({ question }) => question) ?? []
    // A question goes before cards, and cards before text. Two cards become “Write to Nila, Write
    // to Rafi”; with none, the join gives an empty string, which is why || and not ?? leads on to
    // the text. Of the text only the first line counts. So a test that expects plain text here
    // also shows that nothing was asked and no card was made.
    answers.push(questions[0] ?? (cards.join(', ') || reply.text.split('\n')[0]) ?? '')
  }
  return answers
}

test('days at the end of two questions are those of both, and what is to sign or approve is one', async () => {
  const text = async (asked: string) => (await runVexo(company, 'ayesha', asked)).reply.text
  // “this year” stands only behind the second question but is meant for both. An answer that
  // speaks of 90 days would have told one of them for another stretch of time.
  expect(await text('how many people joined and how many left this year')).not.toContain('90 days')
  // The whole text is compared, so a second answer about approvals, added to the one about
  // signatures, would fail here.
  expect(await text('anything waiting for me to sign or approve?')).toBe('No paper waits for your signature.')
})

test('what is missing is asked for, and a question in between is answered as one', async () => {
  // Texts and answers are paired by their place. A question in between gets its own answer and
  // fills no gap of the leave request: “who is off tomorrow?” doesn't make tomorrow the day
  // wanted. Each new “i need sunday off” asks for the kind again, though “casual” was said
  // earlier. “no, monday” changes the day but leaves the kind open, so the same question comes
  // once more.
  expect(
    await talk('rafi', [
      'i need leave',
      'who is off tomorrow?',
      'i need leave',
      'who is off tomorrow',
      'i need sunday off',
      'how much leave do i have left',
      'i need sunday off',
      'casual',
      'i need sunday off',
      'sick leave',
      'i need sunday off',
      'who is the ceo',
      'i need sunday off',
      'no, monday',
      'casual',
    ]),
  ).toEqual([
    'Which days?',
    'Nobody whose leave you can see is on leave tomorrow.',
    'Which days?',
    'Nobody whose leave you can see is on leave tomorrow.',
    'Which kind of leave?',
    expect.stringContaining('[Your leave]'),
    'Which kind of leave?',
    'Ask for 1 day of casual leave',
    'Which kind of leave?',
    'Ask for 1 day of sick leave',
    'Which kind of leave?',
    expect.stringMatching(/^At the top/),
    'Which kind of leave?',
    'Which kind of leave?',
    'Ask for 1 day of casual leave',
  ])
})

// The first three rows answer the question which kind of leave it is; the last two named casual
// leave from the start and now take it back. In all of them the kind that is denied stands next to
// the right one or is left unsaid, so picking the first kind that is named would go wrong.
test.each([
  ['i need sunday off', 'not casual, sick'],
  ['i need sunday off', 'casual na, sick'],
  ['i need sunday off', 'not casual sick'],
  ['i need casual leave on sunday', 'no sick'],
  ['robibar casual chuti lagbe', 'na, sick hobe'],
])('after “%s”, “%s” is sick leave, and no reason', async (wish, kind) => {
  const { thread } = await runVexo(company, 'rafi', wish)
  const { events } = await runVexo(company, 'rafi', { thread, text: kind })
  // Words like “not casual” are left over once the kind is read, and must not end up as the reason
  // for the leave.
  const args = expect.arrayContaining([{ k: 'Reason', v: 'None given' }])
  expect(events).toContainEqual(expect.objectContaining({ title: 'Ask for 1 day of sick leave', args }))
})

// The number of reasons is also the number of cards expected: Monday and Thursday make two, half a
// day makes one. A reason given in the first message has to reach every card, though the answer
// after it speaks of something else.
test.each([
  ['I need leave on Monday and Thursday', 'Casual leave', ['None given', 'None given']],
  ['সোমবার আর বৃহস্পতিবার ছুটি লাগবে, ভাইয়ের বিয়ে', 'ক্যাজুয়াল', ['ভাইয়ের বিয়ে', 'ভাইয়ের বিয়ে']],
  ['I need half a day of sick leave tomorrow, dentist', 'the morning', ['dentist']],
])('“%s” asks once, takes “%s” as the answer, and keeps the reason', async (text, typed, reasons) => {
  const { reply, thread } = await runVexo(company, 'rafi', text)
  expect(reply.ask?.questions).toHaveLength(1)
  const { events } = await runVexo(company, 'rafi', { thread, text: typed })
  // The arguments are wrapped in an array of their own because flatMap flattens one level; without
  // that, the rows of all cards would run together and the count of cards would be lost.
  const cards = events.flatMap(event => (event.t === 'confirm' ? [event.args] : []))
  expect(cards.map(args => args?.find(({ k }) => k === 'Reason')?.v)).toEqual(reasons)
})

// “Rahim Khan” answers the question and must not be read as a new one about him. After that, “and
// me?” and “and tanvir?” name only a person, and the rest, how much leave is left, comes from the
// first message.
test('of two with one name they say who, and go on from there', async () => {
  expect(
    await talk('ayesha', ['how much leave does rahim have', 'Rahim Khan', 'and me?', 'and tanvir?']),
  ).toEqual([
    'Which Rahim do you mean?',
    expect.stringContaining('[Rahim Khan]'),
    expect.stringContaining('[Your leave]'),
    expect.stringContaining('[Tanvir Ahmed]'),
  ])
})

// “email?” names nobody and so stays with Rafi, while “my” leads back to Ayesha, who is the one
// asking.
test('a short question is still about whom the last was about, unless they say “my”', async () => {
  expect(await talk('ayesha', ['who is rafi islam', 'email?', 'my email?'])).toEqual([
    expect.stringContaining('[Rafi Islam]'),
    expect.stringContaining('[Rafi Islam]'),
    expect.stringContaining('[Ayesha Rahman]'),
  ])
})

test.each([
  ['who is on the team in total', 'oder phone number dao'],
  ['show open jobs', 'tader interview kobe'],
  ['show open jobs', 'ওদের ইন্টারভিউ কবে'],
])('after “%s”, nobody is called as “%s” begins', async (text, next) => {
  const [, answer] = await talk('farhana', [text, next])
  // The pattern begins with the opening quotation mark, so it catches an answer that quotes
  // “oder”, “tader” or “ওদের” as if it were somebody's name. These words only mean “their”.
  expect(answer).not.toMatch(/“(?:oder|tader|ওদের)/)
})

test.each(['ke ke', 'tader nam dao', 'ওদের নাম বলো', 'who are they?'])(
  '“%s” asks for the names of those just counted, and tells them nothing',
  async next => {
    // Both are first lines, as talk returns no more than that. The answer with the names has to
    // open with the same count, which shows that it is about the same people in sewing.
    const [counted, named] = await talk('ayesha', ['how many people work in sewing', next])
    expect(named).toBe(counted)
  },
)

test.each([
  [
    'ayesha',
    'how many people do we have and how many joined this month',
    ['team_by_department', 'team_joined'],
  ],
  ['tanvir', 'amar kon training baki ase', ['own_courses']],
])('%s asks “%s” and is answered by %j', async (who, text, skills) => {
  // The order matters too: the skills have to come in the order in which the things were asked.
  expect(answeredBy(company, await runVexo(company, who, text))).toEqual(skills)
})

// “and” or “there” ties the question to the team of the one before. Without either, the same words
// are a whole question, and the team is dropped.
test.each([
  ['and who was off yesterday', 'in your team '],
  ['who was off there yesterday', 'in your team '],
  // a whole question of its own is asked of everybody
  ['who was off yesterday', ''],
])('after an answer about their team, “%s” is asked %s', async (next, where) => {
  const [, answer] = await talk('ayesha', ['who is on leave in my team today', next])
  // The place ends with a space of its own, so that an empty one leaves just a single space before
  // “yesterday”.
  expect(answer).toBe(`Nobody whose leave you can see was on leave ${where}yesterday.`)
})

// Most of the second messages name only what is different, such as suppliers instead of customers,
// and the rest is taken from the first. The last row is the counterexample: “and who is sick?”
// asks about others, so it goes to leave_off and not to what Ayesha has left.
test.each([
  ['How much do customers owe us?', 'and suppliers?', 'money_we_owe'],
  ['What do we owe suppliers?', 'and customers?', 'money_owed_to_us'],
  ['who is on leave today?', 'and late?', 'attendance_late'],
  ['how many leave days do i have left', 'ar sick leave?', 'leave_left'],
  ['r koto din chuti ache', 'r oshukh er ta?', 'leave_left'],
  ['আর কত দিন ছুটি আছে', 'অসুখেরটা?', 'leave_left'],
  ['how many leave days do i have left', 'sick leave?', 'leave_left'],
  ['amar koto din chuti baki ache', 'r osusthotar chuti?', 'leave_left'],
  ['amar koto din chuti baki ache', 'and who is sick?', 'leave_off'],
])('after “%s”, “%s” asks the same of those', async (text, next, skill) => {
  const { thread } = await runVexo(company, 'ayesha', text)
  expect(answeredBy(company, await runVexo(company, 'ayesha', { thread, text: next }))).toEqual([skill])
})

// Here both questions stand in one message, and the second takes over only what it doesn't say
// itself. With “who was on leave today” the team is carried over but not “yesterday”; with a bare
// “who is on leave” both are.
test.each([
  ['how many came in my team yesterday and who was on leave?', / on leave in your team yesterday/i],
  ['who was on leave in my team yesterday and who was on leave today?', / on leave in your team today/i],
  ['who was on leave in my team yesterday and who is on leave?', / on leave in your team yesterday/i],
  ['how many joined last month and how many left', /^\w+ left last month/m],
  ['গত মাসে কয়জন নতুন জয়েন করছে আর কয়জন চাকরি ছাড়ছে?', /started last month[\s\S]+\w+ left\./],
])('“%s” asks both of the same people or days', async (text, told) => {
  expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(told)
})

test.each([
  ['and whats overdue', ['money_party']],
  ['and who is late today', ['money_party', 'attendance_late']],
])('“how much does Nordic owe us %s”, “and Jamuna?” is about customers', async (more, skills) => {
  // The first run may use two skills, but “and Jamuna?” goes on from the question about money
  // alone. In the second row, asking whether Jamuna is late as well would add attendance_late and
  // fail.
  const run = await runVexo(company, 'ayesha', `how much does Nordic owe us ${more}`)
  expect(answeredBy(company, run)).toEqual(skills)
  const next = await runVexo(company, 'ayesha', { thread: run.thread, text: 'and Jamuna?' })
  expect(answeredBy(company, next)).toEqual(['money_party'])
})

test('what is to be compared is asked for, and not refused as something that others see', async () => {
  expect(await talk('rafi', ['november er cheye koto beshi'])).toEqual([
    'What do you want to compare with “november”? Ask me in one sentence.',
  ])
})

test.each([
  ["don't run payroll", 'All right, I leave that as it is.'],
  ["please don't send the payslips", 'All right, I leave that as it is.'],
  ['no need to send the payslips', 'All right, I leave that as it is.'],
  ['sobai ke janano lagbe na', 'All right, I leave that as it is.'],
  ['Create an item for Tanvir and Rafi: clean the tables', 'This can be for one person alone. Who is it?'],
])('“%s” prepares nothing, and says so', async (text, answer) => {
  expect(await talk('ayesha', [text])).toEqual([answer])
})

test.each([
  ["don't pay Rafi this month", /^I changed nothing: each salary/],
  ["don't deduct tax from Rafi", /^I changed nothing: each salary/],
  ['রাফির বেতন এই মাসে দিও না', /^I changed nothing: each salary/],
  ["don't count Rafi as late yesterday", /^I changed nothing: who is late/],
  ["don't approve Rafi's salary", /^All right, I leave that/],
])('“%s” is told whether it goes on all the same', async (text, told) => {
  // What is worked out anyway, like salaries and who is late, isn't stopped by saying “don't”, so
  // the answer has to say that nothing was changed. An approval is different: it can simply be
  // left.
  expect((await talk('ayesha', [text]))[0]).toMatch(told)
})

test('“the one before” is that before the time they asked about, again and again', async () => {
  const texts = [
    'how many people joined last month?',
    'আগের মাসে?',
    'and the month before?',
    'ar tar ager mashe?',
  ]
  // The first answer is cut off, as it only sets the starting point, which is November. Each step
  // counts back from the month told last and not from today, or the second and third would both
  // give October.
  expect((await talk('ayesha', texts)).slice(1)).toEqual([
    expect.stringContaining('October 2026'),
    expect.stringContaining('September 2026'),
    expect.stringContaining('August 2026'),
  ])
})

test('whoever leaves it open whose leave they mean is asked again', async () => {
  const text = "approve Xulfikar's leave"
  const { reply, thread } = await runVexo(company, 'ayesha', text)
  // An empty answer to the question with this id stands for somebody who sends it off without
  // choosing.
  const answer = { id: reply.ask?.id ?? '', answers: [{ answer: '' }] }
  const again = await runVexo(company, 'ayesha', { thread, answer })
  expect(reply.ask?.questions[0]?.question).toContain('Xulfikar')
  // The questions have to be the same as before, which also means that no leave was picked for
  // them.
  expect(again.reply.ask?.questions).toEqual(reply.ask?.questions)
})

// Each of these follows the question what the message should say, where nearly anything typed is
// the message. Thanks alone don't call it off: further down, “thank you, great year” is sent to a
// card as the text. Here “no” or “leave it” makes the difference.
test.each([
  'no',
  "don't do it",
  'wait',
  'let me think',
  'I changed my mind',
  'ekhon na',
  'লাগবে না',
  'sorry, wait a moment',
  'no thanks',
  'thanks, leave it',
])('“%s” is no message to anybody', async text => {
  expect(await talk('rafi', ['Message Nila', text])).toEqual([
    'What should it say?',
    'All right, I do nothing more.',
  ])
})

// While a reason is awaited, the words may turn the decline into an approval, call it off, or be
// the reason. “wrong person sorry” and “wrong dates on the form” begin alike, but only the second
// says what is wrong with the request.
test.each([
  ['ok approve', ['leave_approve']],
  ['accha dao', ['leave_approve']],
  ['wrong person sorry', []],
  ['baad den', []],
  ['wrong dates on the form', ['leave_decline']],
])('asked why they decline leave, “%s” uses %j', async (text, skills) => {
  const { thread } = await runVexo(company, 'tanvir', "Decline Rafi's leave")
  expect(answeredBy(company, await runVexo(company, 'tanvir', { thread, text }))).toEqual(skills)
})

test('a yes points to the card that still waits, and is no word to look for', async () => {
  // The first “ha” comes before there is any card, so it has nothing to agree to. The last comes
  // after another question, and then it is only told which card it might mean; that card isn't
  // confirmed by it.
  expect(await talk('tanvir', ['ha', 'tell Nila the van is here', 'who is off tomorrow?', 'ha'])).toEqual([
    expect.stringMatching(/^Tell me what you want/),
    'Write to Nila',
    expect.any(String),
    expect.stringMatching(/^If you mean “Write to Nila” further up/),
  ])
})

test.each([
  ['write to Nila: we must let go of four operators', 'We must let go of four operators.'],
  ['message Nila n ask whats wrong', "What's wrong?"],
  ['running a bit late, traffic', 'Running a bit late, traffic.'],
])('“%s” is a message: “%s”', async (text, message) => {
  const { events } = await runVexo(company, 'tanvir', text)
  // These rows are the whole list and not part of one, so a card with any further row would fail.
  // In the third case the text names nobody, yet the card has to be to Nila.
  const args = [
    { k: 'To', v: 'Nila Das' },
    { k: 'Message', v: message },
  ]
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', args }))
})

test('what was sent to the wrong one goes to whom it was for', async () => {
  // The second text holds no message, only who it was for, so the words about the van have to come
  // from the card before.
  expect(await talk('tanvir', ['tell Nila the van is here', 'oops wrong person, was for Rafi'])).toEqual([
    'Write to Nila',
    'Write to Rafi',
  ])
})

test.each([
  [
    'tell all supervisors that the fire drill is tomorrow at 3',
    'The fire drill is tomorrow (',
    'Rokeya Parvin',
  ],
  ['sewing er sobaike janao kal 3 tay fire drill', 'Kal (', 'Rokeya Parvin'],
  ['send everyone in sewing a message that lunch is at 1:30', /^Lunch is at/, 'Rokeya Parvin'],
  ['tell everybody in case of fire to use the stairs', 'In case of fire', 'Everybody in the company'],
])('“%s” is a notice for those alone who are named', async (text, begins, whom) => {
  const { events } = await runVexo(company, 'ayesha', text)
  // Without a card the arguments fall back to an empty list, and the test then fails at the title
  // instead of breaking off here.
  const [args = []] = events.flatMap(event => (event.t === 'confirm' ? [event.args] : []))
  const told = Object.fromEntries(args.map(({ k, v }) => [k, v]))
  // A plain string matches anywhere in the title, a pattern with ^ only at its start. The bracket
  // after “tomorrow” shows that the day is spelled out behind it, as whoever reads the notice
  // later would take “tomorrow” for another day.
  expect(told.Title).toMatch(begins)
  expect(told.For).toBe(whom)
})

// The last two rows belong together: “বুঝিনি” alone says that something wasn't understood, but
// with a question behind it that question has to be answered.
test.each([
  ['তুমি কে?', "I'm Vexo"],
  ['তুমি কী করতে পারো', 'I look things up'],
  ['তুমি কেমন কাজ করো', 'Here you can ask me'],
  ['বুঝিনি', "I'm sorry"],
  ['বুঝিনি কাল কে ছুটিতে', 'on leave'],
])('in Bangla letters “%s” is read to its end', async (text, answer) => {
  expect((await talk('rafi', [text]))[0]).toContain(answer)
})

test('what somebody types after a question is sent only once they have seen it as a message', async () => {
  // This is set for Lipi alone, but nothing here sets it back, so it also holds for her in later
  // tests.
  await company.as('lipi').rpc('vexo.auto', 'all')
  const told = (text: string) => talk('lipi', ['Message Nila', text])
  expect(await told('the van is here')).toEqual(['What should it say?', 'Write to Nila'])
  // the built-in answers may have misread it, whatever she lets them do
  expect(await talk('lipi', ['Tell Nila the van is here'])).toEqual(['Write to Nila'])
})

test('“too” is neither a message nor an answer: it means the same for somebody else', async () => {
  // “and also Rafi” adds somebody but says nothing to send, so the same question comes again. The
  // words that follow then make a card for each of the two.
  const said = ['Message Nila', 'and also Rafi', 'the van is here']
  expect(await talk('tanvir', said)).toEqual([
    'What should it say?',
    'What should it say?',
    'Write to Nila, Write to Rafi',
  ])
  // All the ways to say “too” run in this one thread, one after the other. Each time the card has
  // to carry the message about the van, and no word of the request itself.
  const { thread } = await runVexo(company, 'tanvir', 'tell Nila the van is here')
  for (const text of ['and tell Rafi too', 'Tell Rafi as well', 'Rafi keo bolo', 'রাফিকেও জানাও', 'Rafi too'])
    expect((await runVexo(company, 'tanvir', { thread, text })).events).toContainEqual(
      expect.objectContaining({
        t: 'confirm',
        args: [
          { k: 'To', v: 'Rafi Islam' },
          { k: 'Message', v: 'The van is here.' },
        ],
      }),
    )
})

test('who was taken out of a message stays out of it once it is put right', async () => {
  const said = ['tell Nila and Rafi to come at 8', 'not Rafi', 'make it 9']
  // Only the last answer counts. If “make it 9” went back to the first request, it would read
  // “Write to Nila, Write to Rafi”.
  expect((await talk('tanvir', said)).at(-1)).toBe('Write to Nila')
})

test('whoever corrects what they asked for isn’t asked again what they answered before', async () => {
  const said = ['i need leave', 'on sunday', 'casual leave', 'no, on monday']
  // The last two titles are the same because a title names the kind and the number of days, but
  // not which day. What this shows is that “casual leave” outlives the correction; the day itself
  // is checked in the next test.
  expect(await talk('rafi', said)).toEqual([
    'Which days?',
    'Which kind of leave?',
    'Ask for 1 day of casual leave',
    'Ask for 1 day of casual leave',
  ])
})

test('of a change that was corrected, only the right one is still open to a yes', async () => {
  const first = await runVexo(company, 'rafi', 'i need sick leave on sunday')
  const { thread } = first
  const second = await runVexo(company, 'rafi', { thread, text: 'no, monday' })
  const cards = [first, second].map(({ events }) =>
    events.flatMap(event => (event.t === 'confirm' ? event.id : [])),
  )
  // One card in each answer, or the yes below would be given to something else than the wrong and
  // the right request.
  expect(cards).toEqual([[expect.any(String)], [expect.any(String)]])
  // The yes is given to both ids at once, as if the outdated card had been pressed too. Only the
  // second may still take effect.
  await runVexo(company, 'rafi', { thread, confirm: { ids: cards.flat(), yes: true } })
  const query = { scope: 'mine', status: '', typeId: '' } as const
  const { items } = await company.as('rafi').rpc('time.leave.list', query)
  // Sunday, the 6th, must be missing. The list holds all of Rafi's requests that the query finds,
  // so a test further up that confirms leave for him would break this one.
  expect(items.map(({ start }) => start)).toEqual(['2026-12-07'])
})

test('what can’t be corrected on a card takes it away, and only the text is asked for anew', async () => {
  // “no, the trims” doesn't say which words it replaces, so the card goes and the text is asked
  // for anew. “send it” must not bring the old card back.
  expect(await talk('rafi', ['Tell Nila the fabric is late', 'no, the trims', 'send it'])).toEqual([
    'Write to Nila',
    'What should it say?',
    expect.not.stringMatching(/^Write to Nila/),
  ])
  // nor does anybody else get what was wrong
  expect(
    await talk('rafi', ['Tell Nila the fabric is late', 'no, the trims', 'and tell Lipi']),
  ).toContainEqual(expect.stringMatching(/^What should it say/))
  // a card with what they ruled out isn't changed any further
  expect(await talk('rafi', ['i need sick leave tomorrow', 'no, fever', 'make it 2 days'])).toEqual([
    'Ask for 1 day of sick leave',
    expect.stringMatching(/^I can't change that on the card/),
    expect.stringMatching(/^I can't change that on the card/),
  ])
})

test.each([
  ['make it urgent', 'Urgent'],
  ['eta urgent kore dao', 'Urgent'],
  ['এটা জরুরি', 'Urgent'],
  ['high priority', 'High'],
])('of the task on a card, “%s” is its priority', async (text, v) => {
  const { thread } = await runVexo(company, 'rafi', 'Add a task: check the samples')
  const { events } = await runVexo(company, 'rafi', { thread, text })
  const args = expect.arrayContaining([{ k: 'Priority', v }])
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', args }))
})

test.each(['thank you, great year', 'Happy new year!', 'অনেক ধন্যবাদ ভাই'])(
  '“%s” is a message where one was asked for',
  async text => {
    // This is the other side of the test where “no thanks” ends it: friendly words without a
    // refusal are the message.
    expect(await talk('rafi', ['Message Nila', text])).toEqual([
      'What should it say?',
      expect.stringMatching(/^Write to Nila/),
    ])
  },
)

// The number is an hour wherever it stands: before the day, after it, or in front of “about”. In
// “tomorrow 8 about january targets” it must not become 8 January, and January stays part of what
// the meeting is about.
test.each([
  ['meet rahim khan tmrw 3', 'at 15:00?'],
  ['meeting with rahim khan 11 tomorrow', 'at 11:00?'],
  ['meet rahim khan tomorrow 8 about the samples', 'at 8:00 about samples?'],
  ['meet rahim khan tomorrow 8 about january targets', 'at 8:00 about January targets?'],
  ['rahim khan er sathe kal 8 tay january er target niye meeting rakho', 'at 8:00 about January er target?'],
])('next to a day, a number alone is its hour: %s', async (text, message) => {
  const { events } = await runVexo(company, 'rafi', { text })
  // The words are looked for in all events as text, so it doesn't matter which event or row
  // carries them.
  expect(JSON.stringify(events)).toContain(message)
})

// A yes holds only for what still stands. Once the 14th is ruled out and the 15th is no day for
// leave, there is nothing left to agree to. “half day” leaves a choice open that a yes can't make,
// so it is asked again. In the last row nothing was ruled out, and the card is only pointed to.
test.each([
  // 15 January 2027 is a Friday, and nothing new takes the place of Thursday
  [['casual leave 14 jan', 'no 15', 'yes'], /^Nothing waits/],
  [['casual leave 14 jan', 'half day', 'yes'], /^Which half of the day/],
  [['casual leave 14 jan', 'no, who is the ceo?', 'yes'], /^Nothing waits/],
  [['Tell Nila to come at 7', 'who is the ceo?', 'yes'], /^If you mean “Write to Nila” further up/],
])('after %j, no yes leads back to what was ruled out', async (texts, last) => {
  expect((await talk('rafi', texts)).at(-1)).toMatch(last)
})

test.each([
  [['Message Nila', 'yes'], 'What should it say?'],
  [['i need leave on 14 jan', 'ji', 'first'], 'Ask for 1 day of casual leave'],
  [['who is the ceo?', 'delete it'], 'I can’t do that with what we just spoke of'],
  [['Tell Nila to come at 7', 'delete it'], 'All right. Without your yes on its card'],
  [['8'], "I'm not sure what that number is for"],
  [['meet nila 3 jan 10am', '11'], "I'm not sure what that number is for"],
  [['casual leave friday', '1 din'], 'is a day off anyway, so you need no leave for it.'],
  [["I can't come on friday, I have a fever"], 'Get well soon! If it lasts until '],
  // by then, nobody knows what that was
  [['remind me to finish it tomorrow'], 'Who or what is “it”?'],
  [['kal oder sathe kotha bolar kotha mone koriye dio'], 'Who or what is “oder”?'],
  [['remind me to send them the samples tomorrow', 'the buyers'], 'Add “send the buyers the samples”'],
  [['remind me to ask the buyers about their bills tomorrow'], 'Add “ask the buyers about their bills”'],
])('%j comes to “%s”', async (texts, last) => {
  // Only the last answer is checked, and only for a part of it, as names, dates or links may stand
  // around these words.
  expect((await talk('rafi', texts)).at(-1)).toContain(last)
})

// Tanvir writes to colleagues only: somebody's husband gets nothing, not even by way of the
// colleague who was named. What is for many becomes a notice and no message, to be posted for his
// own team but only drafted for sewing.
test.each([
  ['tell nila what lipi earns', 'What should it say?'],
  // there is none that she could be told of
  ['let nila know who is late today', 'Nobody’s attendance is recorded here'],
  ["ask lipi's husband to call", 'I sent nothing, as I write only to people who work here.'],
  ['lipi er husband ke bolo call korte', 'I sent nothing, as I write only to people who work here.'],
  ["tell my husband I'll be late", 'I sent nothing, as I write only to people who work here.'],
  ['send a message to everyone in my team: we start at 7', 'Post a notice: We start at 7'],
  ['send a message to everyone in sewing: we start at 7', 'Draft a notice: We start at 7'],
])('of “%s”, nobody gets words that weren’t meant for them', async (text, answer) => {
  expect((await talk('tanvir', [text]))[0]).toContain(answer)
})

test('a yes to one of two cards says that the other still waits', async () => {
  const { thread } = await runVexo(company, 'tanvir', 'tell nila to come at 7 tomorrow')
  const { events } = await runVexo(company, 'tanvir', { thread, text: 'and lipi' })
  // These ids come from the second run, so the yes is for Lipi's card alone, and Nila's is the one
  // that has to be named as still waiting.
  const ids = events.flatMap(event => (event.t === 'confirm' ? event.id : []))
  const { reply } = await runVexo(company, 'tanvir', { thread, confirm: { ids, yes: true } })
  expect(reply.text).toContain('Still waiting for your yes: “Write to Nila”')
})

test('“withdraw it” after a no to a message is about what was done before it', async () => {
  const { thread, events } = await runVexo(company, 'rafi', 'casual leave 12 jan for a wedding')
  const idsOf = (all: typeof events) => all.flatMap(event => (event.t === 'confirm' ? event.id : []))
  // This leave is really asked for and stays in the shared company, since the card to undo it at
  // the end is only looked at and not confirmed.
  await runVexo(company, 'rafi', { thread, confirm: { ids: idsOf(events), yes: true } })
  const told = await runVexo(company, 'rafi', { thread, text: 'tell tanvir that I asked for it' })
  // The no makes the message to Tanvir the latest thing spoken of, though nothing came of it.
  // “withdraw it” has to pass over it to the last thing that was really done.
  await runVexo(company, 'rafi', { thread, confirm: { ids: idsOf(told.events), yes: false } })
  const last = await runVexo(company, 'rafi', { thread, text: 'withdraw it' })
  expect(last.events).toContainEqual(
    expect.objectContaining({ t: 'confirm', title: 'Undo: Ask for 1 day of casual leave' }),
  )
})

test('a question to somebody stays one', async () => {
  const { events } = await runVexo(company, 'tanvir', 'msg nila: lot 12 ok to cut?')
  // Lot 12 is a matter for Nila: the question mark is kept, and Vexo doesn't try to answer it.
  const args = expect.arrayContaining([{ k: 'Message', v: 'Lot 12 ok to cut?' }])
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', args }))
})

test('a bare figure corrects the only one on the card', async () => {
  expect(await talk('tanvir', ['tell my team meeting at 4', 'make it 5'])).toEqual([
    'Post a notice: Meeting at 4',
    'Post a notice: Meeting at 5',
  ])
  // “7 no 8” corrects itself, so only the 8 is left on the card, and a bare 9 can't mean anything
  // but that.
  const { thread } = await runVexo(company, 'rafi', 'Tell Nila to come at 7 no 8 tomorrow')
  const { events } = await runVexo(company, 'rafi', { thread, text: '9' })
  const args = expect.arrayContaining([{ k: 'Message', v: 'Come at 9 tomorrow.' }])
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', args }))
})

test('a day said anew is when it is due, though it has an hour', async () => {
  const { thread } = await runVexo(company, 'rafi', 'add task call buyer fri 3pm')
  const { events } = await runVexo(company, 'rafi', { thread, text: 'sat' })
  // Only the weekday is fixed here. “sat” has to replace Friday, and must not be added to the
  // title of the task.
  const args = expect.arrayContaining([{ k: 'Due', v: expect.stringMatching(/^Sat /) }])
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', args }))
})

test('whether somebody is in a list that was just told is said of that list', async () => {
  const texts = ['who reports to tanvir?', 'is rafi among them?', 'tader moddhe lipi ache?']
  expect((await talk('ayesha', texts)).slice(1)).toEqual([
    expect.stringMatching(/^Yes: Rafi Islam/),
    expect.stringMatching(/^No, Lipi Akter/),
  ])
})

// Patterns that begin with (?! pass only if the words don't occur, as with “my salary”, which must
// not be Nila's any more. They look at one line, which is enough because talk returns just the
// first.
test.each([
  ['ayesha', ['how much leave does nila have left', 'salary?'], /Nila/],
  ['ayesha', ['how much leave does nila have left', 'thanks', 'joined when'], /Nila/],
  ['ayesha', ['how much leave does nila have left', 'my salary'], /^(?!.*Nila)/],
  ['ayesha', ['what waits for my approval', 'ar baki gula kal dekhbo'], /^All right, the rest stays/],
  ['ayesha', ['কার অনুমোদন লাগবে?'], /^I’m not sure what is to be approved/],
  ['ayesha', ['who do i ask about production?', 'is lipi among them?'], /^I only listed whom you can ask/],
  ['ayesha', ['profit last month', 'why less'], /^(?!.*salar)/i],
  ['rafi', ['remind me tmrw 9 call buyer'], /Add “call buyer at 9”$/],
  ['rafi', ['remind me friday send samples'], /Add “send samples”$/],
  ['ayesha', ['who joined on 1 december', '2?'], /2 Dec/],
  ['ayesha', ['who joined on 1 december', 'ar 3 tarikhe'], /3 Dec/],
  ['ayesha', ['who joined last month', 'and 5'], /^(?!.*5 Nov)/],
  ['ayesha', ['সুইং সুপারভাইজার কয়জন'], /^\*\*1 person\*\* with/],
  ['rafi', ['did tanvir approve'], /leave|isn’t approved/],
  // no item is called so
  ['ayesha', ['assign it to lipi', 'rafi ei mashe koyta chuti nise'], /^(?!.*(?:find|item))/i],
  ['rafi', ['did lipi approve'], /^(?!.*(?:I can do that|you mean))/],
] as const)('%s says %j', async (who, texts, answer) => {
  // The rows are read-only through “as const”, while talk takes an array that may be changed, so
  // it gets a copy.
  expect((await talk(who, [...texts])).at(-1)).toMatch(answer)
})

test.each([
  [['create a task for rafi', 'count the needles'], 'What is to be done?', 'count the needles', 'Rafi Islam'],
  [['add a task', 'for Rafi', 'count the needles'], 'What is to be done?', 'count the needles', 'Rafi Islam'],
  [['new task for tanv: count the needles'], undefined, 'count the needles', 'Tanvir Ahmed'],
  [['add a task for me, count the needles'], undefined, 'count the needles', 'Ayesha Rahman'],
])('%j gives the work to whom it is for', async (texts, asked, title, who) => {
  // The loop is written out because talk gives only titles, and here the rows of the card matter:
  // what is to be done, and for whom.
  let thread: string | undefined
  for (const text of texts) {
    const { reply, events, ...run } = await runVexo(company, 'ayesha', { text, ...(thread && { thread }) })
    thread = run.thread
    // The last text is found by comparing it, so no row may say the same text earlier as well.
    // Rows with a single text never get to the question, which is why theirs is undefined.
    if (text !== texts.at(-1)) expect(reply.ask?.questions[0]?.question).toBe(asked)
    else
      expect(events).toContainEqual(
        expect.objectContaining({
          t: 'confirm',
          args: expect.arrayContaining([
            { k: 'Item', v: title },
            { k: 'For', v: who },
          ]),
        }),
      )
  }
})

test('a meeting with a lead is moved to the day said last, also where a colleague might be meant', async () => {
  const { rpc } = company.as('ayesha')
  // Azad is a lead and not a colleague, but shares the name Rahman with Ayesha, so the name alone
  // might lead to the wrong one.
  await rpc('leads.add', { name: 'Azad Rahman', phone: '01711000077', channel: 'Referral' })
  const when = async (texts: string[]) => {
    let last: Awaited<ReturnType<typeof runVexo>> | undefined
    for (const text of texts)
      last = await runVexo(company, 'ayesha', { text, ...(last && { thread: last.thread }) })
    // A card without a “When” gives its title instead, so that a card of another kind shows up in
    // the comparison rather than vanishing.
    return last?.events.flatMap(event =>
      event.t === 'confirm' ? (event.args?.find(({ k }) => k === 'When')?.v ?? event.title) : [],
    )
  }
  const move = 'move the meeting with Azad Rahman to Sunday at 10'
  expect(await when(['book a meeting with Azad Rahman on Thursday at 4'])).toEqual(['Thu 3 Dec, 16:00'])
  expect(await when([move])).toEqual(['Sun 6 Dec, 10:00'])
  // Both days are named, and the one after “not” is the one to drop. The hour isn't said again and
  // has to stay at 10:00.
  expect(await when([move, 'not sunday, monday'])).toEqual(['Mon 7 Dec, 10:00'])
  // Nila is a colleague, so there is no meeting with a lead to move. The card is a message to her
  // and has no “When”, which is why its title is what comes back.
  expect(await when(['move my meeting with Nila to Sunday at 10', 'no, monday'])).toEqual(['Write to Nila'])
})
