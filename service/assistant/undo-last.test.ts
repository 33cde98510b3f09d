/*
 * Checks what the assistant takes back, corrects or leaves alone when somebody goes on from what
 * was just done. One company serves all tests in turn, so what a test leaves behind is there for
 * the next. `ask` says yes to the cards it gets, which brings about what can then be undone; a
 * bare `runVexo` leaves its cards waiting, for tests that look at what is offered. Handing on
 * `thread` keeps texts in one conversation, on which the meaning of “that” and “it” depends.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { fileDocument } from '../documents'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  await company.as('ayesha').rpc('projects.start')
})
afterAll(() => company.close())

/** Asks for something and says yes to whatever waits for it. */
async function ask(who: string, text: string, thread?: string) {
  // `text` and `cards` come from this first run, before the yes: an undo that is offered and then
  // confirmed gives `cards: 1` and the wording that came with the card, not what was said after it
  // was done.
  const asked = await runVexo(company, who, { text, ...(thread && { thread }) })
  const ids = asked.events.flatMap(event => (event.t === 'confirm' ? event.id : []))
  if (ids.length) await runVexo(company, who, { thread: asked.thread, confirm: { ids, yes: true } })
  return { thread: asked.thread, text: asked.reply.text, cards: ids.length }
}

const open = async (who: string) =>
  (await company.as(who).rpc('projects.mywork')).items.map(({ title }) => title)

test('what was just done is taken back, and what can’t be says that it stays', async () => {
  expect((await ask('rafi', 'undo that')).text).toContain('nothing to undo')

  const { thread } = await ask('ayesha', 'Add a task: paint the gate')
  expect(await open('ayesha')).toEqual(['paint the gate'])
  // The question in between matters: after it, a bare “no, don't” no longer reaches back to the
  // task and offers no card, while “undo that” still does.
  await ask('ayesha', 'Who is my manager?', thread)
  expect(await ask('ayesha', "no, don't", thread)).toMatchObject({ cards: 0 })
  expect(await ask('ayesha', 'undo that', thread)).toMatchObject({ cards: 1 })
  expect(await open('ayesha')).toEqual([])

  await ask('ayesha', 'New lead Kabir Store 01711000005 referral')
  expect((await ask('ayesha', 'Undo what you just did')).text).toContain('stays')
})

// The second message repeats the first for Lipi, so “no, 8” has to reach both. That makes four
// cards: each message with 7 is taken back, and each is written again.
test.each(['tell Lipi the same', 'and Lipi'])('what is put right after “%s” is for both', async also => {
  const { thread } = await ask('ayesha', 'Tell Rafi we start at 7 on Saturday')
  await ask('ayesha', also, thread)
  const { events } = await runVexo(company, 'ayesha', { text: 'no, 8', thread })
  const cards = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  expect(cards.toSorted()).toEqual([
    ...['Undo: Write to Lipi', 'Undo: Write to Rafi'],
    ...['Write to Lipi', 'Write to Rafi'],
  ])
})

// Three messages went out with one yes. Naming the one who should keep his leaves two to take
// back, and Rafi gets neither an undo nor a new message.
test.each(['no, only Rafi', 'only rafi', 'শুধু রাফিকে'])(
  'of what several were told, “%s” takes back what the others got',
  async text => {
    const { thread, cards } = await ask('ayesha', 'Tell Rafi, Lipi and Tanvir to come at 7')
    expect(cards).toBe(3)
    const { events } = await runVexo(company, 'ayesha', { text, thread })
    const undone = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
    expect(undone.toSorted()).toEqual(['Undo: Write to Lipi', 'Undo: Write to Tanvir'])
  },
)

// Titles are sorted before they are compared, so the expected lists are in alphabetical order,
// with “Undo” before “Write”. In the third row Lipi is part of what Rafi was told, not somebody
// who was written to, so it is Rafi's message that is taken back and written again.
test.each([
  ['ayesha', 'Tell Rafi and Lipi to come at 7', 'no, not Rafi', ['Undo: Write to Rafi']],
  [
    'ayesha',
    'Tell Rafi and Lipi to come at 7',
    'no, 8',
    ['Undo: Write to Lipi', 'Undo: Write to Rafi', 'Write to Lipi', 'Write to Rafi'],
  ],
  ['ayesha', 'Tell Rafi that Lipi is sick', 'not Lipi, Tanvir', ['Undo: Write to Rafi', 'Write to Rafi']],
  ['rafi', 'I work from home on Sunday', 'no, Monday', ['Undo: Write to Tanvir', 'Write to Tanvir']],
])('once %s’s “%s” is sent, “%s” leaves nothing wrong with anybody', async (who, told, right, cards) => {
  const { thread } = await ask(who, told)
  const { events } = await runVexo(company, who, { text: right, thread })
  const titles = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  expect(titles.toSorted()).toEqual(cards)
})

test('“never mind, undo that” undoes it', async () => {
  const { thread } = await ask('ayesha', 'Add a task: paint the gate')
  expect(await ask('ayesha', 'never mind, undo that', thread)).toMatchObject({ cards: 1 })
})

// The same words are tried in three states: on a task that was added, which gives one undo card;
// on a card that still waits, where nothing has changed yet; and on a question that still waits
// for its answer, which is dropped.
test.each(['cancel that', 'No, I changed my mind', 'oops, baad dao', 'বাদ দাও', 'না থাক ওটা বাদ দেন'])(
  '“%s” takes back what was done, and drops what still waits',
  async text => {
    const { thread } = await ask('ayesha', 'Add a task: paint the gate')
    expect(await ask('ayesha', text, thread)).toMatchObject({ cards: 1 })
    expect(await open('ayesha')).toEqual([])
    // `runVexo` instead of `ask`, so that the card is still without a yes when the text arrives.
    const waits = await runVexo(company, 'ayesha', { text: 'Add a task: paint the door' })
    expect((await ask('ayesha', text, waits.thread)).text).toContain('nothing is changed')
    const asks = await runVexo(company, 'ayesha', { text: 'Put Rafi on leave', thread })
    expect(asks.reply.ask).toBeDefined()
    expect((await ask('ayesha', text, thread)).text).toContain('I do nothing more')
  },
)

test.each(['cancel that reminder', 'delete that note', 'oi task ta batil koro', 'রিমাইন্ডারটা মুছে দাও'])(
  'once a task was added, “%s” takes it back',
  async text => {
    const { thread } = await ask('ayesha', 'remind me to paint the gate')
    expect(await ask('ayesha', text, thread)).toMatchObject({ cards: 1 })
    expect(await open('ayesha')).toEqual([])
  },
)

test('leave that was approved is withdrawn again, which the card says', async () => {
  const { rpc } = company.as('rafi')
  const typeId = (await rpc('time.boot')).types.find(({ name }) => name.startsWith('Casual'))?.id ?? ''
  const day = { start: '2026-12-08', end: '2026-12-08', half: 'none', reason: 'Family' } as const
  // Rafi requests the leave himself, outside the conversation, so that the approval is the part of
  // it the assistant did.
  const { id } = await rpc('time.leave.request', { typeId, ...day })
  const { thread } = await ask('ayesha', "Approve Rafi's leave and tell him")
  expect((await rpc('time.leave.get', id)).status).toBe('approved')
  // Without the thread, the approval has to be found by what it is called. This card gets no yes,
  // so the leave is still approved when “undo both” comes.
  const elsewhere = await runVexo(company, 'ayesha', "undo the approval of Rafi's leave")
  expect(elsewhere.reply.text).toContain("Undo: Approve Rafi Islam's leave")
  // what he was told is taken back as well
  const { events } = await runVexo(company, 'ayesha', { text: 'undo both', thread })
  const [, card] = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(card?.args).toContainEqual({
    k: 'Then',
    v: expect.stringContaining('told why: “Approved by mistake”'),
  })
  // The yes goes to the second card alone. That is enough to end the leave, which becomes
  // cancelled and doesn't go back to waiting for approval.
  await runVexo(company, 'ayesha', { thread, confirm: { ids: [card?.id ?? ''], yes: true } })
  expect((await rpc('time.leave.get', id)).status).toBe('cancelled')
})

test('once a task is marked as done, “no it isn’t” takes that back', async () => {
  const before = await open('ayesha')
  await ask('ayesha', 'Add a task: sweep the roof')
  const { thread } = await ask('ayesha', 'Mark “sweep the roof” as done')
  expect(await open('ayesha')).toEqual(before)
  expect(await ask('ayesha', "no it isn't", thread)).toMatchObject({ cards: 1 })
  expect(await open('ayesha')).toContain('sweep the roof')
  // Marked as done again, so that it is gone from the open tasks: a later test expects “paint the
  // gate” to be the sole one.
  await ask('ayesha', 'Mark “sweep the roof” as done')
})

// “Reject” and “decline” come too late for a request that is already approved, so they are taken
// as undoing the approval: the leave ends as cancelled. Each row requests the same day anew, after
// the row before has ended its own that way.
test.each(['oops, I changed my mind, reject it', 'no, decline her leave', 'না, ওটা বাতিল করো'])(
  'once leave was approved, “%s” takes that back',
  async text => {
    const { rpc } = company.as('lipi')
    const typeId = (await rpc('time.boot')).types.find(({ name }) => name.startsWith('Casual'))?.id ?? ''
    const day = { start: '2026-12-09', end: '2026-12-09', half: 'none', reason: 'Family' } as const
    const { id } = await rpc('time.leave.request', { typeId, ...day })
    const { thread } = await ask('ayesha', "Approve Lipi's leave")
    expect(await ask('ayesha', text, thread)).toMatchObject({ cards: 1 })
    expect((await rpc('time.leave.get', id)).status).toBe('cancelled')
  },
)

// The newest goes first: with the gate and then the door added, “cancel it” takes the door and
// leaves the gate, and “undo that” then takes the gate. What was already taken back must not be
// offered a second time.
test('a look in between stops nothing from being taken back, one after the other', async () => {
  const { thread } = await ask('ayesha', 'Add a task: paint the gate')
  await ask('ayesha', 'Add a task: paint the door', thread)
  await ask('ayesha', 'Who is off tomorrow?', thread)
  expect(await ask('ayesha', 'cancel it', thread)).toMatchObject({ cards: 1 })
  expect(await open('ayesha')).toEqual(['paint the gate'])
  expect(await ask('ayesha', 'undo that', thread)).toMatchObject({ cards: 1 })
  expect(await open('ayesha')).toEqual([])
})

test.each(['blah what now', 'who is it for?', 'hello'])(
  '“%s” in between leaves it to be undone',
  async between => {
    const { thread } = await ask('ayesha', 'Add a task: paint the gate')
    await ask('ayesha', between, thread)
    expect(await ask('ayesha', 'undo that', thread)).toMatchObject({ cards: 1 })
  },
)

// A question that is still open comes before what was done. The first “undo that” closes the
// question about Rafi's leave and leaves the task alone; the second, with nothing open any more,
// gets the card for the task.
test('“undo that” drops what is still asked about, and says that what was done stays', async () => {
  const { thread } = await ask('ayesha', 'Add a task: paint the gate')
  await ask('ayesha', 'Put Rafi on leave', thread)
  expect((await ask('ayesha', 'undo that', thread)).text).toContain('What I did before stays')
  expect(await ask('ayesha', 'undo that', thread)).toMatchObject({ cards: 1 })
})

// Once another question has been asked, “don't” is too vague to take back a message that is
// already sent, so the reply has to say that it stays. An explicit “undo that” still works.
test.each([
  "don't send it",
  'no wait, dont',
  "never mind, I don't need it",
  "please don't send that message",
  'ota pathaio na',
])('once they asked something else, “%s” is told that what was done stays', async text => {
  const { thread } = await ask('ayesha', 'Tell Rafi the lift works')
  await ask('ayesha', 'Who is off tomorrow?', thread)
  expect((await ask('ayesha', text, thread)).text).toContain('What I did before stays')
  await ask('ayesha', 'undo that', thread)
  // With the message taken back, nothing done before is left to speak of, so this refusal must not
  // bring up that something stays.
  expect((await ask('ayesha', "don't run payroll", thread)).text).not.toContain('stays')
})

// These cards are compared in the order they came, unsorted: Rafi's message is taken back before
// Lipi's is written.
test.each(['ignore that, tell Lipi the lift works', "don't tell Rafi, tell Lipi the lift works"])(
  '“%s” right after Rafi was told takes his message back as well',
  async text => {
    const { thread } = await ask('ayesha', 'Tell Rafi the lift works')
    const { events } = await runVexo(company, 'ayesha', { text, thread })
    const cards = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
    expect(cards).toEqual(['Undo: Write to Rafi', 'Write to Lipi'])
  },
)

// One yes to two cards makes them one step for “undo that”, which offers both, the later one
// first. A correction is narrower: “no, on Sunday” replaces the gate, the last of the two, with
// one card to undo it and one to add it again, and the belt stays as it was.
test('what was done with one yes is taken back together, but only the last of it is corrected', async () => {
  const before = await open('ayesha')
  const both = 'Add a task for tomorrow: oil the belt and add a task for tomorrow: paint the gate'
  const { thread, cards } = await ask('ayesha', both)
  expect(cards).toBe(2)
  const { events } = await runVexo(company, 'ayesha', { text: 'undo that', thread })
  const undone = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(undone.map(({ args }) => args?.[0]?.v)).toEqual([
    expect.stringContaining('paint the gate'),
    expect.stringContaining('oil the belt'),
  ])
  const confirm = { ids: undone.map(({ id }) => id), yes: true }
  await runVexo(company, 'ayesha', { thread, confirm })
  expect(await open('ayesha')).toEqual(before)

  const again = await ask('ayesha', both)
  expect(await ask('ayesha', 'no, on Sunday', again.thread)).toMatchObject({ cards: 2 })
  expect((await open('ayesha')).toSorted()).toEqual([...before, 'oil the belt', 'paint the gate'].toSorted())
  // After the correction the two tasks no longer share one yes, so “undo that” is said once for
  // each. The titles in the loop just set the number of rounds.
  for (const _ of ['paint the gate', 'oil the belt']) await ask('ayesha', 'undo that', again.thread)
  expect(await open('ayesha')).toEqual(before)
})

// The tasks are added in the order belt, gate, door, and cards come newest first. “Both” therefore
// means door and gate, “the first one” is the belt as the oldest, and “the one before” is the
// gate, next to last. “The gate” is found by its title.
test.each([
  ['undo both', ['paint the door', 'paint the gate']],
  ['take both back', ['paint the door', 'paint the gate']],
  ['undo everything', ['paint the door', 'paint the gate', 'oil the belt']],
  ['duitai undo koro', ['paint the door', 'paint the gate']],
  ['undo the first one', ['oil the belt']],
  ['undo the one before', ['paint the gate']],
  ['undo the gate', ['paint the gate']],
])('after three things, “%s” takes back %j', async (text, titles) => {
  const { thread } = await ask('ayesha', 'Add a task: oil the belt')
  await ask('ayesha', 'Add a task: paint the gate', thread)
  await ask('ayesha', 'Add a task: paint the door', thread)
  // The undo cards get no yes here, so each row leaves its three tasks open. Tests further down
  // that look at Ayesha's tasks have to compare with what was there before.
  const { events } = await runVexo(company, 'ayesha', { text, thread })
  const cards = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  expect(cards).toEqual(titles.map(title => `Undo: Add “${title}”`))
})

// The wording is chosen to mislead: the task has “messages” in its title and the message has
// “leave” in its text. “The message” must still mean what was sent and “the task” what was added,
// and “the leave” must match neither.
test.each([
  ['undo the message', ['Write to Rafi']],
  ['message ta undo koro', ['Write to Rafi']],
  ['undo the task', ['Add “count the messages”']],
  ['কাজটা আনডু করো', ['Add “count the messages”']],
  ['undo the leave', []],
  ['undo it all', ['Add “count the messages”', 'Write to Rafi']],
])(
  'of a message and a task asked for at once, with one yes each, “%s” takes back %j',
  async (text, titles) => {
    // Asked for earlier and on its own, the belt shows where “undo it all” ends: at the two things
    // asked for together, although each of those got its own yes.
    const { thread } = await ask('ayesha', 'Add a task: oil the belt')
    const both = 'Tell Rafi the bus for leave is late and add a task: count the messages'
    const { events } = await runVexo(company, 'ayesha', { text: both, thread })
    for (const event of events)
      if (event.t === 'confirm')
        await runVexo(company, 'ayesha', { thread, confirm: { ids: [event.id], yes: true } })
    const undone = await runVexo(company, 'ayesha', { text, thread })
    const cards = undone.events.flatMap(event => (event.t === 'confirm' ? event.title : []))
    expect(cards).toEqual(titles.map(title => `Undo: ${title}`))
  },
)

// Going means something different for each kind: the task and the document can't be found any
// more, while the notice is still listed, as withdrawn. A deletion can't be undone, and the reply
// must not offer a look at what is gone.
test('what a person may delete goes once they say yes', async () => {
  const { rpc } = company.as('ayesha')
  const { id } = await rpc('projects.issue.save', { title: 'Wash the van' })
  await ask('ayesha', 'Delete the task wash the van')
  await expect(rpc('projects.issue', id)).rejects.toMatchObject({ code: 'notfound' })
  const { text } = await ask('ayesha', 'undo that')
  expect(text).toContain('that stays')
  expect(text).not.toContain('Look at it')

  await ask('ayesha', 'Draft a notice: the gate is closed on Sunday')
  const drafts = async () => (await rpc('notices.sent', { show: 'all' })).items.map(({ status }) => status)
  expect(await drafts()).toEqual(['draft'])
  await ask('ayesha', 'Delete the notice about the gate')
  expect(await drafts()).toEqual(['withdrawn'])

  const { id: plan } = company.inside(call =>
    fileDocument(call, { module: 'hub', personId: '', type: 'other', title: 'Fire plan' }),
  )
  await ask('ayesha', 'Delete the document fire plan because it is out of date')
  await expect(rpc('documents.get', plan)).rejects.toMatchObject({ code: 'notfound' })
  // what the law wants kept is said before anybody agrees to it
  company.inside(call =>
    fileDocument(call, { module: 'hub', personId: '', type: 'vat_return', title: 'Old return' }),
  )
  // No card means that `ask` had nothing to say yes to, so the refusal comes before any agreement.
  expect(await ask('ayesha', 'Delete the document old return')).toMatchObject({
    text: expect.stringContaining('The law wants this kept'),
    cards: 0,
  })

  const lead = await rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  // Entries without an `id` are left out, so that the count is of the note alone and not of
  // whatever else the history holds.
  const notes = async () =>
    (await rpc('legacy:apiHistory', ('id' in lead && lead.id) || '')).filter(one => one.id)
  await ask('ayesha', 'Note on Noor Fashion: wants blue fabric')
  expect(await notes()).toHaveLength(1)
  await ask('ayesha', 'Delete the note on Noor Fashion')
  expect(await notes()).toEqual([])
})

// Tomorrow is 2 December, so the company's clock stands at the 1st and Sunday is the 6th. The two
// cards are the undo of the old task and the new one; comparing the whole list shows that the gate
// isn't there twice.
test.each(['no, on Sunday', 'sorry, make it Sunday', 'না, রবিবার'])(
  '“%s” has what was just done made otherwise',
  async correction => {
    const own = async () =>
      (await company.as('ayesha').rpc('projects.mywork')).items.map(({ title, due }) => [title, due])
    const before = await own()
    const { thread } = await ask('ayesha', 'Add a task for tomorrow: paint the gate')
    expect(await own()).toEqual([...before, ['paint the gate', '2026-12-02']])
    expect(await ask('ayesha', correction, thread)).toMatchObject({ cards: 2 })
    expect(await own()).toEqual([...before, ['paint the gate', '2026-12-06']])
    await ask('ayesha', 'undo that', thread)
  },
)

// The first card is still waiting, so the correction changes it and there is nothing to undo. Lipi
// is named in the same text, but for the message: the task must stay with Rafi while its day moves
// from Sunday to Monday the 7th.
test.each([
  [
    'Add a task for Rafi to oil the belt by Sunday',
    'make it Monday and tell Lipi the belt is old',
    'Mon 7 Dec',
  ],
  [
    'Add a task for Rafi to oil the belt by Sunday',
    'robibar na, shombar, ar Lipi ke bolo belt purano',
    'Mon 7 Dec',
  ],
])('after “%s”, “%s” leaves the task with whoever has it', async (first, then, due) => {
  const { thread } = await runVexo(company, 'ayesha', first)
  const { events } = await runVexo(company, 'ayesha', { text: then, thread })
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(cards.map(({ title }) => title)).toEqual(['Add “oil the belt”', 'Write to Lipi'])
  expect(cards[0]?.args).toEqual(
    expect.arrayContaining([
      { k: 'For', v: 'Rafi Islam' },
      { k: 'Due', v: due },
    ]),
  )
})

// Rafi was named in the question before, Lipi in the same text, and “her” has to be the later of
// the two. The first card is skipped, as the task comes second.
test('“give her a task” is for whoever was named last', async () => {
  const { thread } = await runVexo(company, 'ayesha', 'Is Rafi in today?')
  const text = 'thank Lipi and give her a task to oil the belt'
  const { events } = await runVexo(company, 'ayesha', { text, thread })
  const [, task] = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(task?.args).toContainEqual({ k: 'For', v: expect.stringContaining('Lipi') })
})

// The task added first is there to be left alone: neither the corrections nor “cancel it” may
// touch it. Unlike a task, leave is corrected with a single card, and the list shows one leave
// that changes, not a cancelled one beside a new one.
test('leave that is corrected after the yes is changed, and “cancel it” means what was just shown', async () => {
  const own = async () =>
    (await company.as('rafi').rpc('time.boot')).me.upcoming.map(({ start, end, typeName }) =>
      [start, end, typeName].join(' '),
    )
  const before = await own()
  await ask('rafi', 'Add a task: oil the belt')
  const { thread } = await ask('rafi', 'I need casual leave from 13 to 15 December')
  // Each correction builds on the one before and keeps what it doesn't mention: the dates stay
  // when the type becomes sick leave, and “2 days” keeps the start, so that 14 to 16 becomes 14 to
  // 15.
  for (const [correction, then] of [
    ['no, 14 to 16 December', '2026-12-14 2026-12-16 Casual leave'],
    ['sorry, I mean sick leave', '2026-12-14 2026-12-16 Sick leave'],
    ['no, 2 days', '2026-12-14 2026-12-15 Sick leave'],
  ] as const) {
    expect(await ask('rafi', correction, thread)).toMatchObject({ cards: 1 })
    expect(await own()).toEqual([...before, then])
  }
  // corrected once more before the yes, it is still that leave
  await runVexo(company, 'rafi', { text: 'change it to 20 December', thread })
  // Neither of these two gets a yes. The length of two days is carried along, so 21 December runs
  // to the 22nd, and the change of type that follows is confirmed together with those dates.
  await runVexo(company, 'rafi', { text: 'no, 21 December', thread })
  expect(await ask('rafi', 'make it casual leave', thread)).toMatchObject({ cards: 1 })
  expect(await own()).toEqual([...before, '2026-12-21 2026-12-22 Casual leave'])

  // Nothing was done in this new conversation, only shown, so “it” is the leave in the answer.
  const shown = await ask('rafi', 'When is my next leave?')
  expect(await ask('rafi', 'cancel it', shown.thread)).toMatchObject({ cards: 1 })
  expect(await own()).toEqual(before)

  // the task was added in another conversation
  const other = await ask('rafi', 'Who is my manager?')
  expect((await ask('rafi', 'cancel it', other.thread)).text).toContain('nothing to undo')
})

// The missing end is asked for instead of being taken as a single day. The reply is sent as plain
// text in the same thread, and the card joins it to the start given before: 20 to 24 December.
test('whoever only says from when they are away is asked until when', async () => {
  const { thread, reply } = await runVexo(company, 'rafi', 'I want unpaid leave from 20 December')
  expect(reply.ask?.questions[0]?.question).toBe('Until when is your leave from Sun 20 Dec?')
  const { events } = await runVexo(company, 'rafi', { text: '24 December', thread })
  const [card] = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(card?.args).toContainEqual({ k: 'Days', v: '20 Dec – 24 Dec' })
})
