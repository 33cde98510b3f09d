/*
 * Plays whole conversations against a staffed company and checks whom a word such as “her”, “oke”
 * or “them” comes to mean, and how the message then reads. One helper gives the card or question
 * that the last text leads to, the other the words of the last reply. The company is opened once
 * and shared by the tests, while each conversation runs in a thread of its own. The genders and
 * managers set at the start decide many of the expected names.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

/**
 * Filled in only by beforeAll, after the tables below are built, so their rows hold plain names
 * and texts and read nothing from it.
 */
let company: StaffedCompany
// The order counts: Moinul's id is needed for Nasima, and hers for Shapla. That makes Nasima the
// manager of Shapla and Moinul the manager of Nasima, which the rows about “her manager” rely on.
beforeAll(() => {
  company = openStaffedCompany()
  company.add({ name: 'Tahmina Begum', role: 'member', jobTitle: 'Payroll officer' })
  const moinul = company.add({ name: 'Moinul Haque', role: 'manager', gender: 'Male' }).id
  const nasima = company.add({
    name: 'Nasima Khanam',
    role: 'manager',
    managerId: moinul,
    gender: 'Female',
  }).id
  company.add({ name: 'Shapla Rani', role: 'member', managerId: nasima, gender: 'Female' })
})
afterAll(() => company.close())

/** The card or the question that the last of these leads to */
async function lastOf(who: string, texts: string[]) {
  let thread: string | undefined
  let last: (string | undefined)[] = []
  for (const text of texts) {
    // The first text goes without a thread and so starts one; each later text carries the id that
    // the run before gave back. Without it “her” would have nothing before it to point to.
    const run = await runVexo(company, who, { text, ...(thread && { thread }) })
    thread = run.thread
    // Where a run shows several cards, the first one counts.
    const [card] = run.events.flatMap(event => (event.t === 'confirm' ? [event] : []))
    const saidOn = (key: string) => card?.args?.find(({ k }) => k === key)?.v
    // A card gives a pair: whom it is to, or its title where it has no “To”, and its message, if
    // any. Without a card there is one entry, the first question asked. So a row that expects two
    // entries wants a card, and a single one compared whole wants a question. Each text overwrites
    // this, so only the last one's outcome is returned.
    last = card ? [saidOn('To') ?? card.title, saidOn('Message')] : [run.reply.ask?.questions[0]?.question]
  }
  return last
}

test.each([
  // they are told to ask Tahmina
  ['how much will rafi get for overtime', 'message her that she has to stay till 8', 'Rafi Islam'],
  ["why was rafi's pay cut last month", 'ask him to come to my desk', 'Rafi Islam'],
  ["who should i ask about rafi's overtime pay", 'message her that i will call at 5', 'Tahmina Begum'],
  // and not his manager, who is told as well
  ['who is rafi', 'oke bolo ajker moddhe sample pathate', 'Rafi Islam'],
  ['who approves my leave', 'remind him about the samples', 'Nila Das'],
])('after “%s”, “%s” is for whom they spoke of', async (question, wish, whom) => {
  expect((await lastOf('tanvir', [question, wish]))[0]).toBe(whom)
})

// Where two were asked about in turn, the gender chooses and not the order: after Shapla and then
// Moinul “her” is Shapla, and after Moinul and then Shapla “him” is Moinul. With Shapla alone,
// even “him” is she.
test.each([
  // whoever the refusal sends them to isn't whom they speak of
  [['is shapla in today', 'did she get the new gloves', 'tell her to come to my desk'], 'Shapla Rani'],
  [['is shapla in today', 'and moinul?', 'tell her to come to my desk'], 'Shapla Rani'],
  [['is moinul in today', 'and shapla?', 'tell him to come to my desk'], 'Moinul Haque'],
  // for many, “he” is anybody
  [['is shapla in today', 'tell him to come to my desk'], 'Shapla Rani'],
  [['শাপলার ম্যানেজারকে মনে করিয়ে দাও কাগজ দিতে'], 'Nasima Khanam'],
  [['শাপলার ম্যানেজারকে ধন্যবাদ জানাও'], 'Nasima Khanam'],
  [['is shapla in today', 'or manager ke mone korao kagoj dite'], 'Nasima Khanam'],
  [['shapla ki aj ashche', 'take ekta message dao kal 8 tay ashte'], 'Shapla Rani'],
])('what %j leads to is for %s', async (texts, whom) => {
  expect((await lastOf('ayesha', texts))[0]).toBe(whom)
})

test('whom a question named that had no answer comes before whoever they were sent to', async () => {
  // Both “she” and “her” have to reach back to the first text, past the replies in between, as it
  // is the only one of the three that names her.
  const texts = ['any new messages from shapla?', 'what did she say', 'tell her to come by 2']
  expect((await lastOf('tanvir', texts))[0]).toBe('Shapla Rani')
})

/**
 * The words of the last reply, always asked by ayesha. The thread is kept inside, so two calls are
 * two separate conversations in the same company.
 */
async function answer(...texts: string[]) {
  let thread: string | undefined
  let text = ''
  for (const said of texts) {
    const run = await runVexo(company, 'ayesha', { text: said, ...(thread && { thread }) })
    ;({ thread } = run)
    text = run.reply.text
  }
  return text
}

test.each([
  ['is shapla in today', 'unread messages'],
  ['who reports to nasima', 'pending approvals'],
  ['is shapla in today', 'vat return status'],
])('after “%s”, “%s” is answered as if it came first', async (before, asked) => {
  // The same request once after another question and once on its own. Ids are cut out of the
  // links, so “(people:12)” becomes “(people)” and a difference in the number alone doesn't count.
  const [after, first] = [await answer(before, asked), await answer(asked)].map(text =>
    text.replaceAll(/(?<=\(\w+):\d+(?=\))/g, ''),
  )
  // The answer on its own may hold more, but the whole of the later one has to stand in it word
  // for word.
  expect(first).toContain(after)
})

test('what is asked of “her” or “or” is never answered with what is one’s own', async () => {
  // With nobody named before, “she” has to end in a question, not in the leave of whoever asks.
  expect(await answer('is she on leave next week')).toMatch(/^Whom do you mean\?/)
  // “or” is Bangla here, “his” or “her”, and not the English word.
  expect(await answer('is shapla in today', 'or kaj ke korbe')).toContain('standing in for [Shapla Rani]')
  for (const asked of ['সে কি কাল আসবে?', 'se ki kal ashbe'])
    expect(await answer('is shapla in today', asked)).toMatch(/^\[Shapla Rani\]/)
  expect(await answer('is shapla in today', 'take phone korbo, number dao')).toContain('[Shapla Rani]')
  // No pronoun at all: the numbers wanted are those of the people just listed, so the reply has to
  // begin with her.
  for (const asked of ['phone dite hobe, number gula dao', 'ফোন নম্বরটা দাও', 'send me the phone numbers'])
    expect(await answer('who reports to nasima', asked)).toMatch(/^\[Shapla Rani\]/)
})

test('“them” are all that were asked about one after the other, and nobody of another question', async () => {
  const asked = ['is lipi here today?', 'is rafi here today?', 'and nila?']
  // Lipi is left out: “is rafi here today?” is a whole question and starts anew, while “and nila?”
  // carries it on. That leaves Rafi and Nila.
  expect(await lastOf('ayesha', [...asked, 'tell them to come to line 4'])).toEqual([
    'Rafi Islam and Nila Das',
    'Come to line 4.',
  ])
})

// A reminder needs a person and a matter, and the question shows which is lacking: “Of what?” when
// Rafi is known, “Who should be reminded?” when only the samples are, and “What is to be done?”
// when neither is. In the row of four texts, “lipi ke” replaces Rafi before the samples are named.
test.each([
  [['rafi ke mone koriye dao sample er kotha'], ['Rafi Islam', 'A reminder: sample']],
  [['রাফিকে স্যাম্পলের কথা মনে করিয়ে দাও'], ['Rafi Islam', 'A reminder: স্যাম্পল']],
  [['is rafi here today?', 'take ektu mone koriye dao'], ['Of what?']],
  [['take ektu mone koriye dao sample er kotha'], ['Who should be reminded?']],
  [
    ['is rafi here today?', 'oke mone koriye dao', 'lipi ke', 'the samples'],
    ['Lipi Akter', 'A reminder: the samples.'],
  ],
  [['ektu mone koriye dao'], ['What is to be done?']],
  // a message goes out at once, so what is for later becomes work
  [['rafi ke mone koriye dio robibar'], ['What is to be done?']],
  [['rafi ke robibarer meeting er kotha mone koriye dio'], ['Rafi Islam', 'A reminder: robibarer meeting.']],
])('%j reminds whoever is named, and of something', async (texts, last) => {
  expect(await lastOf('ayesha', texts)).toEqual(last)
})

// With a pronoun the leave is for whoever was spoken of, and “casual” may follow as a text of its
// own. A pronoun with nobody before it leads to “Whose leave?”; with no pronoun the leave is that
// of the person who asks.
test.each([
  [['is nasima in today?', 'thik ache, take kal casual leave dao'], 'Enter 1 day of leave for Nasima Khanam'],
  [['নাসিমা কি আসছে?', 'ওকে কাল ক্যাজুয়াল ছুটি দাও'], 'Enter 1 day of leave for Nasima Khanam'],
  [['is nasima in today?', 'kal oke casual chuti diye dao'], 'Enter 1 day of leave for Nasima Khanam'],
  [
    ['is nasima working on sunday?', 'give her a casual leave that day'],
    'Enter 1 day of leave for Nasima Khanam',
  ],
  [
    ['is nasima working on sunday?', 'give her the day off then', 'casual'],
    'Enter 1 day of leave for Nasima Khanam',
  ],
  [['is nasima in today?', 'or kal casual chuti lagbe'], 'Enter 1 day of leave for Nasima Khanam'],
  [['is nasima in today?', 'kal tar chuti lagbe', 'casual'], 'Enter 1 day of leave for Nasima Khanam'],
  [['take kal casual chuti dao'], 'Whose leave?'],
  [['thik ache, kal casual chuti dao'], 'Ask for 1 day of casual leave'],
])('%j gives nobody else that leave', async (texts, expected) => {
  expect((await lastOf('ayesha', texts))[0]).toBe(expected)
})

// “nila too” adds a reader and “no, nila” corrects one, so the approved leave is asked about again
// in the first case and passed on in the second. What was said of “his” turns into “your” for the
// reader.
test.each([
  // what is true of one may not be of the next
  [['tell rafi his leave is approved', 'nila too'], ['What should Nila read?']],
  [['রাফিকে বলো তার ছুটি হয়ে গেছে', 'নীলাকেও বলো'], ['What should Nila read?']],
  [['tell rafi his machine is fixed', 'tell nila also'], ['What should Nila read?']],
  // what one has to do the other has to, as well
  [
    ['tell rafi he has to stay till 7', 'nila too'],
    ['Nila Das', 'You have to stay till 7.'],
  ],
  [
    ['tell rafi his leave is approved', 'no, nila'],
    ['Nila Das', 'Your leave is approved.'],
  ],
  // a word may choose the whole of it, and “when” alone asks nothing
  [
    ['tell rafi the buyer wants his price', 'your'],
    ['Rafi Islam', 'The buyer wants your price.'],
  ],
  [['is rafi here today?', 'ask him when'], ['What should it say?']],
])('after %j the last reads nothing untrue', async (texts, last) => {
  expect(await lastOf('ayesha', texts)).toEqual(last)
})

const [MOINUL, NASIMA] = ['Moinul Haque', 'Nasima Khanam']
/**
 * Brings two people into play, Nasima by the question and Moinul by its answer, so that “him” and
 * “she” can be told apart in one sentence.
 */
const MANAGER = "who is nasima's manager?"
const IS_SHE_IN = 'is shapla in today?'

// “She” can't be Moinul, so after a question about Shapla it becomes her name in his message.
// Nasima is a woman as well, so there “she” may be either and the wording is asked for. Bangla
// “tar” and “or” show no gender, which leaves even Moinul possible. With nobody spoken of before,
// “she” to Nasima is the reader and turns into “You”.
test.each([
  // whoever was asked for is “him”, and whom the question named is “she”
  [
    [MANAGER, 'tell him to call me'],
    [MOINUL, 'Call me'],
  ],
  [
    [MANAGER, 'tell him she is leaving in March'],
    [MOINUL, 'Nasima is leaving in March.'],
  ],
  [
    [MANAGER, "let him know she can't take more leave"],
    [MOINUL, "Nasima can't take more leave."],
  ],
  [
    ['nasima er manager ke?', 'take bolo se march e chole jabe'],
    [MOINUL, 'Nasima march e chole jabe.'],
  ],
  [
    ['নাসিমার ম্যানেজার কে?', 'তাকে বলো সে মার্চে চলে যাবে'],
    [MOINUL, 'Nasima মার্চে চলে যাবে।'],
  ],
  // somebody else reads of her
  [
    [IS_SHE_IN, 'tell moinul she is sick'],
    [MOINUL, 'Shapla is sick'],
  ],
  [
    [IS_SHE_IN, 'tell moinul to call her'],
    [MOINUL, 'Call Shapla'],
  ],
  [
    [IS_SHE_IN, 'ask moinul if she can go home'],
    [MOINUL, 'Can you tell me if Shapla can go home?'],
  ],
  [
    [IS_SHE_IN, 'remind moinul about her leave'],
    [MOINUL, "A reminder: Shapla's leave."],
  ],
  [
    [IS_SHE_IN, 'tell her manager she is sick'],
    [NASIMA, 'Shapla is sick'],
  ],
  [["tell shapla's manager she is sick"], [NASIMA, 'Shapla is sick']],
  [['shaplar manager ke bolo se osustho'], [NASIMA, 'Shapla osustho']],
  // either may be meant, or nobody known
  [[IS_SHE_IN, 'tell nasima she is late'], ['What should Nasima read?']],
  [[IS_SHE_IN, 'moinul ke bolo tar machine nosto'], ['What should Moinul read?']],
  [[IS_SHE_IN, 'moinul ke bolo or machine ta nosto'], ['What should Moinul read?']],
  [['tell moinul she is sick'], ['What should Moinul read?']],
  // what names somebody else is no answer to that
  [
    [IS_SHE_IN, 'tell nasima she is late', "rafi didn't sign his contract, ask him"],
    ['Rafi Islam', "You didn't sign your contract."],
  ],
  [
    [IS_SHE_IN, 'tell nasima she is late', 'shapla comes at nine today'],
    [NASIMA, 'Shapla comes at nine today.'],
  ],
  // whoever is named only then can't be
  [
    [IS_SHE_IN, 'or machine ta nosto, moinul ke janao'],
    [MOINUL, 'Shapla r machine ta nosto.'],
  ],
  [
    [IS_SHE_IN, 'ওর মেশিন নষ্ট, মইনুলকে জানাও'],
    [MOINUL, 'Shapla-এর মেশিন নষ্ট'],
  ],
  // only the reader can be
  [['tell nasima she is late'], [NASIMA, 'You are late']],
  [
    [IS_SHE_IN, 'tell her she is late'],
    ['Shapla Rani', 'You are late'],
  ],
  [
    [IS_SHE_IN, 'tell moinul he is late'],
    [MOINUL, 'You are late'],
  ],
  [['tell shapla to come at 7', 'tell nasima she can come at 8'], ['What should Nasima read?']],
])('%j tells whoever gets it of whom they mean', async (texts, last) => {
  // The pair is compared whole: the right reader with “You” in place of “Shapla” fails as much as
  // the wrong reader.
  expect(await lastOf('ayesha', texts)).toEqual(last)
})
