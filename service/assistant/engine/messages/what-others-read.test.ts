/*
 * Runs typed requests, in English, Bangla and Bangla spelt in Latin letters, through the assistant
 * and compares the messages it proposes for other people with the exact text expected. `written`
 * plays texts one after another in a single thread and reads the confirm cards of the last run,
 * while `announced` does one run as ayesha and reads the title on its first card. One company is
 * opened before the tests and shared until `afterAll` closes it, so what a test leaves there must
 * not change what a later one reads. Tests that expect a question instead of a message call
 * `runVexo` themselves.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

/**
 * Set only once `beforeAll` runs, which is after vitest has collected the `test.each` tables. The
 * rows can therefore hold plain names and texts, but can't read anything from the company.
 */
let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

/** Who gets which message once the last of these is said. */
async function written(who: string, ...texts: string[]) {
  // Stays undefined until the first text is run, so without texts the result is an empty list.
  let run: Awaited<ReturnType<typeof runVexo>> | undefined
  // One run is awaited before the next, since each needs the thread that the run before gave back.
  // The first has none: spreading an undefined `run` adds no `thread` key, and a new conversation
  // begins. Without the thread, “tell him 8” would have no earlier message to put right.
  for (const text of texts) run = await runVexo(company, who, { text, ...(run && { thread: run.thread }) })
  // `run` now holds the last run alone, so cards proposed after earlier texts don't count. A
  // correction is thus compared only with what it proposes itself, not with the message it
  // replaces.
  const cards = run?.events.flatMap(event => (event.t === 'confirm' ? event : [])) ?? []
  // The order of the cards is kept, and the tables compare whole lists: the right messages in
  // another order fail. A card without `args` counts as one with an empty list.
  return cards.flatMap(({ args = [] }) => {
    const said = (name: string) => args.find(({ k }) => k === name)?.v
    // A card without a message is left out, so an expected `[]` means that nobody is written to,
    // not that there was no card of another kind. With “Rafi Islam” under `To` and “Call me” under
    // `Message`, the result is “Rafi Islam: Call me”.
    return said('Message') ? [`${said('To')}: ${said('Message')}`] : []
  })
}

// Each row is one text from ayesha in a thread of its own, with all the messages it has to give.
// Persons are turned towards the reader: “tell rafi he covers for me” becomes “You cover for me”.
// In “sit at tanvirs machine until he is back”, however, “he” is Tanvir and stays. Capitals and
// full stops belong to the expected text, as in “Call me” without a stop and “We start at 7.” with
// one.
test.each([
  // in whatever words somebody is to be told something, the next wish is no part of it
  [
    'wish rafi good luck for tomorrow and remind me at 4 to call the bank',
    ['Rafi Islam: Good luck for tomorrow.'],
  ],
  ['rafi ke ekta msg den je line 3 bondho ar lipir chuti approve koro', ['Rafi Islam: Line 3 bondho']],
  [
    'send rafi a message that the cloth is here and thank tanvir for the training',
    ['Rafi Islam: The cloth is here.', 'Tanvir Ahmed: Thank you for the training, Tanvir!'],
  ],
  [
    'tanvir ke jiggesh koro koto holo, ar rafi ke bolo kapor pathate',
    ['Tanvir Ahmed: Koto holo?', 'Rafi Islam: Kapor pathaben'],
  ],
  [
    'tell rafi the training is not today but tomorrow',
    ['Rafi Islam: The training is not today but tomorrow.'],
  ],
  ['nudge rafi abt the file, the buyer waits', ['Rafi Islam: A reminder: the file, the buyer waits.']],
  ['give rafi a heads up, the call moved to 4', ['Rafi Islam: The call moved to 4.']],
  ['drop rafi a line, the truck is here', ['Rafi Islam: The truck is here.']],
  ['nudge rafi, it has to be in by 5', ['Rafi Islam: A reminder: it has to be in by 5.']],
  ['put rafi on machine 7 till lunch', ['Rafi Islam: Work at machine 7 till lunch.']],
  ['kal shokale rafi ke 7 tay ashte bolo', ['Rafi Islam: Kal shokale 7 tay ashben.']],
  ['rafi ke bolo j ami deri korbo', ['Rafi Islam: Ami deri korbo']],
  ['rafi ke bolo hajira ta jeno o dekhe', ['Rafi Islam: Hajira ta jeno apni dekhen.']],
  [
    'tell rafi to sit at tanvirs machine until he is back',
    ["Rafi Islam: Sit at Tanvir's machine until he is back."],
  ],
  [
    'rafi ar tanvir duijonkei bolo kal 8 tay ashte',
    ['Rafi Islam: Kal 8 tay ashben.', 'Tanvir Ahmed: Kal 8 tay ashben.'],
  ],
  ['ping rafi n ask if he has the file', ['Rafi Islam: Can you tell me if you have the file?']],
  [
    'remind rafi and nila to clean the machines on sunday',
    ['Rafi Islam', 'Nila Das'].map(name => `${name}: A reminder: clean the machines on Sunday.`),
  ],
  [
    'rafi ke mone koriye den report ta aj bikel e dite hobe',
    ['Rafi Islam: A reminder: report ta aj bikel e dite hobe.'],
  ],
  [
    'tell tanvir and rafi the sample is approved, they can start',
    ['Tanvir Ahmed', 'Rafi Islam'].map(name => `${name}: The sample is approved, you can start.`),
  ],
  // what they haven't done yet is what they are reminded of
  ["rafi hasn't sent the file yet, remind him", ["Rafi Islam: A reminder: you haven't sent the file yet."]],
  [
    'amar report ta rafi bhai ekhono dekhe nai, ektu mone koraye dao',
    ['Rafi Islam: A reminder: amar report ta ekhono dekhen nai.'],
  ],
  // brackets say who is meant
  ['tell tanvir (the production one) to call me', ['Tanvir Ahmed: Call me']],
  ['তানভীরকে (প্রোডাকশন) বলো কাল ৭টায় আসতে', ['Tanvir Ahmed: কাল ৭টায় আসবেন']],
  ['রাফিকে জিগাও শুক্রবার আসতে পারবে কিনা', ['Rafi Islam: শুক্রবার আসতে পারবেন কিনা?']],
  ['rafi re jigao kokhon ashbe', ['Rafi Islam: Kokhon ashben?']],
  ['rafi ke jiggesh koro buyer file ta pathaise kina', ['Rafi Islam: Buyer file ta pathaise kina?']],
  ['thank rafi and his team for the 500 pieces', ['Rafi Islam: Thank you and your team for the 500 pieces.']],
  [
    'tell tanvir the lab dip is late, ask him to call the buyer',
    ['Tanvir Ahmed: The lab dip is late. Please call the buyer.'],
  ],
  [
    'tell tanvir (and rafi) that we start at 7',
    ['Tanvir Ahmed: We start at 7.', 'Rafi Islam: We start at 7.'],
  ],
  ['tell tanvir to check line 3 (the new one)', ['Tanvir Ahmed: Check line 3 (the new one)']],
  ['tell tanvir and bring the samples', ['Tanvir Ahmed: Bring the samples']],
  [
    'I am off on 12 January, tell rafi he covers for me',
    ['Rafi Islam: You cover for me, I am off on 12 January.'],
  ],
  [
    'ask tanvir when the samples, labels and cartons are ready',
    ['Tanvir Ahmed: Can you tell me when the samples, labels and cartons are ready?'],
  ],
  [
    'ask tanvir which samples, labels or cartons are missing, the buyer is waiting',
    ['Tanvir Ahmed: Which samples, labels or cartons are missing? The buyer is waiting.'],
  ],
  // asked first, and then of whom
  ['can rafi start cutting on sunday? ask tanvir bhai', ['Tanvir Ahmed: Can Rafi start cutting on Sunday?']],
  ['can tanvir take my place on sunday? ask him', ['Tanvir Ahmed: Can you take my place on Sunday?']],
  ['cutting kobe shuru hobe? tanvir bhai ke jiggesh koro', ['Tanvir Ahmed: Cutting kobe shuru hobe?']],
  ['তানভীরকে জিজ্ঞেস করো কাপড় কবে আসবে?', ['Tanvir Ahmed: কাপড় কবে আসবে?']],
  ['ask tanvir if the cloth is here?', ['Tanvir Ahmed: Can you tell me if the cloth is here?']],
  // whoever reads it is no third person to themselves
  ['I need the fabric price from tanvir, ask him', ['Tanvir Ahmed: I need the fabric price from you.']],
  [
    "tanvir's line is short of two people, tell him I send them at 2",
    ['Tanvir Ahmed: Your line is short of two people. I send them at 2.'],
  ],
  // two messages said in one breath
  [
    'tell tanvir the cloth is here tell rafi to start cutting',
    ['Tanvir Ahmed: The cloth is here.', 'Rafi Islam: Start cutting'],
  ],
  [
    'tell tanvir the cloth is here ask rafi if he can start',
    ['Tanvir Ahmed: The cloth is here.', 'Rafi Islam: Can you start?'],
  ],
  [
    'tanvir ke bolo kapor esheche rafi ke bolo kata shuru korte',
    ['Tanvir Ahmed: Kapor esheche', 'Rafi Islam: Kata shuru korben'],
  ],
  ['তানভীরকে বলো কাপড় এসেছে রাফিকে বলো কাটা শুরু করতে', ['Tanvir Ahmed: কাপড় এসেছে', 'Rafi Islam: কাটা শুরু করবেন']],
  ['tell tanvir i will tell rafi about it', ['Tanvir Ahmed: I will tell Rafi about it.']],
  [
    'tell tanvir if the cloth comes tell rafi to start',
    ['Tanvir Ahmed: If the cloth comes, tell Rafi to start.'],
  ],
  // nobody needs a comma between names, and an hour has a colon
  [
    'tell tanvir rafi nila lunch at 1:30 today',
    ['Tanvir Ahmed', 'Rafi Islam', 'Nila Das'].map(name => `${name}: Lunch at 1:30 today.`),
  ],
  ['tell tanvir rafi we start at 7', ['Tanvir Ahmed: We start at 7.', 'Rafi Islam: We start at 7.']],
  ['tanvir ke jigges koro line 3 keno bondho', ['Tanvir Ahmed: Line 3 keno bondho?']],
  // whoever the message names is the one who reads it
  [
    'rafi will look after my line on sunday, tell him',
    ['Rafi Islam: You will look after my line on Sunday.'],
  ],
  ['nila has to come at 10, let her know', ['Nila Das: You have to come at 10.']],
  ['rafi is late again, tell tanvir', ['Tanvir Ahmed: Rafi is late again.']],
  ['we need one more line leader, can you ask rafi', ['Rafi Islam: We need one more line leader.']],
  ['rafi is late again, tell his manager', ['Tanvir Ahmed: Rafi is late again.']],
  // “er” is the ending of what comes before, and a name in quotes not all they read
  ['tanvir ke bolo audit er age line 3 thik korte', ['Tanvir Ahmed: Audit er age line 3 thik korben.']],
  ['tell tanvir “Needle safety” is done', ['Tanvir Ahmed: “Needle safety” is done.']],
  [
    'tell tanvir and rafi to come to my desk before they leave',
    ['Tanvir Ahmed: Come to my desk before you leave.', 'Rafi Islam: Come to my desk before you leave.'],
  ],
  // what comes first is told where they wouldn't know what “it” is
  ['line 2 is down, tell rafi to fix it', ['Rafi Islam: Line 2 is down. Fix it.']],
  ['the buyer comes at 4, tell rafi to clean line 2', ['Rafi Islam: The buyer comes at 4. Clean line 2.']],
  ["that's fine, tell rafi to clean line 2", ['Rafi Islam: Clean line 2']],
  // what only the first reads is named for the next as well
  [
    'tell rafi that the meeting is at 3 and nila that it is at 4',
    ['Rafi Islam: The meeting is at 3.', 'Nila Das: The meeting is at 4.'],
  ],
  [
    'rafi ke bolo meeting 3 tay ar nila ke bolo eta 4 tay',
    ['Rafi Islam: Meeting 3 tay', 'Nila Das: Meeting 4 tay'],
  ],
  [
    'tell rafi the samples are ready and ask nila to send them',
    ['Rafi Islam: The samples are ready.', 'Nila Das: Send the samples'],
  ],
  ['tell rafi the buyer comes at 4 and tell nila to bring it', ['Rafi Islam: The buyer comes at 4.']],
  [
    "tell rafi the buyer comes at 4 and nila that it's raining",
    ['Rafi Islam: The buyer comes at 4.', "Nila Das: It's raining"],
  ],
  ["tell rafi it's done", ["Rafi Islam: It's done"]],
  // whole names that nobody has are no two people
  ['tell rafi das to come at 3', []],
  // what depends on something is told, and no question
  ['tell rafi if he is late again i tell tanvir', ['Rafi Islam: If you are late again, I tell Tanvir.']],
  ['tell rafi if he dont come sat i cut his pay', ["Rafi Islam: If you don't come sat, I cut your pay."]],
  ['tell rafi if he has fever stay home', ['Rafi Islam: If you have fever, stay home.']],
  ['tell rafi if he can come at 3', ['Rafi Islam: Can you come at 3?']],
  ['ask rafi if he can come at 3, we need one more', ['Rafi Islam: Can you come at 3? We need one more.']],
  [
    'tell rafi and nila if the power goes they must call me',
    ['Rafi Islam', 'Nila Das'].map(name => `${name}: If the power goes, you must call me.`),
  ],
  ['tell rafi to check line 3 and tell me', ['Rafi Islam: Check line 3 and tell me.']],
  // what is to be marked as done is nobody's order
  ['lab dips sent, mark it done and tell tanvir', ['Tanvir Ahmed: Lab dips sent']],
  ['ask rafi who has the blue scissors', ['Rafi Islam: Who has the blue scissors?']],
  ['rafi ke bolo ami nai, r nila ke o', ['Rafi Islam: Ami nai', 'Nila Das: Ami nai']],
  ['tanvir bhai k mone koray dio file ta pathate', ['Tanvir Ahmed: A reminder: file ta pathaben.']],
  [
    'amar chuti approve hoy nai, tanvir bhai ke mone koriye dao',
    ['Tanvir Ahmed: A reminder: amar chuti approve hoy nai.'],
  ],
  [
    'tell rafi that he forgot his card and that I need it before 5',
    ['Rafi Islam: You forgot your card and I need it before 5.'],
  ],
])('of “%s”, they read %j', async (text, messages) => {
  // Some Bangla letters, such as য়, can be stored as one character or as a letter with a dot sign
  // after it. Both look the same but aren't equal as strings, so each side is brought to NFC
  // before they are compared.
  expect((await written('ayesha', text)).map(one => one.normalize('NFC'))).toEqual(
    messages.map(one => one.normalize('NFC')),
  )
})

// Here the rows are conversations, and the last text leans on what was said before. After “is the
// payroll for november approved?”, “she can go ahead” gets its subject in front: “The payroll for
// November: you can go ahead.” A message that is clear by itself gets none: “lunch is ready” stays
// as it is after “how many people work here?”. An empty list means that no message may be proposed
// yet.
test.each([
  // only the question before it says what it is about
  [
    ['is the payroll for november approved?', 'tell nila she can go ahead'],
    ['Nila Das: The payroll for November: you can go ahead.'],
  ],
  [['why is the cash box off?', 'tell nila to count again'], ['Nila Das: The cash box: count again.']],
  [['machine ta keno bondho?', 'nila ke bolo eta thik na'], ['Nila Das: Machine: eta thik na.']],
  [
    ['how many calls did rafi make this week?', "tell rafi that's too few"],
    ["Rafi Islam: Your calls this week: that's too few."],
  ],
  [
    ['rafi is resigning, last day 28 february', 'tell nila to find a replacement'],
    ['Nila Das: Rafi is resigning, last day 28 February. Find a replacement.'],
  ],
  // nothing in it names a thing by itself
  [
    ['is the payroll for november approved?', 'tell nila we need two more signatures'],
    ['Nila Das: The payroll for November: we need two more signatures.'],
  ],
  [['why is the cash box off?', 'ask nila'], ['Nila Das: Why is the cash box off?']],
  [
    ['is the payroll for november approved?', 'remind nila to approve it'],
    ['Nila Das: A reminder: approve the payroll for November.'],
  ],
  // what was to be done is named
  [['did rafi ask for leave?', 'tell him to do it in the app'], ['Rafi Islam: Ask for leave in the app.']],
  [
    ['has anyone called the bank?', 'tell nila to do it before lunch'],
    ['Nila Das: Call the bank before lunch.'],
  ],
  // whoever is asked for, or was asked about, is no name for it: what it is about is asked
  [['is rafi here today?', "tell nila that's too late"], []],
  [['who repairs the machines?', 'tell nila mine is stuck'], []],
  [['how many people work here?', 'tell nila lunch is ready'], ['Nila Das: Lunch is ready']],
  [['how many people work here?', 'tell nila to come at 7'], ['Nila Das: Come at 7']],
  // a manager leads others as well
  [
    ['who leads rafi?', 'tell his manager to send me the evaluation'],
    ['Tanvir Ahmed: About Rafi: send me the evaluation.'],
  ],
  // what was told itself, and nothing where it speaks to whoever asked
  [['who leads rafi?', 'tell nila'], ["Nila Das: Rafi Islam's manager is Tanvir Ahmed."]],
  // why she is to know is no news to her
  [['who leads rafi?', 'tell nila, she asked me'], ["Nila Das: Rafi Islam's manager is Tanvir Ahmed."]],
  [
    ['who leads rafi?', 'tell nila, she should plan for it'],
    ["Nila Das: Rafi Islam's manager is Tanvir Ahmed. You should plan for it."],
  ],
  [['who leads rafi?', 'নীলাকে জানাও'], ["Nila Das: Rafi Islam's manager is Tanvir Ahmed."]],
  [['how much leave do I have left?', 'tell nila'], []],
  [['who leads rafi?', 'message nila'], []],
])('after %j, they read %j', async (texts, messages) => {
  // No normalizing is needed for these rows: one text is typed in Bangla letters, but all the
  // expected messages are in Latin ones.
  expect(await written('ayesha', ...texts)).toEqual(messages)
})

// The sentence names Lipi, who gets the day off, and Rafi, who reads the message, so “she” could
// be either. The test wants this asked, with Lipi as the first choice and the reader, worded as
// “You”, as the second.
test('whoever gets a day off is meant by “she” in the message beside it', async () => {
  // Run directly, because `written` returns nothing but messages and would lose the question.
  const { events } = await runVexo(
    company,
    'ayesha',
    'give lipi a day off on monday and tell rafi that she is away',
  )
  // Gathers the questions of all ask events in the order they came. An event without `questions`
  // adds nothing.
  const asked = events.flatMap(event => (event.t === 'ask' ? (event.questions ?? []) : []))
  // Looks at the last question asked. If there was none, the optional chaining gives undefined and
  // the comparison fails, instead of an exception hiding the reason.
  expect(asked.at(-1)?.options?.map(({ label }) => label)).toEqual(['Lipi is away', 'You are away'])
})

// Both texts have two clauses before the order to tell Tanvir: being ill, and not being able to
// come. The message must keep both and drop only the order, so a reader that took just the clause
// next to the order would fail here.
test.each([
  ['আজকে শরীর খারাপ, আসতে পারব না, তানভীর ভাইকে বলে দিয়েন', 'আজকে শরীর খারাপ, আসতে পারব না।'],
  ['জ্বর, আজ আসতে পারছি না, তানভীর ভাইকে জানিয়ে দিও', 'জ্বর, আজ আসতে পারছি না।'],
])('who calls in sick with “%s” has all of it told', async (text, message) => {
  // The empty default lets a missing message fail in the comparison below, where `normalize` on
  // undefined would throw.
  const [told = ''] = await written('rafi', text)
  expect(told.normalize('NFC')).toBe(`Tanvir Ahmed: ${message}`.normalize('NFC'))
})

// “remind rafi” leaves open what he is to be reminded of, so the next text may be the answer. A
// question must not be taken for it, while a bare phrase such as “the drill on sunday” must.
test('a question is no answer to what somebody is to be reminded of, and one to what a message says', async () => {
  // Each call of `written` opens a new thread, so the reminder left open here doesn't reach the
  // calls below. The question has no question mark: its words alone have to show that it is one.
  expect(await written('ayesha', 'remind rafi', 'who is on leave today')).toEqual([])
  // The same in Bangla with Latin letters, again without a question mark.
  expect(await written('ayesha', 'remind rafi', 'koto jon aj chutite')).toEqual([])
  expect(await written('ayesha', 'remind rafi', 'the drill on sunday')).toEqual([
    'Rafi Islam: A reminder: the drill on Sunday.',
  ])
  // The day stands between the name and the task when typed, and has to come behind the task in
  // what Rafi reads.
  expect(await written('ayesha', 'remind rafi on sunday to send me the figures')).toEqual([
    'Rafi Islam: A reminder: send me the figures on Sunday.',
  ])
})

// Nobody in the company answers to “sumaiya”. The request must not quietly turn into a reminder
// for ayesha herself, who would then believe that somebody else was told.
test('whom nobody knows isn’t reminded by a task of one’s own', async () => {
  const { events, reply } = await runVexo(company, 'ayesha', 'sumaiya ke interview er somoy mone koriye dao')
  // Rules out every confirm card, whatever it is for. `written` would not do here, as it skips
  // cards without a message, and a task is what must not be proposed.
  expect(events.filter(({ t }) => t === 'confirm')).toEqual([])
  // The question has to repeat the name as it was typed, so that whoever asked sees which word was
  // not understood.
  expect(reply.ask?.questions[0]?.question).toContain('sumaiya')
})

/** What stands on the card of a notice to everybody. */
async function announced(text: string) {
  const { events } = await runVexo(company, 'ayesha', text)
  // Takes the first card alone; with no card at all, `card` is undefined.
  const [card] = events.flatMap(event => (event.t === 'confirm' ? event : []))
  // Gives undefined where there is no card or no title, so a caller's `toBe` fails with a readable
  // difference. The title is brought to NFC here, so Bangla that is compared with it has to be in
  // NFC too.
  return card?.args?.find(({ k }) => k === 'Title')?.v.normalize('NFC')
}

/**
 * A plain statement without any word of telling in it, so whatever is left over from the order in
 * front of it shows up in the comparison. It is normalized once here, to match what `announced`
 * returns.
 */
const SAID = 'রবিবার কারখানা খোলা'.normalize('NFC')

// Builds eight rows, five orders in Bangla letters and three in Latin ones. Each is joined with
// the word for everybody and the one for Tanvir in the same script, so one row checks an order
// both in a notice and in a message to one person.
test.each([
  ...['জানান', 'জানায় দেন', 'একটু জানাবেন', 'জানায়েন', 'মেসেজ দিয়ে দেন'].map(order => ['সবাইকে', 'তানভীরকে', order]),
  ...['koiyen', 'janaben', 'ekta msg diye den'].map(order => ['sobaike', 'tanvir ke', order]),
])('of “%s” and “%s %s”, the order is no part of what is read', async (all, one, order) => {
  expect(await announced(`${all} ${order} ${SAID}`)).toBe(SAID)
  const [message = ''] = await written('ayesha', `${one} ${order} ${SAID}`)
  // The first danda, the Bangla full stop, is taken out before comparing, so the message passes
  // with or without one at its end. `SAID` has none itself, which keeps this from hiding a change
  // in the sentence.
  expect(message.normalize('NFC').replace('।', '')).toBe(`Tanvir Ahmed: ${SAID}`)
})

// Two of these orders name no reader, only the notice itself. They must still give a notice with
// nothing but the sentence as its title.
test.each(['সবাইকে নোটিশ দেন', 'নোটিশ দিন', 'sobaike ekta notice diye den', 'notice den'])(
  'nor is “%s” a part of the notice',
  async order => expect(await announced(`${order} ${SAID}`)).toBe(SAID),
)

test('a notice tells what depends on something, and asks nothing', async () => {
  // Readers are spoken to directly, so “they” and “their” become “you” and “your”, and a comma
  // parts the condition from what follows. Both ways of leading in, the colon and “that”, have to
  // end in this same text, with no question mark.
  const read = 'If you are late, you lose your bonus'
  expect(await announced('tell everybody: if they are late they lose their bonus')).toBe(read)
  expect(await announced('tell everybody that if they are late they lose their bonus')).toBe(read)
})

test('a notice names its day once', async () => {
  // The date in the brackets depends on the day the tests run, so only its place at the end is
  // checked, not its value.
  expect(await announced('tell everybody that we are closed tomorrow')).toMatch(/tomorrow \(.+\)$/)
  // Takes the date out of the assistant's own title, which spares the test from working it out or
  // knowing how it is written. Without brackets at the end, `day` is an empty string.
  const [, day = ''] =
    /\((.+)\)$/.exec((await announced('tell everybody that we are closed tomorrow')) ?? '') ?? []
  // Puts that date behind “tomorrow” after a comma, as somebody might type it.
  const dated = `We are closed tomorrow, ${day}`
  // With the date already in the sentence, the title must come back unchanged. A second date in
  // brackets would make this fail.
  expect(await announced(`tell everybody that ${dated}`)).toBe(dated)
})

// Some rows put right an earlier message, others are single texts that share a verb or a reader
// between two people. A lone figure replaces the only one it can mean: “at 7 on sunday” followed
// by “tell him 8” gives “Come at 8 on Sunday.” After “3 people come at 4”, a 5 could stand for
// either figure, so no message is expected.
test.each([
  // a figure alone puts right the one that they were told
  [['tell rafi to come at 7 on sunday', 'sorry, tell him 8'], ['Rafi Islam: Come at 8 on Sunday.']],
  [['রাফিকে বলো রবিবার ৭টায় আসতে', 'সরি, ওকে ৮টায় বলো'], ['Rafi Islam: রবিবার ৮টায় আসবেন']],
  [
    ['tell rafi and nila the meeting is at 3', 'tell rafi 4 and nila 5'],
    ['Rafi Islam: The meeting is at 4.', 'Nila Das: The meeting is at 5.'],
  ],
  [['tell rafi 3 people come at 4', 'sorry, tell him 5'], []],
  // what only makes sense to them together names them all
  [
    ['ask rafi and nila which of them can come on friday'],
    ['Rafi Islam', 'Nila Das'].map(name => `${name}: Rafi and Nila: Which of you can come on Friday?`),
  ],
  [
    ['tell rafi and nila to help each other', 'not nila, tanvir'],
    ['Rafi Islam', 'Tanvir Ahmed'].map(name => `${name}: Rafi and Tanvir: Help each other.`),
  ],
  [['tell rafi and nila to help each other', 'no, tanvir'], []],
  // what to do with it is said once, for both
  [['rafi ke collar ar nila ke cuff korte bolo'], ['Rafi Islam: Collar korben', 'Nila Das: Cuff korben']],
  [['rafi ke bolo collar korte ar nila ke cuff'], ['Rafi Islam: Collar korben', 'Nila Das: Cuff korben']],
  // whom he is to call reads nothing
  [['rafi ke bolo bhara dite ar nila ke phone korte'], ['Rafi Islam: Bhara diben ar Nila ke phone korben.']],
  [
    ['ask rafi if he has finished the collars, and nila the cuffs'],
    ['Rafi Islam: Have you finished the collars?', 'Nila Das: Have you finished the cuffs?'],
  ],
  [
    ['tell rafi to come tomorrow and nila not to'],
    ['Rafi Islam: Come tomorrow', 'Nila Das: Please don’t come tomorrow.'],
  ],
  // she may be the one to send it, or the one who gets it
  [['tell rafi to send me the plan and nila the list'], []],
  [["don't tell nila, but ask rafi if he can stay"], ['Rafi Islam: Can you stay?']],
  // whatever else it sounds like
  [['tell rafi my payslip is wrong'], ['Rafi Islam: My payslip is wrong.']],
  [['tell rafi the training costs too much'], ['Rafi Islam: The training costs too much.']],
  [['রাফিকে বলো কাল আসতে আর নীলাকে বলো না আসতে'], ['Rafi Islam: কাল আসবেন', 'Nila Das: আসবেন না']],
  // what stands behind a message may say who else gets it
  [
    ['tell rafi the cloth is here and copy nila'],
    ['Rafi Islam: The cloth is here.', 'Nila Das: The cloth is here.'],
  ],
  [['tell rafi to send the list and copy nila'], ['Rafi Islam: Send the list and copy Nila.']],
  [
    ['tell rafi his machine is repaired', "no wait, tell him it's not repaired yet"],
    ['Rafi Islam: Your machine is not repaired yet.'],
  ],
  // that was for the assistant
  [['is rafi in today?', "no, that's wrong", 'tell nila'], []],
  [['tell rafi the cloth is here, nila too'], []],
  [['tell rafi the cloth is here and nila too'], []],
  [['tell rafi to come at 7, nila too'], ['Rafi Islam: Come at 7', 'Nila Das: Come at 7']],
])('once %j is said, they read %j', async (texts, messages) => {
  // For the corrections, this holds only what the last text proposes, so the first row expects a
  // single card with 8 and none with 7.
  const read = (await written('ayesha', ...texts)).map(one => one.normalize('NFC'))
  expect(read).toEqual(messages.map(one => one.normalize('NFC')))
})

// Here the second text can be read in several ways, and the choices offered must match in wording
// and order. “No, rafi” may change who reads the message or who takes the place, which makes two
// options. “Replaces her” may mean Tanvir, Nila or Lipi, and Lipi appears as “you” because she is
// the reader.
test.each([
  [
    ['tell tanvir that nila is away', 'tell lipi that salma replaces her'],
    ['Salma replaces Tanvir', 'Salma replaces Nila', 'Salma replaces you'],
  ],
  [
    ['tell tanvir that lipi takes my place', 'no, rafi'],
    ['Tell Rafi Islam: lipi takes my place', 'Tell Tanvir Ahmed: rafi takes my place'],
  ],
])('after %j, they choose from %j', async (texts, labels) => {
  // The same loop as in `written`, repeated because the reply of the last run is needed here and
  // `written` doesn't hand it out.
  let run: Awaited<ReturnType<typeof runVexo>> | undefined
  for (const text of texts)
    run = await runVexo(company, 'ayesha', { text, ...(run && { thread: run.thread }) })
  // Compares the first question alone. Where nothing was asked, the left side is undefined and the
  // row fails.
  expect(run?.reply.ask?.questions[0]?.options?.map(({ label }) => label)).toEqual(labels)
})

// “manjur korte” says that something is to be approved, but not what or whose. After Rafi's own
// request for leave in the same thread, the message fills in “Amar leave”. The same order in a
// fresh thread has nothing to lean on, so no message is expected.
test('whoever is to approve leave reads whose, though Bangla leaves it out', async () => {
  const asked = 'ami 9 december casual chuti chai'
  expect(await written('rafi', asked, 'tanvir bhai ke bolen manjur korte')).toEqual([
    'Tanvir Ahmed: Amar leave manjur korben.',
  ])
  // more than one thing may wait for him: it is asked what
  expect(await written('rafi', 'tanvir bhai ke bolen manjur korte')).toEqual([])
})

// The last text, “tell tanvir”, has no content of its own, so it must be taken from before. After
// “who leads rafi?” the assistant's answer is passed on, but here it has to be the statement that
// farhana typed.
test('how leaving is begun here is no news, and that somebody leaves is', async () => {
  expect(await written('farhana', 'rafi gave notice today, last day 6 march', 'tell tanvir')).toEqual([
    'Tanvir Ahmed: Rafi gave notice today, last day 6 March.',
  ])
})
