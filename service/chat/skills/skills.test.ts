/*
 * Tries the chat skills against a staffed company: writing to colleagues, catching up, finding
 * messages, reading one that was handed over, and improving a draft. Some tests send a sentence
 * through the whole assistant and look at what it wants confirmed; others call one skill with its
 * values ready and look at its text, links and acts. Messages are written through the same calls
 * that the app offers, in the name of a chosen person.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'

/**
 * One company serves all tests here, so what one test writes is still there for the next. The
 * counts in General and the missing direct messages between Rafi and Nila depend on this order.
 */
let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

/**
 * Writes as somebody, at the top level unless a parent is given. Who is mentioned comes from the
 * ids, not from an “@” in the text. The client id is made of the writer and the length of the
 * text, such as “lipi-6” for “Thanks”, so one person's messages should differ in length.
 */
const say = (who: string, channelId: string, body: string, mentions: string[] = [], parentId?: number) =>
  company.as(who).rpc('chat.send', {
    ...{ channelId, body, clientId: `${who}-${body.length}`, mentions, files: [], secs: {}, dims: {} },
    ...{ cards: [], quoteId: null, parentId: parentId ?? null, alsoChannel: false },
  })

// “Kal” can mean yesterday as well as tomorrow; being late or leaving early settles it.
test.each(['ami kal 1 ghonta deri korbo', 'আমি কাল এক ঘণ্টা দেরি করব', 'kal ami 2 ghonta age berobo'])(
  '“%s” is for their manager, and asks nothing about yesterday',
  async text => {
    const { events } = await runVexo(company, 'rafi', text)
    // The whole list is compared, so a second thing to confirm would fail too.
    expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual(['Write to Tanvir'])
  },
)

// The part that is meant for the assistant, such as “boss ke janai dio”, has to go, while the rest
// gets its capital and its full stop, a “।” in Bangla. A third value names the reader; without it,
// the manager is expected.
test.each([
  ['apa ke bolen ami kal 1 ghonta deri kore asbo', 'Ami kal 1 ghonta deri kore asbo.'],
  ['স্যারকে বলেন আমি কাল দেরি করে আসব', 'আমি কাল দেরি করে আসব।'],
  ['ami shonibar ektu deri kore ashbo, boss ke janai dio', 'Ami shonibar ektu deri kore ashbo.'],
  ["i'll be late tomorrow, please let my boss know", "I'll be late tomorrow."],
  ['ami kal deri kore asbo, apa ke janiye dao', 'Ami kal deri kore asbo.'],
  ['আমি কাল দেরি করে আসব, তানভীরকে জানিয়ে দাও', 'আমি কাল দেরি করে আসব।'],
  ['ami kal deri kore asbo, lipi ke janiye dao', 'Ami kal deri kore asbo.', 'Lipi Akter'],
])(
  'of “%s” their manager, or whoever is named, reads only what is for them',
  async (text, message, to = 'Tanvir Ahmed') => {
    const { events } = await runVexo(company, 'rafi', text)
    const args = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
    // Further values may be shown beside these two.
    expect(args).toEqual(
      expect.arrayContaining([
        { k: 'To', v: to },
        { k: 'Message', v: message },
      ]),
    )
  },
)

// What is said about Rafi must be turned to address him: “he won” becomes “you won”. For meetings,
// the day, time, length, place and topic each have to find their spot in the question, whatever
// their order in the sentence.
test.each([
  ['thank rafi for the order he won', 'Thank you for the order you won, Rafi!'],
  ['thank rafi, he finished everything on time', 'Thank you, Rafi! You finished everything on time.'],
  ['apologise to rafi for me, the sheet was wrong', 'Sorry, the sheet was wrong.'],
  ['রাফিকে মনে করিয়ে দাও মিটিংয়ের কথা', 'A reminder: মিটিং'],
  [
    'rafi er sathe shonibar 3 tay boshte chai, or target niye',
    'Can we meet on Sat 5 Dec at 15:00 about your target?',
  ],
  [
    'shonibar 3 tay rafi bhai er sathe bosbo budget niye, calendar e dhukao',
    'Can we meet on Sat 5 Dec at 15:00 about budget?',
  ],
  [
    'meeting with rafi saturday 3pm in the canteen, go thru the stuck leads, 30 min',
    'Can we meet for 30 minutes on Sat 5 Dec at 15:00 in the canteen to go thru the stuck leads?',
  ],
  [
    'shonibar 3 tay rafi er sathe ekta meeting dao, price list thik korte',
    'Can we meet on Sat 5 Dec at 15:00, price list thik korte?',
  ],
  [
    'shonibar 3 tay rafi bhai r tanvir bhai er sathe meeting rakho, budget niye',
    'Can we meet on Sat 5 Dec at 15:00 about budget, with Tanvir?',
  ],
  [
    'set up a meeting with rafi saturday 3pm: new price list',
    'Can we meet on Sat 5 Dec at 15:00 about new price list?',
  ],
])('of “%s” Rafi reads “%s”', async (text, message) => {
  const { events } = await runVexo(company, 'ayesha', text)
  const args = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  // Some Bangla letters can be written with one code point or with two, so the expected text is
  // brought to one form first.
  expect(args).toContainEqual({ k: 'Message', v: message.normalize('NFC') })
})

// Four messages are written, but Rafi is told of three, since his own is not news to him. The
// later checks in this test build on the same messages.
test('what was missed is told by what needs the reader, what was decided, and what matters', async () => {
  const { rafi } = company.ids
  await say('rafi', 'general', 'Good morning all')
  // The only one that mentions Rafi, hence the one that needs him and the “1 for you” below.
  await say('tanvir', 'general', '@Rafi can you send the packing list?', [rafi])
  await say('nila', 'general', 'Agreed: the order leaves on the 28th')
  await say('lipi', 'general', 'Thanks')
  const where = '#General'
  const told = await trySkill(company, 'rafi', 'chat_catch_up', { where })
  expect(told?.text).toMatch(/^3 messages since .+, from Tanvir, Nila and Lipi\./)
  expect(told?.text).toMatch(
    /\*\*Needs you\*\*\n- Tanvir: “@Rafi can you.+\n\*\*Decided\*\*\n- Nila: “Agreed/,
  )
  expect(told?.links['chat:1']).toEqual({ page: 'chat', params: { c: 'general', m: expect.any(String) } })

  // Without a place the answer goes by conversation. The three still count as new, so catching up
  // on General did not mark them as read.
  const unread = await trySkill(company, 'rafi', 'chat_catch_up')
  expect(unread?.text).toMatch(/^New for you:\n- \[#General\]\(chat:\d\): 3 new, 1 for you, last Lipi/)
  expect((await trySkill(company, 'rafi', 'chat_mentions'))?.text).toMatch(/^\*\*1 message\*\*.*\n.*Tanvir/)
  expect((await trySkill(company, 'lipi', 'chat_mentions'))?.text).toMatch(/^Nobody mentioned you/)
  // The short name is passed on purpose as it is: the answer repeats the name it was given, as in
  // “No message of lipi”.
  const by = (who: 'nila' | 'lipi') => ({ who: { id: company.ids[who], name: who }, words: 'order' })
  expect((await trySkill(company, 'rafi', 'chat_find', by('nila')))?.text).toMatch(
    /Nila Das: “Agreed: the order/,
  )
  expect((await trySkill(company, 'rafi', 'chat_find', by('lipi')))?.text).toMatch(/^No message of lipi/)
  // “The” and “in the chat lately” are cut off before the search, which leaves “order”.
  const found = await trySkill(company, 'rafi', 'chat_find', { words: 'the order in the chat lately' })
  expect(found?.text).toContain('Agreed: the order')
  const inPlace = (where: string) => trySkill(company, 'rafi', 'chat_find', { words: 'order', where })
  expect((await inPlace('in the general chat'))?.text).toContain('Agreed: the order')
  // The message lies in General, so finding nothing shows that the place was understood and
  // narrows the search.
  for (const where of ['announcements group e', 'announcements er group e'])
    expect((await inPlace(where))?.text).toMatch(/^No message holds “order”.*Announcements/)

  // what was written today is no news of yesterday, whether it was read or not
  for (const [text, answer] of [
    ['did anyone write to me today', /^Written today:\n- \[#General\].*: 3 messages, last Lipi/],
    ['aj keu amake msg dise?', /^Written today:/],
    ['did anyone write to me yesterday', /^Nobody wrote anything to you yesterday\. 3 messages from other/],
  ] as const)
    expect((await runVexo(company, 'rafi', text)).reply.text).toMatch(answer)

  // A conversation without Rafi, used to show that he can neither read it nor learn of it.
  const direct = await company.as('nila').rpc('chat.dm.open', [company.ids.tanvir])
  await say('nila', direct.id, 'About Lipi, between us')
  const others = { where: 'my direct messages with Tanvir Ahmed' }
  const withNila = { who: { id: company.ids.nila, name: 'Nila Das' } }
  expect((await trySkill(company, 'tanvir', 'chat_with', withNila))?.text).toContain('Nila: “About Lipi')
  // Rafi and Nila share General, which must not count as direct messages.
  expect((await trySkill(company, 'rafi', 'chat_with', withNila))?.text).toMatch(/no direct messages\.$/)
  // For Rafi it is as if no such conversation existed: he is asked which one he means.
  await expect(trySkill(company, 'rafi', 'chat_catch_up', others)).rejects.toMatchObject({
    question: { question: expect.stringContaining("can't find a conversation") },
  })
})

test('a message that was handed over is read whole, with what came of it', async () => {
  const { lipi } = company.ids
  const direct = await company.as('tanvir').rpc('chat.dm.open', [lipi])
  // 27 + 9 × 24 + 24 makes 267 characters, well over the 160 of a usual quote, so reading the last
  // words proves that nothing was cut.
  const long = `Can you count the cartons? ${'There are many of them. '.repeat(9)}Start with the blue ones`
  const asked = await say('tanvir', direct.id, long)
  // Asks for the message by its record, with the first message and the source “chat” unless told
  // otherwise.
  const about = (who: string, id = asked.id, source = 'chat') =>
    trySkill(company, who, 'chat_message', { record: { source, id: String(id), title: 'Tanvir’s message' } })

  const before = await about('lipi')
  expect(before?.text).toMatch(
    /^Tanvir Ahmed wrote on .+: “Can you count.+blue ones”\n\*\*You have not answered yet/,
  )
  await say('lipi', direct.id, 'All 40 are here')
  expect((await about('lipi'))?.text).toMatch(
    /blue ones”\n\*\*Written after it\*\*\n- Lipi: “All 40 are here”$/,
  )
  // The writer is addressed as “you” where others read the name.
  expect((await about('tanvir'))?.text).toMatch(/^You wrote/)

  const answer = (who: string, body: string) => say(who, direct.id, body, [], asked.id)
  const first = await answer('lipi', 'In the thread')
  await answer('tanvir', 'Thanks')
  // Opened from an answer inside a thread, only what followed in that thread is listed.
  const inThread = await about('tanvir', first.id)
  expect(inThread?.text).toMatch(/“In the thread”\n\*\*Written after it\*\*\n- Tanvir: “Thanks”$/)
  // The link carries the message that began the thread, not the answer that was opened.
  expect(inThread?.links['chat:1']?.params).toMatchObject({ t: String(asked.id) })

  // Somebody outside the conversation gets the same “notfound” as for a record of another source.
  await expect(about('rafi')).rejects.toMatchObject({ code: 'notfound' })
  await expect(about('lipi', asked.id, 'projects')).rejects.toMatchObject({ code: 'notfound' })
  await company.as('tanvir').rpc('chat.delete', asked.id)
  expect((await about('lipi'))?.text).toBe('That message was deleted.')
})

// The 26th is a Saturday here, so “Friday 26 Dec” contradicts itself. Either the weekday or the
// date may be meant, and both readings are offered.
test('a draft is put right, and where a day is in doubt its writer is asked', async () => {
  const draft = 'pls tell nila we meet on Friday 26 Dec'
  const improve = (more = {}) => trySkill(company, 'rafi', 'message_improve', { draft, ...more })
  await expect(improve()).rejects.toMatchObject({
    slot: 'day',
    question: { options: [{ label: 'Saturday 26 Dec' }, { label: 'Friday 25 Dec' }] },
  })
  // The label that was picked comes back as the day and replaces the doubtful one; “pls” and the
  // full stop are put right along with it.
  expect(await improve({ day: 'Friday 25 Dec' })).toMatchObject({
    text: 'Please tell Nila we meet on Friday 25 Dec.',
  })
})

test('a message to somebody is shown before it leaves, and says that it was drafted', async () => {
  const who = { id: company.ids.nila, name: 'Nila Das' }
  // Nothing is sent yet: the skill returns an act with its details, and only the call to yes
  // further down carries it out.
  const written = await trySkill(company, 'rafi', 'message_send', { who, what: "i'm running late" })
  expect(written?.acts).toMatchObject([
    { weight: 'danger', details: [{ v: 'Nila Das' }, { v: "I'm running late" }] },
  ])
  const told = (what: string) => trySkill(company, 'rafi', 'message_send', { who, what })
  // “She” is Nila, who reads the message, so it becomes “You” and the verb follows.
  expect((await told('she has to come at 7'))?.acts?.[0]?.details[1]?.v).toBe('You have to come at 7.')
  // With “he” and “her” in one sentence it is open who is meant, so the exact words are asked for.
  await expect(told('he can take her shift')).rejects.toMatchObject({ slot: 'exact' })
  await written?.yes()
  const { id: channel } = await company.as('nila').rpc('chat.dm.open', [company.ids.rafi])
  const { messages } = await company.as('nila').rpc('chat.messages', channel, {})
  // The list must hold exactly this one message, which also shows that the drafts above were never
  // sent.
  expect(messages).toMatchObject([{ body: "I'm running late", vexo: true }])
})

// The lead is added first, so that her name is known when the message is read. Her pronouns must
// stay, although the reader, Nila, or Lipi from before could be taken for “her”.
test('a lead named in a message is who “her” means, and neither its reader nor anybody spoken of before', async () => {
  const lead = { name: 'Rokhsana Parvin', phone: '01711000001', channel: 'Facebook' }
  await company.as('ayesha').rpc('leads.add', lead)
  const what = 'I got rokhsana parvin and will call her on Sunday'
  const told = { who: { id: company.ids.nila, name: 'Nila Das' }, what, about: 'Lipi' }
  const written = await trySkill(company, 'ayesha', 'message_send', told)
  expect(written?.acts?.[0]?.details[1]?.v).toBe(`${what}.`)
  // The first name alone is enough to keep “she'll” from becoming “you'll”.
  const called = await trySkill(company, 'ayesha', 'message_send', {
    ...{ who: told.who, what: "rokhsana called, she'll take it" },
  })
  expect(called?.acts?.[0]?.details[1]?.v).toBe("Rokhsana called, she'll take it.")
})

test('whoever was only invited gets no message, and the others do', async () => {
  const rahima = {
    id: company.add({ name: 'Rahima Khatun', role: 'member', status: 'Invited', signIn: false }).id,
  }
  const who = { ...rahima, name: 'Rahima Khatun' }
  const unread = 'Rahima Khatun can’t be reached in Chat yet'
  // With nobody else to write to, the skill fails and gives the reason.
  await expect(trySkill(company, 'lipi', 'message_send', { who, what: 'come at 5' })).rejects.toThrow(unread)
  // With a second reader it goes on: the text names who is left out, and the only act is for Rafi.
  const both = await trySkill(company, 'lipi', 'message_send', {
    who,
    others: 'Rafi Islam',
    what: 'come at 5',
  })
  expect(both).toMatchObject({ text: expect.stringContaining(unread), acts: [{ title: 'Write to Rafi' }] })
  expect((await trySkill(company, 'lipi', 'person_contact', { who }))?.text).toContain(
    "can't be reached in Chat",
  )
})
