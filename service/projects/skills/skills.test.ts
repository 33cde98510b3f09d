/*
 * Drives the skills for projects and work items against a company that is opened anew before each
 * test. There are two ways in: `answer` calls one skill by name with its values filled in, while
 * `runVexo` sends a whole sentence and gives back events and a reply. What a skill would change
 * comes as acts or confirm events, and is carried out with `yes()` or with a second run that
 * confirms; the tests then read the result through the RPCs. The team's items are numbered in the
 * order they are added, so expectations such as OPS-2 hang on the order of the `add` calls.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { firstAnswers } from '../../../model/compliance/setup'
import type { ItemSave } from '../../../model/projects/item'
import { People } from '../../people'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'

/**
 * Both are set again before each test, so numbering starts at OPS-1 every time and no test sees
 * another's items. A test that needs a different company opens and closes its own.
 */
let company: StaffedCompany
let ops: string
// a Tuesday
beforeEach(async () => {
  // The days in the expectations are reckoned from 2026-12-01: “tomorrow” is Wed 2 Dec, “by
  // Friday” is Fri 4 Dec, and a due day of 2026-11-30 is late by one day.
  company = openStaffedCompany()
  const { rafi, tanvir } = company.ids
  // Rafi and tanvir are in the team and tanvir leads it. Lipi and nila are left out, and several
  // tests rest on that: adding either of them here would change what they are shown and how giving
  // them work is weighed.
  const team = { name: 'Operations', key: 'OPS', extra: [rafi, tanvir], leadId: tanvir }
  ops = (await company.as('ayesha').rpc('projects.team.save', team)).id
})
afterEach(() => company.close())

/**
 * `item` is spread last, so a test can replace the team or the assignee; otherwise the work is
 * rafi's, whoever saves it. `who` is just the person that saves. What comes back is the id, for
 * the RPCs; the key that sentences use follows from how many items were added before.
 */
const add = async (title: string, item: ItemSave = {}, who = 'rafi') =>
  (
    await company
      .as(who)
      .rpc('projects.issue.save', { teamId: ops, assigneeId: company.ids.rafi, title, ...item })
  ).id
/**
 * Gives what the skill would say and do, without doing it: a test has to call `yes()` on the
 * result. A skill that lacks a value rejects instead, with the `slot` it needs and a `question`
 * that may hold options. The result can be undefined, hence the `?.` wherever it is used.
 */
const answer = (who: string, name: string, values = {}) => trySkill(company, who, name, values)
/**
 * Reads as ayesha, so that a check of what was stored doesn't depend on what the person under test
 * may see.
 */
const open = (id: string) => company.as('ayesha').rpc('projects.issue', id)

test('an item is found by its key, by its title or as the one that is open, and only by who sees it', async () => {
  const desks = await add('Order desks')
  await add('Order chairs')
  // The title here is not the item's own, so “it” can be found only by the id of the record.
  const record = { source: 'projects', id: desks, title: 'this item' }
  for (const which of [
    { item: 'ops-1' },
    { item: 'order desks' },
    { item: 'OPS-1 Order desks' },
    { item: 'it', record },
  ])
    expect(await answer('rafi', 'item_standing', which)).toMatchObject({ found: 'OPS-1' })
  // “order” fits both titles. Asking how things stand may be answered with a count, but help is
  // about one item, so that skill rejects and offers the two to choose from.
  expect(await answer('rafi', 'item_standing', { item: 'order' })).toMatchObject({ found: '2 items' })
  await expect(answer('rafi', 'item_help', { item: 'order' })).rejects.toMatchObject({
    slot: 'item',
    question: { options: [{ label: expect.any(String) }, { label: expect.any(String) }] },
  })
  // Lipi is not in the team. The question comes without options, since offering OPS-1 there would
  // show her an item that she may not see.
  await expect(answer('lipi', 'item_standing', { item: 'OPS-1' })).rejects.toMatchObject({
    question: { options: [] },
  })

  const nila = { id: company.ids.nila, name: 'Nila Das' }
  // The same act is weighed by who receives the item: tanvir, who is in the team, gives “danger”,
  // and nila, who is not, gives “access”. Both calls only look at the act, so the item is still
  // rafi's after them.
  const weightFor = async (who: object) =>
    (await answer('rafi', 'item_assign', { item: 'OPS-1', who }))?.acts?.map(({ weight }) => weight)
  expect(await weightFor({ id: company.ids.tanvir, name: 'Tanvir' })).toEqual(['danger'])
  expect(await weightFor(nila)).toEqual(['access'])
  expect(await answer('rafi', 'item_add', { title: 'Call', who: nila })).toMatchObject({
    acts: [{ weight: 'danger' }],
  })
  // on somebody else's list, “me” would be nobody
  expect(await answer('rafi', 'item_add', { title: 'Call me', who: nila })).toMatchObject({
    acts: [{ title: 'Add “Call Rafi”' }],
  })
  // From here on things really change. The second act shows that rafi can still move the day of
  // the item after it went to nila, and both changes are read back together.
  await (await answer('rafi', 'item_assign', { item: 'OPS-1', who: nila }))?.yes()
  await (await answer('rafi', 'item_due', { item: 'OPS-1', day: '2026-12-04' }))?.yes()
  expect(await open(desks)).toMatchObject({ assigneeId: nila.id, due: '2026-12-04' })
})

test.each([
  ['push the vessel booking to 9 december', 'OPS-1'],
  ['jahaj er booking ta 9 tarikh porjonto pichao', 'OPS-1'],
  ['push the machine setup to 9 december', 'OPS-2'],
  ['the generator offers, push it to 9 december, still waiting for the third quote', 'OPS-3'],
  // called by a word of it, and another job
  ['push the generator repair to 9 december', undefined],
  ['the picnic bus booking, move it to 9 december', undefined],
])('“%s” moves %s', async (text, key) => {
  // Saved one after the other, because the keys in the table follow this order: the vessel is
  // OPS-1, the machines OPS-2 and the generators OPS-3. No sentence repeats a title word for word;
  // “machine setup” has to find “Set up 24 machines”.
  for (const title of [
    'Book space on the vessel',
    'Set up 24 machines',
    'Compare three offers for generators',
  ])
    await add(title)
  const { events } = await runVexo(company, 'rafi', text)
  // Collects the title of each card, so the comparison also fails when a second card turns up.
  // Without a key the list has to be empty: “generator repair” must not move the item about
  // generator offers just because it is the nearest.
  const cards = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  expect(cards).toEqual(key ? [`Make ${key} due Wed 9 Dec`] : [])
})

test('each step goes under the item that was named, and its comments are told all', async () => {
  const id = await add('Packing list and carton marks')
  await company.as('rafi').rpc('projects.comment', id, 'Sizes come today.')
  await company.as('rafi').rpc('projects.comment', id, 'Buyer agreed.')
  // The pattern wants both comments on lines that follow each other, the older one first. Telling
  // the latest alone would not pass.
  expect(await answer('rafi', 'item_standing', { item: 'packing list', written: 'comments' })).toMatchObject({
    text: expect.stringMatching(/Sizes come today.*\n.*Buyer agreed/),
  })
  const text = 'packing list and carton marks - break it into steps: get sizes, draft the marks'
  const { thread, events } = await runVexo(company, 'rafi', text)
  const ids = events.flatMap(event => (event.t === 'confirm' ? event.id : []))
  // Confirming is a second run in the same thread, with the ids of the cards that the first run
  // gave. Without it no step would be saved under the item.
  await runVexo(company, 'rafi', { thread, confirm: { ids, yes: true } })
  const { subIssues } = await open(id)
  // Sorted before comparing, so the order in which the steps were saved doesn't matter, while a
  // missing or an additional step does.
  expect(subIssues.map(({ title }) => title).toSorted()).toEqual(['draft the marks', 'get sizes'])
})

test('how long work waits is told from its history, and what others wrote on their own work to whoever has it', async () => {
  const id = await add('Book space on the vessel')
  // This change of status is what the waiting is reckoned from. It is made on Tue 1 Dec, before
  // the clock moves on by two days, which gives “so for 2 days” below; made after `pass`, it would
  // give none.
  await company.as('rafi').rpc('projects.issue.save', { id, cat: 'doing' })
  await company.as('rafi').rpc('projects.comment', id, 'Asked twice.')
  await company.as('tanvir').rpc('projects.comment', id, 'They call on Sunday.')
  await company.pass({ days: 2 })
  expect((await answer('rafi', 'item_standing', { item: 'vessel', since: 'koydin dhore' }))?.text).toMatch(
    /“In progress” since \*\*Tue 1 Dec\*\*, so for 2 days/,
  )
  // Rafi asks what tanvir wrote on his work. Rafi's own comment lies on the same item and has to
  // stay out of the reply.
  const text = (await runVexo(company, 'rafi', 'Tanvir bhai amar kaj e ki comment korse?')).reply.text
  expect(text).toContain('They call on Sunday.')
  expect(text).not.toContain('Asked twice.')
})

test.each([
  'what is still open before the store can open?',
  'what is left before the desks are in?',
  'desk ship korar age ki ki kaj baki?',
])('“%s” is asked of the whole project', async text => {
  // `as const` keeps the status a literal; otherwise it would widen to any string. The first
  // sentence speaks of the store and the others just of desks, yet all three have to count both
  // items: picking out “Order desks” by its word would miss the lease.
  const project = { name: 'New store', teamId: ops, leadId: company.ids.rafi, status: 'started' } as const
  const { id } = await company.as('ayesha').rpc('projects.project.save', project)
  await add('Sign the lease', { projectId: id })
  await add('Order desks', { projectId: id })
  expect((await runVexo(company, 'rafi', text)).reply.text).toMatch(/^\*\*2 open items\*\* in .*New store/)
})

test('all that somebody has goes to another at once, and one of several only once it’s known which', async () => {
  // The elements of the array are awaited from left to right, so the desks are OPS-1 and the
  // chairs OPS-2, which the picked item below relies on.
  const [desks, chairs] = [await add('Order desks'), await add('Order chairs')]
  const [from, who] = [
    { id: company.ids.rafi, name: 'Rafi Islam' },
    { id: company.ids.tanvir, name: 'Tanvir Ahmed' },
  ]
  // “task” doesn't tell which of his two items is meant. The skill has to ask and must not take it
  // for all of them, which is what leaving `items` out means further down.
  await expect(answer('rafi', 'items_hand_over', { from, who, items: 'task' })).rejects.toMatchObject({
    slot: 'items',
  })
  await (await answer('rafi', 'items_hand_over', { from, who, items: 'OPS-2 Order chairs' }))?.yes()
  expect([await open(desks), await open(chairs)].map(({ assigneeId }) => assigneeId)).toEqual([
    from.id,
    who.id,
  ])
  // One item is left with rafi after the step before. Without `items` everything he still has
  // goes, so when the same is asked once more there is nothing to hand over and no act is offered.
  await (await answer('rafi', 'items_hand_over', { from, who }))?.yes()
  expect((await open(desks)).assigneeId).toBe(who.id)
  expect(await answer('rafi', 'items_hand_over', { from, who })).not.toHaveProperty('acts')
})

test('an order tells its day and its milestones, and the days asked for tell which orders they concern', async () => {
  const { rpc } = company.as('ayesha')
  // The summary promises January, while the target is 2 February. Going by its target alone the
  // order would fall outside January; its milestone on 15 January and this summary are what tie it
  // to that month. The canteen, due in March, has neither.
  const summary = '900 polos on the ship by the end of January'
  const order = { name: 'Polo order for Lindqvist', teamId: ops, target: '2027-02-02', summary }
  const { id: projectId } = await rpc('projects.project.save', order)
  await rpc('projects.milestone.save', { projectId, name: 'Cutting done', target: '2027-01-15' })
  await rpc('projects.project.save', { name: 'New canteen', teamId: ops, target: '2027-03-20' })
  expect((await answer('rafi', 'project_dates', { project: 'Lindqvist' }))?.text).toMatch(
    /Polo order.*finished by \*\*Tue 2 Feb 2027\*\*\.\n- Cutting done, Fri 15 Jan/,
  )
  const when = { from: '2027-01-01', to: '2027-01-31', label: 'in January' }
  const told = (await answer('rafi', 'project_dates', { when }))?.text
  expect(told).toContain('Polo order')
  expect(told).not.toContain('canteen')
  // what was agreed with the buyer comes before its last day
  expect((await answer('rafi', 'project_dates', { when, goods: 'shipments' }))?.text).toMatch(
    /^\*\*1 order\*\* to be ready/,
  )
  // Without `when` the question is which orders are shipments at all. The summary speaks of a
  // ship, and the canteen has no such word, so one order is counted.
  const shipments = (await answer('rafi', 'project_dates', { goods: 'shipment' }))?.text
  expect(shipments).toMatch(/^\*\*1 order\*\* .*\n- .*Polo order/)

  // Asked twice, before and after a milestone speaks of approval. The value is misspelt, as
  // somebody may type it, and still has to be understood. The second time no semicolon may follow
  // the milestone, so nothing can be listed behind it in that way.
  const waiting = async () => (await answer('rafi', 'project_dates', { approval: 'aproval' }))?.text
  expect(await waiting()).toMatch(/^No approval/)
  await rpc('projects.milestone.save', { projectId, name: 'Samples approved', target: '2026-11-15' })
  expect(await waiting()).toMatch(/\n- .*Polo order.*: Samples approved, [^;]*$/)

  // what no item is called by may be a project, or lie in one
  await add('Press the collars', { projectId })
  expect((await answer('rafi', 'item_standing', { item: 'the canteen' }))?.found).toBe('New canteen')
  expect((await answer('rafi', 'item_standing', { item: 'Lindqvist samples' }))?.text).toContain(
    'Press the collars',
  )
})

test('a milestone is moved by whoever runs its project, and the work beside it by its own name', async () => {
  const { rpc } = company.as('ayesha')
  const { id: projectId } = await rpc('projects.project.save', { name: 'Polo order', teamId: ops })
  await rpc('projects.milestone.save', { projectId, name: 'First size set approved', target: '2026-12-10' })
  await add('Send the size set')
  // Read anew for each check, as the move changes it. The project has a single milestone, so the
  // first is the right one.
  const dayOf = async () => (await rpc('projects.project', projectId)).milestones[0]?.target
  // The value ends in the word “milestone”, which is not part of the name that was saved. It has
  // to be found all the same.
  const move = { milestone: 'first size set approved milestone', day: '2026-12-14' }
  // Rafi is in the team but doesn't run the project. He gets an answer without an act, not a
  // rejection, and the same values then work for ayesha, who made the project.
  expect(await answer('rafi', 'item_due', move)).not.toHaveProperty('acts')
  await (await answer('ayesha', 'item_due', move))?.yes()
  expect(await dayOf()).toBe('2026-12-14')
  // the work itself is still called by those words
  expect(await answer('rafi', 'item_due', { item: 'size set', day: '2026-12-14' })).toMatchObject({
    acts: [{ title: expect.stringContaining('OPS-1') }],
  })
})

test('what is done, not started or without anybody is told of one project by itself', async () => {
  const { rpc } = company.as('ayesha')
  const { id: projectId } = await rpc('projects.project.save', { name: 'Nordhem order', teamId: ops })
  const done = await add('Book the fabric', { projectId })
  const begun = await add('Cut the jackets', { projectId })
  // Replaces the default assignee, so that this item has nobody. It is also the only one that
  // stays not started, since the next two lines move the others on.
  await add('Pack the jackets', { projectId, assigneeId: '' })
  await company.as('rafi').rpc('projects.issue.save', { id: done, cat: 'done' })
  await company.as('rafi').rpc('projects.issue.save', { id: begun, cat: 'doing' })
  const [fabric, cutting, packing] = ['Book the fabric', 'Cut the jackets', 'Pack the jackets']
  // Each sentence stands with the titles it has to bring. “Not finished” takes in what is begun as
  // well as what is not, so it tells of two items; “not started” leaves out the jackets that are
  // being cut and tells of one.
  for (const [text, items] of Object.entries({
    'nordhem er kon kaj gula shesh': [fabric],
    'which tasks of nordhem are finished?': [fabric],
    'how many nordhem tasks are done': [fabric],
    'nordhem er kon kaj shesh hoy nai': [cutting, packing],
    'what is not finished yet in nordhem': [cutting, packing],
    'what is not started yet in the nordhem order': [packing],
    'which items in nordhem have nobody': [packing],
  })) {
    const { reply } = await runVexo(company, 'rafi', text)
    // Goes through the three titles in a fixed order, so the order in the reply doesn't matter,
    // but a title too many fails just as one too few.
    const told = [fabric, cutting, packing].filter(title => reply.text.includes(title))
    // The sentence is put on both sides so that a failure shows which one it was; all of them run
    // within a single test.
    expect([text, told]).toEqual([text, items])
  }
})

test('what somebody hasn’t begun is told of all that they have', async () => {
  const begun = await add('Cut the samples')
  await add('Count the cartons')
  await company.as('rafi').rpc('projects.issue.save', { id: begun, cat: 'doing' })
  // The items lie in no project and the sentences name none, so the answer has to come from rafi's
  // whole list. What is in progress counts as begun and is left out.
  for (const text of ['which of my tasks are not started', 'kon kon kaj gula ekhono shuru kori nai']) {
    const { reply } = await runVexo(company, 'rafi', text)
    expect(reply.text).toContain('Count the cartons')
    expect(reply.text).not.toContain('Cut the samples')
  }
})

test('work that a larger project’s summary speaks of is told by itself', async () => {
  // “Fire doors” is in the summary and not in the name. A match on the summary would make the
  // question one about the whole project, and the stairs would be told too; the item that is
  // called by those words has to win.
  const project = { name: 'Open the top floor', summary: 'Four lines with fire doors', teamId: ops }
  const { id: projectId } = await company.as('ayesha').rpc('projects.project.save', project)
  await add('Hang the fire doors', { projectId })
  await add('Paint the stairs', { projectId })
  const { reply } = await runVexo(company, 'rafi', "what's left on the fire doors")
  expect(reply.text).toContain('Hang the fire doors')
  expect(reply.text).not.toContain('Paint the stairs')
})

test('a task is added for whoever asks, also in a company that never opened Projects', async () => {
  // A company of its own, in which this test saves no team as `beforeEach` does for the other. The
  // item has to find a place without one being named.
  const fresh = openStaffedCompany()
  const added = await trySkill(fresh, 'lipi', 'item_add', { title: 'Call the printer', day: '2026-12-02' })
  await added?.yes()
  const { items } = await fresh.as('lipi').rpc('projects.mywork')
  expect(items).toMatchObject([{ title: 'Call the printer', due: '2026-12-02' }])
  // `afterEach` closes only `company`, so this one is closed here.
  fresh.close()
})

// Words for the day leave the title, words for urgency stay in it: “kalker moddhe” turns into Wed
// 2 Dec and is cut, while “asap” is kept and also gives a priority. “Not urgent” must give none. A
// “মধ্যে” that begins the text without any day goes too, but “modem”, which merely starts like
// “moddhe”, stays whole.
test.each([
  ['call Zara', 'call Zara', 'No date', false],
  ['call Zara asap', 'call Zara asap', 'No date', true],
  ['the ledger, not urgent', 'the ledger, not urgent', 'No date', false],
  ['zara er tech pack check kora, kalker moddhe', 'zara er tech pack check kora', 'Wed 2 Dec', false],
  ['কালকের মধ্যে জরুরি রিপোর্ট জমা দাও', 'জরুরি রিপোর্ট জমা দাও', 'Wed 2 Dec', true],
  ['মধ্যে রিপোর্ট জমা দাও', 'রিপোর্ট জমা দাও', 'No date', false],
  ['modem check', 'modem check', 'No date', false],
])('“%s” is listed as “%s”, due: %s, urgent: %s', async (told, title, due, isUrgent) => {
  // Takes the last act, which is the one that adds the item; acts before it, if there are some,
  // are not looked at. The fallback makes `added` undefined when there is none, so the expectation
  // fails and not the destructuring.
  const [added] = (await answer('rafi', 'item_add', { title: told }))?.acts?.slice(-1) ?? []
  expect(added?.details).toEqual(
    expect.arrayContaining([
      { k: 'Item', v: title },
      { k: 'Due', v: due },
    ]),
  )
  expect(added?.details.some(({ k }) => k === 'Priority')).toBe(isUrgent)
})

// “Before” leaves the named day out and “by” takes it in: before Friday 4 December is Thu 3 Dec,
// by Friday is Fri 4 Dec, and “robibarer age”, before Sunday the 6th, is Sat 5 Dec. A bare “5
// tarikh” is the next 5th, in this month. With January named it falls in 2027, because January
// 2026 is over.
test.each([
  ['make a task for Tanvir: check the needles, before Friday', 'Thu 3 Dec'],
  ['make a task for Tanvir: check the needles, by Friday', 'Fri 4 Dec'],
  ['Tanvir ke kaj dao: needle check, robibarer age', 'Sat 5 Dec'],
  ['Tanvir ke ekta kaj dao, needle check korte hobe 5 tarikher moddhe', 'Sat 5 Dec'],
  ['Tanvir ke 5 tarikher modhye needle check korte ekta kaj dao', 'Sat 5 Dec'],
  ['Tanvir ke ekta kaj dao: needle check, 5 januaryr moddhe', 'Tue 5 Jan 2027'],
  ['তানভীরকে একটা কাজ দাও, ৫ জানুয়ারির মধ্যে সুই গুনতে হবে', 'Tue 5 Jan 2027'],
  ['needle gonar ekta kaj dao Tanvir ke, 5 tarikher moddhe', 'Sat 5 Dec'],
  ['তানভীরকে সুই গোনার একটা টাস্ক দাও, ৫ তারিখের মধ্যে', 'Sat 5 Dec'],
])('“%s” is due on %s', async (text, due) => {
  const { events } = await runVexo(company, 'rafi', text)
  // Puts the rows of all cards into one list, whichever card holds the day. A card may come
  // without `args`, which then counts as no rows.
  const details = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  expect(details).toContainEqual({ k: 'Due', v: due })
})

test('whoever asks whose work is due hears of everybody’s, and else of their own', async () => {
  // The item belongs to tanvir, and rafi may see it. It is therefore the word “whose” that decides
  // whether he is told, and not what he has access to.
  await add('Order desks', { due: '2026-12-02', assigneeId: company.ids.tanvir })
  const told = async (text: string) => (await runVexo(company, 'rafi', text)).reply.text
  expect(await told('whose work is due tomorrow')).toMatch(/due tomorrow:\n- .*Order desks.*: Tanvir/)
  expect(await told('what is due tomorrow')).not.toContain('Order desks')
})

test('an item that comes of a chat message leads back to it, and has its files', async () => {
  const photo = await company
    .as('tanvir')
    .rpc('chat.upload', btoa('Carton 12 is torn'), 'torn.txt', 'text/plain')
  // The day is said only in the body, and the file was uploaded before under its own id. The item
  // has to get both from the message, since the record below carries nothing but a source, an id
  // and a title.
  const { id } = await company.as('tanvir').rpc('chat.send', {
    ...{
      channelId: 'general',
      body: 'Can you count the **cartons** by Sunday?',
      clientId: 'message-one',
      mentions: [],
      files: [photo.id],
    },
    ...{ secs: {}, dims: {}, cards: [], quoteId: null, parentId: null, alsoChannel: false },
  })
  const record = { source: 'chat', id: String(id), title: 'Tanvir’s message' }
  const made = await answer('rafi', 'item_from_message', { record })
  await made?.yes()
  const [item] = (await company.as('rafi').rpc('projects.mywork')).items
  // The title comes from the body and not from the record, without the marks for bold. “By Sunday”
  // stays in it and also gives the due day, the first Sunday after Tue 1 Dec. The link leads to
  // the channel and the message by the id that `chat.send` gave back.
  expect(await open(item?.id ?? '')).toMatchObject({
    title: 'Can you count the cartons by Sunday?',
    due: '2026-12-06',
    links: [{ url: `https://vexokx.test/?go=chat&c=general&m=${id}` }],
    files: [{ name: 'torn.txt' }],
  })
  // each goes its own way: what is taken out of the item stays in the chat
  await company.as('rafi').rpc('projects.issue.save', { id: item?.id, files: [] })
  const { root } = await company.as('rafi').rpc('chat.thread', id)
  expect(root.files).toMatchObject([{ name: 'torn.txt' }])
})

test('work that waits for other work isn’t finished before it', async () => {
  // Only the first id is needed, as the deposit is named by its key. Both still have to be added
  // in this order, or the keys below would be swapped.
  const [lease] = [await add('Sign the lease'), await add('Pay the deposit')]
  // Read from the lease: it is the one that is blocked, and OPS-2 is what it waits for. That is
  // why finishing OPS-1 offers no act below and names the deposit.
  await company.as('rafi').rpc('projects.issue.relate', lease, 'OPS-2', 'blocked')
  const early = await answer('rafi', 'item_status', { item: 'OPS-1', status: 'done' })
  expect(early).not.toHaveProperty('acts')
  expect(early?.text).toContain('OPS-2 Pay the deposit')
  // The lease has no due day, so it is not told here for being late but for the work that it waits
  // for.
  expect((await answer('rafi', 'work_behind'))?.text).toContain('OPS-1 Sign the lease')
})

test('finished is what has all of its steps done, or what somebody picks', async () => {
  const move = await add('Move the store')
  const step = await add('Pack', { parentId: move })
  await add('Paint')
  // No item has all of its steps done yet, as “Pack” is still open. The skill can't tell by itself
  // what is finished, so it asks, and lets several be picked at once.
  await expect(answer('rafi', 'items_finish')).rejects.toMatchObject({
    slot: 'items',
    question: { multi: true },
  })
  await company.as('rafi').rpc('projects.issue.save', { id: step, cat: 'done' })
  // With its only step done, the store is offered without a question. The details must hold
  // exactly one row, so “Paint”, which has no steps, isn't taken for finished. It can still be
  // picked by hand, as the next call does, and after that nothing is left to offer.
  expect(await answer('rafi', 'items_finish')).toMatchObject({ acts: [{ details: [{ k: 'OPS-1' }] }] })
  await (await answer('rafi', 'items_finish', { items: 'OPS-1 Move the store, OPS-3 Paint' }))?.yes()
  expect(await answer('rafi', 'items_finish')).not.toHaveProperty('acts')
  expect((await open(move)).doneAt).not.toBe('')
})

test('help with an item begins it, and closes it only once its steps are done', async () => {
  const move = await add('Move the store')
  const step = await add('Pack', { parentId: move })
  const record = { source: 'projects', id: move, title: 'Move the store' }
  // Asked again at each stage, because the offer follows from how the item stands: not begun gives
  // “In progress”, begun with an open step gives no act, and begun with all steps done gives
  // “Done”. An earlier result would still show the earlier stage.
  const help = () => answer('rafi', 'task_help', { record })
  const begun = await help()
  expect(begun).toMatchObject({ acts: [{ title: 'Move OPS-1 to In progress' }] })
  await begun?.yes()
  expect(await help()).not.toHaveProperty('acts')
  await company.as('rafi').rpc('projects.issue.save', { id: step, cat: 'done' })
  expect(await help()).toMatchObject({ acts: [{ title: 'Move OPS-1 to Done' }] })
  // who only asks what it waits for has nothing moved
  const told = await answer('rafi', 'item_help', { record })
  expect(told?.text).toContain('All of its steps are done')
  expect(told).not.toHaveProperty('acts')
})

test('“my next task” is the one that is due first', async () => {
  // The later day is saved first and “Paint” has no day at all. Neither the order of saving nor a
  // missing day may decide, so OPS-2, due on 4 December, is the next one.
  await add('Order lamps', { due: '2026-12-09' })
  await add('Order desks', { due: '2026-12-04' })
  await add('Paint')
  const day = '2026-12-10'
  for (const item of ['my next task', 'amar porer kaj ta', 'আমার পরের কাজ'])
    expect(await answer('rafi', 'item_due', { item, day })).toMatchObject({
      acts: [{ title: expect.stringContaining('OPS-2') }],
    })
})

test('what is due on a day off is to be done on the last working day before it', async () => {
  await add('Order desks', { due: '2026-12-04' })
  await add('Order lamps', { due: '2026-12-09' })
  const asked = async (day: string) =>
    (await answer('rafi', 'my_work', { when: { from: day, to: day, label: 'then' } }))?.text
  expect(await asked('2026-12-02')).not.toContain('Order desks')
  // 4 December is a Friday, a day off for rafi, so what is due then is told on Thursday the 3rd
  // and not yet on the 2nd. The lamps are due on a Wednesday and are not drawn forward.
  expect(await asked('2026-12-03')).toMatch(/Order desks(.|\n)*You don’t work .*4 Dec.*by Thu 3 Dec/)
  expect(await asked('2026-12-03')).not.toContain('Order lamps')
})

test('what is due before the days asked about is told with its day, and never as what can wait', async () => {
  await add('Order desks', { due: '2026-12-03' })
  await add('Order lamps', { due: '2026-12-30' })
  // The lamps are due on the 30th. Seen from the 7th they are the one thing that can wait; on the
  // 30th itself they are due, and nothing can. The desks, due on the 3rd, stand under “Due before
  // that” both times and must not raise that count.
  for (const day of ['2026-12-07', '2026-12-30']) {
    const text = (await answer('rafi', 'my_work', { when: { from: day, to: day, label: 'then' } }))?.text
    expect(text).toMatch(/Due before that:\*\*\n- .*Order desks.*: due .*3 Dec/)
    expect(text?.includes('1 other thing can wait')).toBe(day === '2026-12-07')
  }
})

test('what is late is told of oneself, and of those whom one leads', async () => {
  await add('Order desks', { due: '2026-11-30' })
  await add('Order lamps', { due: '2026-12-03' })
  // Rafi has the item, tanvir leads the team it lies in, and ayesha sees it as well. Lipi is
  // outside the team and gets an answer that doesn't mention it.
  for (const [who, sees] of Object.entries({ rafi: true, tanvir: true, ayesha: true, lipi: false }))
    expect((await answer(who, 'work_behind'))?.text?.includes('Order desks')).toBe(sees)
  // The lamps are due on the 3rd, two days from now, so they are open but not late.
  expect((await answer('rafi', 'work_behind'))?.text).not.toContain('lamps')
  // whoever didn't say "my" hears of all that they see
  await add('Buy lamps', { due: '2026-11-29', assigneeId: company.ids.tanvir })
  expect((await answer('rafi', 'work_behind'))?.text).toMatch(
    /2 work items are late:(.|\n)*Buy lamps.*Tanvir/,
  )
  expect((await answer('rafi', 'work_behind', { whose: 'own' }))?.text).not.toContain('Buy lamps')
  expect((await answer('lipi', 'work_behind', { whose: 'own' }))?.text).toMatch(/^None of yours is late/)
  // Counts what rafi has himself: the desks, which are late, and the lamps. The late item of
  // tanvir that `work_behind` told him of is not among them.
  expect((await answer('rafi', 'my_work'))?.text).toMatch(/2 things.*1 of them is late/)
  const today = { from: '2026-12-01', to: '2026-12-01', label: 'today' }
  expect((await answer('rafi', 'my_work', { when: today }))?.text).not.toContain('lamps')
  expect((await answer('lipi', 'needs_me'))?.text).toContain('Nothing needs you today')
  // A group of one person in the shape that the skills take: `has` tests an id, `people` lists
  // them, and `label` is repeated in the answers as “in Sewing”.
  const among = (id: string) => ({
    group: { has: (one: string) => one === id, people: () => [id], label: 'in Sewing' },
  })
  // "what did my team finish?" asks for more than one's own
  expect((await answer('ayesha', 'work_done', { whose: 'own', ...among(company.ids.rafi) }))?.text).toMatch(
    /^No work item in Sewing was finished/,
  )
  // Both of rafi's items are open and one is past its day. The third, “Buy lamps”, is late too but
  // belongs to tanvir, who isn't in the group, so it must not be counted.
  expect((await answer('ayesha', 'team_load', among(company.ids.rafi)))?.text).toMatch(
    /^Open work in Sewing.*\n- .*Rafi Islam.*: 2 items, 1 late$/,
  )
  expect((await answer('ayesha', 'team_load', among(company.ids.lipi)))?.text).toMatch(
    /^Nobody in Sewing has an open item that you can see/,
  )
  // the work of another team isn't counted for a manager, and what they see of it is told
  await add('Look at the needles', { assigneeId: company.ids.lipi })
  expect((await answer('tanvir', 'team_load', among(company.ids.lipi)))?.text).toMatch(
    /1 open item.*in Sewing|Open work in Sewing.*\n.*Lipi.*1 item/,
  )
})

test('whoever has nothing to do yet hears of their first steps, until they put those away', async () => {
  const young = openStaffedCompany()
  // Looks only at the pages that the answer links to. The fallback turns an answer without links
  // into an empty list, which is what is expected once the first steps have been put away.
  const pages = async () =>
    Object.values((await trySkill(young, 'ayesha', 'needs_me'))?.links ?? {}).map(({ page }) => page)
  expect(await pages()).toContain('people.me')
  await young.as('ayesha').rpc('start.save', { dismissed: true })
  expect(await pages()).toEqual([])
  young.close()
})

test('of the projects in progress, one that is at risk comes first', async () => {
  const { rpc } = company.as('ayesha')
  // The project at risk is saved second. It can therefore come first in the list only by how it
  // stands, and not by the order of saving.
  for (const name of ['Nobody said a word', 'Lease runs out']) {
    const { id } = await rpc('projects.project.save', { name, teamId: ops, status: 'started' })
    if (name === 'Lease runs out') await rpc('projects.update.post', id, 'at_risk', 'No answer yet.')
  }
  expect((await answer('ayesha', 'projects_list'))?.text).toMatch(
    /^2 projects in progress.*, 1 at risk or off track:\n- .*Lease runs out.*\n- .*Nobody said a word/,
  )
  expect((await answer('ayesha', 'projects_list', { about: 'trouble' }))?.text).toMatch(
    /^\S*Lease runs out\S* is at risk or late\. 2 projects/,
  )
  // "which orders are at risk this week?" asks how they stand, and not which end then
  expect((await runVexo(company, 'ayesha', 'which projects are at risk this week?')).reply.text).toMatch(
    /Lease runs out\S* is at risk/,
  )
  // This run puts the projects into the thread. The sentences below speak of “them” or “oigular”
  // without a name, or leave that out altogether, so they can be understood only as going on from
  // here. All of them run in this one thread.
  const { thread } = await runVexo(company, 'ayesha', 'which projects are running')
  for (const text of [
    'which of them will be late?',
    'which of them is at risk of being late',
    'konta late hobe mone hocche',
    'ar kon ta late',
    'are any of them late?',
    'কোনগুলো দেরি হয়ে গেছে',
    'oigular moddhe konta late hobar risk e ache',
    'কোনটা দেরি হবে',
    'এগুলোর মধ্যে কোনটা ঝুঁকিতে আছে',
  ])
    expect((await runVexo(company, 'ayesha', { thread, text })).reply.text, text).toMatch(
      /Lease runs out\S* is at risk/,
    )
})

test('an update is drafted for one’s own project, and tells others only after a yes', async () => {
  const project = { name: 'New store', teamId: ops, leadId: company.ids.rafi, status: 'started' } as const
  const { id } = await company.as('ayesha').rpc('projects.project.save', project)
  // A second project, led by tanvir. When rafi names none, his update has to go to “New store”
  // because he leads it, and not because there is no other.
  await company
    .as('ayesha')
    .rpc('projects.project.save', { ...project, name: 'Website', leadId: company.ids.tanvir })
  await add('Sign the lease', { projectId: id, due: '2026-12-04' })
  const update = await answer('rafi', 'project_update')
  expect(update).toMatchObject({ acts: [{ title: 'Post an update on “New store”', weight: 'access' }] })
  // Reads the first row of the act, which says how the project goes as far as the text tells.
  // These acts are never accepted, so they post nothing.
  const goes = async (text: string) =>
    (await answer('rafi', 'project_update', { text }))?.acts?.[0]?.details[0]?.v
  // “Late” is said of the lease alone and “no risk” of the opening, so the project stays on track.
  // Missing the day itself, as in the next sentence, puts it off track.
  expect(await goes('the lease is two days late, no risk for the opening')).toBe('On track')
  expect(await goes('we will miss the day by a week')).toBe('Off track')
  await update?.yes()
  expect((await answer('tanvir', 'project_standing', { project: 'new store' }))?.text).toContain(
    'OPS-1 Sign the lease',
  )
  expect(await answer('lipi', 'project_update')).not.toHaveProperty('acts')
})

test('what is late is told of one project, of those that somebody leads, and of a team', async () => {
  const lead = { teamId: ops, leadId: company.ids.tanvir, status: 'started' } as const
  const { id } = await company.as('ayesha').rpc('projects.project.save', { ...lead, name: 'New store' })
  await add('Sign the lease', { projectId: id, due: '2026-11-20' })
  await add('Order desks', { due: '2026-11-20' })
  // Finds the keys in the order they are told. Without any, `match` gives null, so `toBeNull`
  // means that there was an answer and no key in it; a missing answer would be undefined and fail.
  const keys = async (who: string, name: string, values: object) =>
    (await answer(who, name, values))?.text?.match(/OPS-\d/g)
  expect(await keys('rafi', 'work_behind', { project: 'new store' })).toEqual(['OPS-1'])
  // Tanvir has no item of his own here. “Own” then takes in the project that he leads, which gives
  // OPS-1, while the desks lie outside it. With a project named as well, “own” means what he has
  // to do there himself, and that is nothing.
  expect(await keys('tanvir', 'work_behind', { whose: 'own' })).toEqual(['OPS-1'])
  expect(await keys('tanvir', 'work_behind', { project: 'new store', whose: 'own' })).toBeNull()
  // The value is a leftover of a sentence and names no project. It has to be ignored, so that the
  // result is the same as for “own” alone.
  expect(await keys('tanvir', 'work_behind', { project: 'the tasks on my', whose: 'own' })).toEqual(['OPS-1'])
  const asked = async (text: string) => (await runVexo(company, 'tanvir', text)).reply.text.match(/OPS-\d/g)
  // what stands behind “my project” is no name of one
  expect(await asked('amar project er kon kaj gulo late')).toEqual(['OPS-1'])
  expect(await asked('amar project er kon kon kaj baki')).toContain('OPS-1')
  const when = { from: '2026-11-16', to: '2026-11-22', label: 'that week' }
  expect(await keys('tanvir', 'work_due', { led: 'my projects', whose: 'own', when })).toEqual(['OPS-1'])
  // Rafi has two open items, but only the lease lies in a project that tanvir leads, so the count
  // is 1.
  expect((await answer('tanvir', 'team_load', { led: 'most in my projects' }))?.text).toMatch(
    /^Open work in \[New store\].*:\n- \[Rafi Islam\].*: 1 item$/,
  )
})

test('what a team finished is that of its people, and nothing of whoever leads it', async () => {
  // Rafi finishes it, and on 1 December, so “this month” takes it in. Tanvir only leads the team:
  // an answer made of his own work would be empty.
  await company.as('rafi').rpc('projects.issue.save', { id: await add('Order lights'), cat: 'done' })
  for (const [who, text] of [
    ['tanvir', 'what did my team finish this month?'],
    ['tanvir', 'amar team ei mashe ki ki sesh korse'],
    ['ayesha', 'what did tanvir’s team finish this month?'],
  ] as const)
    expect((await runVexo(company, who, text)).reply.text, text).toMatch(/1 work item\*\*.*Order lights/s)
})

test('a task of any sort can be handed over', async () => {
  const { rafi } = company.ids
  // Changes rafi's record from inside the company and not through an RPC. This gives him his part
  // in compliance before he is made the owner of a task there.
  company.inside(call => call.records(People).change(rafi, { compliance: ['add'] }))
  const ayesha = company.as('ayesha')
  await ayesha.rpc('legacy:apiKxSetup', { ...firstAnswers('2026-12-01'), type: 'Partnership' })
  const lease = { rid: '', t: 'Renew the lease', due: '2026-12-20', cat: 'Other', owner: rafi, details: '' }
  const { added } = await ayesha.rpc('legacy:apiKxAddTask', lease)
  // The source decides what help looks like. A compliance task of his leads to an act with the RPC
  // of that area, whereas for a document there is only text, which calls it by the title given
  // here.
  const help = (who: string, source: string, id: string) =>
    answer(who, 'task_help', { record: { source, id, title: 'this paper' } })
  expect(await help('rafi', 'compliance', added)).toMatchObject({ acts: [{ fn: 'legacy:apiKxTask' }] })
  expect((await help('ayesha', 'compliance', 'ownerless'))?.text).toContain('Choose who looks after')
  expect((await help('rafi', 'documents', 'some'))?.text).toContain('about this paper')
})

test('what somebody works on is told as far as whoever asks sees it', async () => {
  await add('Order desks', { due: '2026-12-20' })
  await add('Order chairs', { due: '2026-12-03' })
  const who = { id: company.ids.rafi, name: 'Rafi' }
  const keys = async (asking: string, values = {}) =>
    (await answer(asking, 'person_work', { who, ...values }))?.text?.match(/OPS-\d/g)
  const week = { from: '2026-12-01', to: '2026-12-07', label: 'this week' }
  // The chairs were added second but are due on the 3rd, the desks on the 20th, so the earlier day
  // comes first. The week up to the 7th leaves the desks out. Lipi gets an answer without any key,
  // as she sees neither.
  expect(await keys('tanvir')).toEqual(['OPS-2', 'OPS-1'])
  expect(await keys('tanvir', { when: week })).toEqual(['OPS-2'])
  expect(await keys('lipi')).toBeNull()
})

test('what nobody took is told to whoever sees it', async () => {
  await add('Order desks')
  expect((await answer('rafi', 'items_unowned'))?.text).toMatch(/^Every open item that you see/)
  await add('Order chairs', { assigneeId: '' })
  expect((await answer('rafi', 'items_unowned'))?.text).toMatch(
    /^\*\*1 open item\*\* has nobody yet:\n.*chairs/,
  )
  // The chairs have nobody now, but lipi doesn't see them. She gets the same sentence as rafi did
  // before, which holds because it speaks only of what she sees.
  expect((await answer('lipi', 'items_unowned'))?.text).toMatch(/^Every open item that you see/)
})

test('a question in Bangla is none of the items that were offered', async () => {
  await add('Order desks')
  await add('Order chairs')
  const asked = await runVexo(company, 'rafi', 'mark the order task as done')
  expect(asked.reply.ask?.questions[0]?.question).toContain('Which item')
  const { thread } = asked
  // The reply before ended in a question, so the next text could be taken for its answer. This one
  // asks for rafi's own work, and has to be answered with his two items and not held against the
  // titles on offer.
  const { reply } = await runVexo(company, 'rafi', { thread, text: 'এরপর আমার হাতে আর কী কী কাজ আছে' })
  expect(reply.text).toMatch(/^You have 2 things to do/)
})

test('a project begins in a team that is open to whoever asks, and its name may hold “with”', async () => {
  // Calls only the part of the skill that reads a sentence into values, so nothing is run or
  // saved. It gives undefined if no skill has that name.
  const hears = (text: string) =>
    company.inside(call => call.modules.skills.find(({ name }) => name === 'project_add')?.hears?.(text))
  expect(hears('Create a project called Talks with buyers')).toEqual({ name: 'Talks with buyers' })
  expect(hears('Make a project for Eid with Imran as lead')).toEqual({ name: 'Eid', who: 'Imran' })
  // Lead and days are cut from the name and kept as they were said, not as dates: “31 january er
  // moddhe” stays whole. What follows a comma is cut only if it says one of those, so “cutting and
  // sewing” remains part of the name.
  for (const [said, told] of [
    [
      'create project "New canteen", tanvir leads it, from 5 january to 20 february',
      { name: 'New canteen', who: 'tanvir', from: '5 january', until: '20 february' },
    ],
    [
      'make a new project: Solar panels, lead is Mizan, finish by end of march',
      { name: 'Solar panels', who: 'Mizan', until: 'end of march' },
    ],
    [
      'make a project Audit follow up and let Sabina lead it, end of february',
      { name: 'Audit follow up', who: 'Sabina', until: 'end of february' },
    ],
    [
      'project banao: Handbook, shafiq korbe, 31 january er moddhe',
      { name: 'Handbook', who: 'shafiq', until: '31 january er moddhe' },
    ],
    ['create a project Winter line, start 5 jan', { name: 'Winter line', from: '5 jan' }],
    ['create a project Boiler repair, cutting and sewing', { name: 'Boiler repair, cutting and sewing' }],
  ] as const)
    expect(hears(said)).toEqual(told)
  const who = { id: company.ids.tanvir, name: 'Tanvir Ahmed' }
  // No team is given. Rafi is in the one that was set up before, so the project goes there, with
  // its name capitalised and with tanvir as lead, although rafi asks.
  const project = await answer('rafi', 'project_add', { name: 'eid collection', who })
  expect(project?.acts).toMatchObject([{ args: [{ name: 'Eid collection', teamId: ops, leadId: who.id }] }])
  await project?.yes()
})

test('what is left in a project is told with who does it, and a month with what whoever asks may see', async () => {
  const project = { name: 'New store', teamId: ops, leadId: company.ids.rafi, status: 'started' } as const
  const { id } = await company.as('ayesha').rpc('projects.project.save', project)
  await add('Sign the lease', { projectId: id, due: '2026-12-04' })
  await add('Order desks')
  expect((await answer('tanvir', 'project_items', { project: 'new store' }))?.text).toMatch(
    /^\*\*1 open item\*\* in .*New store.*:\n- .*Sign the lease.*: Rafi Islam, /,
  )
  // no project is called so
  expect((await answer('tanvir', 'project_items', { project: 'desks' }))?.text).toMatch(
    /^\*\*1 open item\*\* speaks of that:\n- .*Order desks/,
  )
  const { ayesha } = company.ids
  // Only ayesha is in this second team. An item of it that lies in the same project is one that
  // tanvir may not see.
  const finance = { name: 'Finance', key: 'FIN', extra: [ayesha], leadId: ayesha }
  const teamId = (await company.as('ayesha').rpc('projects.team.save', finance)).id
  // The spread replaces the usual team and assignee, and ayesha saves it, as she is the one in
  // Finance.
  await add('Pay the deposit', { projectId: id, teamId, assigneeId: ayesha }, 'ayesha')
  const inPart = (await answer('tanvir', 'project_items', { project: 'new store' }))?.text
  // Tanvir is told that there are two items and that he sees one, so that the project doesn't look
  // nearer to its end than it is. The title of the other must not appear.
  expect(inPart).toMatch(/^\*\*2 open items\*\* in .*New store.*, of which you can see 1:/)
  expect(inPart).not.toContain('deposit')
  expect((await answer('ayesha', 'company_month'))?.text).toMatch(/^\*\*December 2026\*\* so far:/)
  expect((await answer('rafi', 'company_month'))?.text).toMatch(/^You see no figures/)
})

test('a colleague named between commas does the task, and two who are to be called don’t', async () => {
  // Looks at the first argument of the last act, which is what would be saved. Nothing is
  // accepted, so the titles don't add up between the calls.
  const addedBy = async (title: string) =>
    (await answer('rafi', 'item_add', { title }))?.acts?.at(-1)?.args.at(0)
  const { nila, rafi } = company.ids
  expect(await addedBy('order new scissors, nila')).toMatchObject({
    title: 'order new scissors',
    assigneeId: nila,
  })
  expect(await addedBy('Nila: order new scissors')).toMatchObject({
    title: 'order new scissors',
    assigneeId: nila,
  })
  // Nila stands behind a comma as in the first title, but here after another name: both are to be
  // called, so the title stays whole and the task is rafi's. “Paper” in the next one is nobody's
  // name.
  expect(await addedBy('call tanvir, nila')).toMatchObject({ title: 'call tanvir, nila', assigneeId: rafi })
  expect(await addedBy('buy pens, paper')).toMatchObject({ title: 'buy pens, paper', assigneeId: rafi })
})

test('a name that begins a task may say who does it, and then is no part of it', async () => {
  const title = 'nila send the samples'
  // No comma or colon sets the name apart, so it could be who does it or a part of the task. The
  // skill asks; once `who` is given and is that person, the name is cut from the title.
  await expect(answer('rafi', 'item_add', { title })).rejects.toMatchObject({ slot: 'who' })
  const who = { id: company.ids.nila, name: 'Nila Das' }
  expect((await answer('rafi', 'item_add', { title, who }))?.acts?.at(-1)?.title).toBe(
    'Add “send the samples”',
  )
})

test.each([
  ['tanvir', 'clean the floor for Rafi', undefined, 'clean the floor', 'Rafi Islam'],
  ['tanvir', 'for lipi size set', undefined, 'size set', 'Lipi Akter'],
  ['tanvir', 'buy a cake for Lipi', 'tanvir', 'buy a cake for Lipi', 'Tanvir Ahmed'],
  ['tanvir', 'check the needles for line 3', undefined, 'check the needles for line 3', 'Tanvir Ahmed'],
] as const)('%s adds “%s”: whose it is', async (by, title, picked, item, whose) => {
  // Stays undefined when nobody is picked, so that the skill has to find the person in the title.
  const who = picked && { id: company.ids[picked], name: whose }
  const [added] = (await answer(by, 'item_add', { title, who }))?.acts ?? []
  expect(added?.details.slice(0, 2).map(({ v }) => v)).toEqual([item, whose])
})

// Exactly two people have to be offered, the one named first and then the one who asks; a third
// option would fail, since arrays are matched in length too.
test.each([
  ['buy a cake for Lipi', 'Lipi Akter'],
  ['find a replacement for Rafi', 'Rafi Islam'],
])('whose “%s” is, is asked: %s may only get what comes of it, or isn’t to read it', (title, name) =>
  expect(answer('tanvir', 'item_add', { title })).rejects.toMatchObject({
    slot: 'who',
    question: { options: [{ label: name }, { label: 'Tanvir Ahmed' }] },
  }),
)

test('what names a project better than an item of it changes the project, for whoever runs it', async () => {
  const { id: projectId } = await company
    .as('ayesha')
    .rpc('projects.project.save', { name: 'Open the sixth floor', teamId: ops, leadId: company.ids.tanvir })
  // This title holds “sixth floor” as well, so the project has a rival. Those words alone mean the
  // project, while “cable to the sixth floor” further down means this item.
  const cable = await add('Pull the cable to the sixth floor', { projectId })
  const standing = async () => (await company.as('ayesha').rpc('projects.project', projectId)).status
  const before = await standing()
  const done = await answer('tanvir', 'item_status', { item: 'sixth floor', status: 'waiting' })
  await done?.yes()
  // The project counts as started though no status was given when it was saved. “Waiting”, a word
  // for items, becomes “paused” on a project.
  expect([before, await standing()]).toEqual(['started', 'paused'])
  await (await answer('tanvir', 'item_due', { item: 'the sixth floor project', day: '2027-01-20' }))?.yes()
  expect(await company.as('ayesha').rpc('projects.project', projectId)).toMatchObject({
    target: '2027-01-20',
  })
  await (await answer('tanvir', 'item_due', { item: 'cable to the sixth floor', day: '2027-01-05' }))?.yes()
  expect((await open(cable)).due).toBe('2027-01-05')
  // Rafi has the item but doesn't lead the project. He must not be offered the change, and the
  // item must not be cancelled in its place.
  expect(await answer('rafi', 'item_status', { item: 'sixth floor', status: 'canceled' })).not.toHaveProperty(
    'acts',
  )
})

test.each([
  [
    'start a project: new ironing section, led by Rafi, done by 31 March',
    'New ironing section',
    'Rafi Islam',
    /31 Mar/,
  ],
  [
    'start a new project: Summer order for Nordhem, until 30 April',
    'Summer order for Nordhem',
    'Ayesha Rahman',
    /30 Apr/,
  ],
])('“%s” begins it with its lead and its end', async (text, name, lead, end) => {
  // Ayesha asks in both rows. Where the sentence names no lead, as in the second, she becomes the
  // lead herself; “for Nordhem” stays in the name and isn't read as a person.
  const { events } = await runVexo(company, 'ayesha', text)
  const args = expect.arrayContaining([
    { k: 'Project', v: name },
    { k: 'Led by', v: lead },
    { k: 'To be finished by', v: expect.stringMatching(end) },
  ])
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', args }))
})

test.each([
  ['size set sent to the buyer, close that one and tell tanvir', 'Size set sent to the buyer'],
  ['size set pathaisi, kaj ta close kore tanvir bhai ke janao', 'Size set pathaisi'],
  ['সাইজ সেট পাঠানো শেষ, তানভীর ভাইকে জানান আর কাজটা বন্ধ করে দেন', 'সাইজ সেট পাঠানো শেষ'],
])('“%s” marks the work done, and the order for that isn’t read by anybody', async (text, read) => {
  // The title holds the words in both scripts, so that the sentence in Bangla finds the item just
  // as the others do.
  await add('Send the size set (সাইজ সেট)')
  const { events } = await runVexo(company, 'rafi', text)
  const cards = events.flatMap(event => (event.t === 'confirm' ? [event] : []))
  // One sentence gives two cards, the item first and the message after it. The message keeps the
  // news, while the order to close the item is meant for the skill and has to be left out of what
  // tanvir reads.
  expect(cards.map(({ title }) => title)).toEqual(['Move OPS-1 to Done', 'Write to Tanvir'])
  expect(cards[1]?.args?.find(({ k }) => k === 'Message')?.v).toContain(read)
  expect(cards[1]?.args?.find(({ k }) => k === 'Message')?.v).not.toMatch(/close|বন্ধ/)
})

test.each([
  ['if not, remind rafi', /^A reminder: “OPS-1 Replace the belt”/],
  ['na hole rafi ke bolo aj korte', /^“OPS-1 Replace the belt”: aj korben/],
  ['না হলে রাফিকে মনে করিয়ে দেন', /“OPS-1 Replace the belt”/],
])('after work that isn’t done yet, “%s” goes to him', async (text, read) => {
  await add('Replace the belt')
  // The question comes first because “if not” has no meaning without it. The belt is still open,
  // so the condition holds in the same thread, and the message can name the item though the second
  // sentence doesn't.
  const { thread } = await runVexo(company, 'tanvir', 'is the belt replaced?')
  const { events } = await runVexo(company, 'tanvir', { thread, text })
  const message = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  // The words are turned round for their reader: “aj korte”, what he is to be told, becomes “aj
  // korben”, said to him.
  expect(message.find(({ k }) => k === 'Message')?.v).toMatch(read)
})

test('after work that isn’t done yet, “if so, …” prepares nothing', async () => {
  await add('Replace the belt')
  const { thread } = await runVexo(company, 'tanvir', 'is the belt replaced?')
  const { events } = await runVexo(company, 'tanvir', { thread, text: 'if so, tell rafi to start line 2' })
  expect(events.filter(event => event.t === 'confirm')).toEqual([])
})

test('a milestone is found by its name, and “that” moves it rather than its project', async () => {
  const { rpc } = company.as('ayesha')
  const project = { name: 'Open the sixth floor', teamId: ops, leadId: company.ids.tanvir }
  const { id: projectId } = await rpc('projects.project.save', project)
  await rpc('projects.milestone.save', { projectId, name: 'Lines installed', target: '2026-12-15' })
  // Asks after the milestone by its name. The reply also mentions the project that has it, so
  // “that” in the next run could mean either; it has to mean the milestone, whose 15 December and
  // three days make Fri 18 Dec.
  const { thread, reply } = await runVexo(company, 'tanvir', 'when are the lines installed?')
  expect(reply.text).toMatch(/has this milestone:\n- Lines installed, Tue 15 Dec/)
  const { events } = await runVexo(company, 'tanvir', { thread, text: 'push that by 3 days' })
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual([
    'Make the milestone “Lines installed” due Fri 18 Dec',
  ])
})

test.each(['move my late one to saturday', 'amar late kaj ta shonibar e nao, courier bondho'])(
  '“%s” is about the only one that is late',
  async text => {
    // This item was due yesterday and the other is due in weeks, so “my late one” can mean only
    // OPS-1. Saturday is the next one, 5 December.
    await add('Send the size set', { due: '2026-11-30' })
    await add('Order chairs', { due: '2026-12-20' })
    const { events } = await runVexo(company, 'rafi', text)
    expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual([
      'Make OPS-1 due Sat 5 Dec',
    ])
  },
)

test.each([
  ['put the new store at risk, the landlord is not back yet', 'At risk', 'The landlord is not back yet'],
  ['new store ta off track dekhao, chabi ashe nai', 'Off track', 'Chabi ashe nai'],
])('“%s” is an update on that project', async (text, health, told) => {
  const project = { name: 'New store', teamId: ops, leadId: company.ids.rafi, status: 'started' } as const
  await company.as('ayesha').rpc('projects.project.save', project)
  const { events } = await runVexo(company, 'rafi', text)
  // The two rows have to match exactly. The reason behind the comma becomes the text of the update
  // and starts with a capital, and the words that name the project and its state are left out of
  // it.
  const args = [
    { k: 'How it goes', v: health },
    { k: 'Update', v: told },
  ]
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', args }))
})

test('what a milestone waits for is told by its name, and what is late beside what is due', async () => {
  const { rpc } = company.as('ayesha')
  const project = { name: 'New store', teamId: ops, leadId: company.ids.tanvir, status: 'started' } as const
  const { id: projectId } = await rpc('projects.project.save', project)
  await rpc('projects.milestone.save', { projectId, name: 'Shelves installed', target: '2026-12-15' })
  // The milestone's id is read from the project. The defaults at both levels keep the
  // destructuring from throwing if the list were empty.
  const [{ id: milestoneId = '' } = {}] = (await rpc('projects.project', projectId)).milestones
  await add('Sign the lease', { projectId, milestoneId, due: '2026-11-20' })
  await add('Print the sign', { projectId, due: '2026-12-03' })
  // A reply may tell the same key more than once, so the set keeps one of each, in the order they
  // first appear. A reply without keys gives an empty list.
  const keys = async (text: string) => [
    ...new Set((await runVexo(company, 'tanvir', text)).reply.text.match(/OPS-\d/g)),
  ]
  expect(await keys('what is still open before the shelves are installed?')).toEqual(['OPS-1'])
  expect(await keys('what is left in the milestone shelves installed')).toEqual(['OPS-1'])
  // Two conditions in one question: the lease was due on 20 November and is overdue, and the sign
  // is due on the 3rd, before Friday the 4th. Answering only one half would lose a key.
  expect(await keys('who has something overdue or due by friday')).toEqual(['OPS-1', 'OPS-2'])
})

test.each([
  ['when does cutting begin?', /^Nobody has begun yet, .*\n\[OPS-1 Cut the first jackets\]/],
  ['when did we start on the marker', /^Begun on \*\*Tue 1 Dec\*\*\.\n\[OPS-2 Marker/],
  ['polo project er deadline kobe', /^\[Order for Lindqvist\]/],
  [
    'which milestones did we miss?',
    /^\*\*1 milestone\*\* missed.*:\n- Cutting done \(.*Fri 20 Nov: \*\*missed\*\*$/,
  ],
  ['which of my tasks wait for others', /^None of yours is marked as waiting/],
  ['when do the cartons have to be weighed?', /^(?!.*Lindqvist)/s],
])('“%s” is answered with that alone', async (text, told) => {
  // Each row meets the same data. “Polo” is in the summary only, so that sentence finds the order
  // without its name. For the cartons nothing here fits, and the pattern forbids the order's name
  // anywhere in the reply.
  const { rpc } = company.as('ayesha')
  const order = { name: 'Order for Lindqvist', summary: '900 polos on the ship', target: '2027-02-02' }
  const { id: projectId } = await rpc('projects.project.save', { ...order, teamId: ops, status: 'started' })
  await rpc('projects.milestone.save', { projectId, name: 'Cutting done', target: '2026-11-20' })
  await add('Cut the first jackets', { due: '2026-12-20' })
  // Added after the jackets, so it is OPS-2, and begun on the day the clock stands at. The jackets
  // are left as they are, which is why one row expects “Nobody has begun yet” and another “Begun
  // on Tue 1 Dec”.
  await company.as('rafi').rpc('projects.issue.save', { id: await add('Marker for size S'), cat: 'doing' })
  expect((await runVexo(company, 'rafi', text)).reply.text).toMatch(told)
})
