/*
 * Checks what becomes of a waiting card, or of an undo, when the record behind it was changed by
 * somebody else in the meantime. The tests speak to the assistant through runVexo, read its
 * confirm events as cards, answer them with a yes, and make the rival change directly through rpc.
 * One company, two tasks and one lead are shared, so beforeEach puts their holder, date and state
 * back. Records that a test makes itself are not reset there, which is why some tests delete
 * theirs before they make another of the same title.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { newCourse } from '../../model/training/course'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
let [item, other, lead] = ['', '', '']
/**
 * A function rather than a value, because company is still unset while the module loads and exists
 * once beforeAll has run.
 */
const owner = () => company.as('ayesha').rpc
beforeAll(async () => {
  company = openStaffedCompany()
  const { rafi, tanvir, lipi, nila } = company.ids
  // The lead is passed among these three in the tests, so they get access to leads before it is
  // first assigned.
  for (const seller of [rafi, tanvir, lipi]) await owner()('people.access.leads', seller, 'Caller')
  const team = { name: 'Operations', key: 'OPS', extra: [rafi, tanvir, lipi, nila], leadId: tanvir }
  const { id: teamId } = await owner()('projects.team.save', team)
  // The two calls below are awaited one after the other, so “Order desks” is the first task of the
  // team with the key OPS. The texts in the tests rely on that when they say OPS-1.
  const add = (title: string) => owner()('projects.issue.save', { teamId, title, assigneeId: rafi })
  ;[item, other] = [(await add('Order desks')).id, (await add('Order chairs')).id]
  const noor = { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' }
  const added = await owner()('leads.add', noor)
  // leads.add can also answer without an id. The lead then stays an empty string, and the tests
  // that read it back would fail.
  lead = ('id' in added && added.id) || ''
})
afterAll(() => company.close())
beforeEach(async () => {
  const { rafi } = company.ids
  // Both tasks are reset, not just the first, as “give Rafi's tasks to Tanvir” moves whatever he
  // holds.
  await owner()('projects.issue.bulk', [item, other], { assigneeId: rafi, due: '', cat: 'todo' })
  await owner()('legacy:apiAssign', { [lead]: rafi }, '')
})

/**
 * Returning the event or an empty array drops the other events and narrows the type at once, so id
 * and title can be read without a cast.
 */
const cardsOf = ({ events }: Awaited<ReturnType<typeof runVexo>>) =>
  events.flatMap(event => (event.t === 'confirm' ? event : []))

/** What they say one after the other, each with a yes to all that waits for it. */
async function done(...texts: string[]) {
  let thread: string | undefined
  for (const text of texts) {
    // On the first text thread is undefined, so the spread adds nothing and a new conversation
    // begins. Later texts carry the thread, without which “undo that” would have nothing to refer
    // to.
    const run = await runVexo(company, 'ayesha', { text, ...(thread && { thread }) })
    thread = run.thread
    const ids = cardsOf(run).map(({ id }) => id)
    // Exactly one card per text is required, so a text that only gets a question or an answer
    // fails here and not later in the test.
    expect(ids).toHaveLength(1)
    await runVexo(company, 'ayesha', { thread, confirm: { ids, yes: true } })
  }
  return thread as string
}

/**
 * The task's holder comes first and the lead's owner second. Tests that look at the task alone
 * read index 0.
 */
const whoHas = async () => [
  (await owner()('projects.issue', item)).assigneeId,
  (await owner()('leads.lead.get', lead)).owner,
]
/**
 * Gives both the task and the lead to Lipi past the assistant, as a colleague would do in the app.
 */
const passOn = async () => {
  await owner()('projects.issue.save', { id: item, assigneeId: company.ids.lipi })
  await owner()('legacy:apiAssign', { [lead]: company.ids.lipi }, '')
}

test.each([
  'give OPS-1 to Tanvir',
  "give Rafi's tasks to Tanvir",
  'give the lead Noor Fashion to Tanvir',
  "give all of Rafi's leads to Tanvir",
])('a late yes to “%s” takes nothing from whoever was given it since', async text => {
  const run = await runVexo(company, 'ayesha', { text })
  const ids = cardsOf(run).map(({ id }) => id)
  expect(ids).toHaveLength(1)
  // This falls between the card and its yes, so the card still describes the holder from before.
  await passOn()
  const { events } = await runVexo(company, 'ayesha', { thread: run.thread, confirm: { ids, yes: true } })
  const error = expect.stringContaining('This has changed since you saw it')
  expect(events).toContainEqual({ t: 'confirmed', id: ids[0], ok: false, error })
  // Both entries are Lipi whichever text was said: passOn moved the task and the lead, and the
  // refused yes must have moved neither.
  expect(await whoHas()).toEqual([company.ids.lipi, company.ids.lipi])
})

test('a late yes replaces no meeting that somebody else booked since', async () => {
  const text = 'Book a meeting with the lead Noor Fashion on 10 December at 4 pm'
  const run = await runVexo(company, 'ayesha', { text })
  const ids = cardsOf(run).map(({ id }) => id)
  expect(ids).toHaveLength(1)
  // The other booking is on 9 December at 11 while the card asks for the 10th at 4 pm, so if the
  // late yes had won, demoAt would differ.
  const at = '2026-12-09T11:00:00'
  await owner()('legacy:apiFunnel', lead, 'demo', { at })
  await runVexo(company, 'ayesha', { thread: run.thread, confirm: { ids, yes: true } })
  expect((await owner()('leads.lead.get', lead)).demoAt).toBe(at)
})

test.each(['give OPS-1 to Tanvir', "give Rafi's tasks to Tanvir"])(
  '“%s” is taken back until somebody goes on with it',
  async text => {
    // The first round proves that undo does work while nobody has touched the task. Without it,
    // the missing card further down could just mean that this text can't be undone at all.
    await done(text, 'undo that')
    expect((await whoHas())[0]).toBe(company.ids.rafi)
    const thread = await done(text)
    await passOn()
    const undo = await runVexo(company, 'ayesha', { text: 'undo that', thread })
    expect(cardsOf(undo)).toEqual([])
    expect(undo.reply.text).toContain('moved on since')
  },
)

test.each(['give OPS-1 to Tanvir', "give Rafi's tasks to Tanvir"])(
  '“%s” takes no work back that was finished since',
  async text => {
    const thread = await done(text)
    // The holder stays the same here and just the state changes, which is enough for the undo to
    // be refused.
    await owner()('projects.issue.save', { id: item, cat: 'done' })
    const undo = await runVexo(company, 'ayesha', { text: 'undo that', thread })
    expect(cardsOf(undo)).toEqual([])
    expect(undo.reply.text).toContain('moved on since')
  },
)

test('what was corrected after the yes goes back to how it was before all of it', async () => {
  const { rafi, nila } = company.ids
  const corrected = ['give OPS-1 to Tanvir', 'no, to Lipi', 'no, to Nila']
  // Three texts and three yeses move the task from Rafi to Tanvir, to Lipi and then to Nila.
  await done(...corrected)
  expect((await whoHas())[0]).toBe(nila)
  // This chain starts while Nila has the task: it goes to Tanvir, then Lipi, and a single undo
  // returns it to Nila, who had it before the first text, not to Tanvir, who had it before the
  // last.
  await done(...corrected.slice(0, 2), 'undo that')
  expect((await whoHas())[0]).toBe(nila)
  await owner()('projects.issue.save', { id: item, assigneeId: rafi })
  await done(...corrected, 'undo that')
  expect((await whoHas())[0]).toBe(rafi)

  // The same holds for states: “no, waiting” corrects the first change, and the undo must lead
  // back to the state before both.
  await done('mark OPS-1 as in progress', 'no, waiting', 'undo that')
  expect((await owner()('projects.issue', item)).startedAt).not.toBe('')
  const { teams } = await owner()('projects.boot')
  const { stateId } = await owner()('projects.issue', item)
  expect(teams.flatMap(({ states }) => states).find(({ id }) => id === stateId)?.cat).toBe('todo')
})

test('what was added is taken back only until somebody else goes on with it', async () => {
  const { rpc } = company.as('lipi')
  const find = async () =>
    (await rpc('projects.mywork')).items.find(({ title }) => title === 'paint the gate')?.id as string
  const undone = async (thread: string) => {
    const run = await runVexo(company, 'ayesha', { text: 'undo that', thread })
    expect(cardsOf(run)).toEqual([])
    return run.reply.text
  }
  const add = () => done('Make a task for Lipi to paint the gate')

  const talked = await add()
  const id = await find()
  await rpc('projects.comment', id, 'The paint is here')
  expect(await undone(talked)).toMatch(/moved on since.*with 1 comment/)
  // Removed so that find, which goes by title, meets just the second task in the next part.
  await owner()('projects.issue.delete', id)

  const finished = await add()
  await rpc('projects.issue.save', { id: await find(), cat: 'done' })
  expect(await undone(finished)).toMatch(/moved on since.*is done now/)
})

test('leave that was moved and approved since stays, whoever takes back what they did before', async () => {
  // The yes is returned as a function, so a test can hold a card back and agree to it after other
  // things have happened.
  const say = async (who: string, text: string, thread?: string) => {
    const run = await runVexo(company, who, { text, ...(thread && { thread }) })
    const ids = cardsOf(run).map(({ id }) => id)
    const yes = () => runVexo(company, who, { thread: run.thread, confirm: { ids, yes: true } })
    return { ...run, ids, yes }
  }
  const entered = await say('ayesha', 'Put Rafi on casual leave on 8 December')
  await entered.yes()
  // This card is prepared but gets no yes yet. The next text moves the same leave to 9 December,
  // so the move to the 10th is out of date when its yes comes.
  const late = await say('rafi', 'move my leave from 8 December to 10 December')
  const moved = await say('rafi', 'move my leave from 8 December to 9 December')
  await moved.yes()
  // an older card about the same leave
  expect(JSON.stringify((await late.yes()).events)).toContain('This has changed since you saw it')
  await (await say('tanvir', "approve Rafi's leave")).yes()

  // Both earlier threads are asked to undo. Neither gets a card, and both replies name the state
  // as it is now: 9 December, approved.
  for (const [who, { thread }] of [
    ['ayesha', entered],
    ['rafi', moved],
  ] as const) {
    const { ids, reply } = await say(who, 'undo that', thread)
    expect(ids).toEqual([])
    expect(reply.text).toMatch(/moved on since.*9 Dec.*approved/)
  }
})

test('what would be logged once more just as it was is left as it is', async () => {
  const thread = await done('Log a call with the lead Noor Fashion: no answer')
  // The correction would log the same unanswered call again, so no card comes. “no, busy” changes
  // the result of the call and does get one.
  const again = await runVexo(company, 'ayesha', { thread, text: 'no, at 5' })
  expect(cardsOf(again)).toEqual([])
  expect(again.reply.text).toContain('changes nothing')
  expect(cardsOf(await runVexo(company, 'ayesha', { thread, text: 'no, busy' }))).toHaveLength(1)
})

test('what a search showed by chance isn’t “it”', async () => {
  // These loose words bring up OPS-1 among the results, yet a later “it” must not be taken for it.
  // Searching for OPS-1 by its key does settle what “it” is.
  const { thread, reply } = await runVexo(company, 'ayesha', 'desks gate thing')
  expect(reply.text).toContain('OPS-1')
  expect(cardsOf(await runVexo(company, 'ayesha', { thread, text: 'move it to monday' }))).toEqual([])
  const { thread: looked } = await runVexo(company, 'ayesha', 'search for OPS-1')
  const moved = await runVexo(company, 'ayesha', { thread: looked, text: 'move it to monday' })
  expect(cardsOf(moved)).toHaveLength(1)
})

/**
 * Each key is the text that is said, and its function is what somebody does afterwards with the
 * thing that came of it.
 */
const movedOn = {
  async 'Give Lipi the needle safety course'() {
    const lipi = company.as('lipi')
    const [own] = (await lipi.rpc('training.mine')).assignments
    // 'r' is the id of the reading block that the test below saves with the course, so the two
    // must stay the same.
    await lipi.rpc('training.answer', own?.id ?? '', 'r', { seen: true })
    await lipi.rpc('training.submit', own?.id ?? '')
  },
  async 'Start a project called Line 8'() {
    const { projects } = await owner()('projects.boot')
    const { id = '' } = projects.find(({ name }) => name === 'Line 8') ?? {}
    await owner()('projects.update.post', id, 'on_track', 'The wiring is late')
  },
  async 'Create a job called “Washing helper”'() {
    const [job] = await owner()('hiring.jobs')
    await owner()('hiring.job.save', { id: job?.id ?? '', title: 'Washing helper', location: 'Savar' })
  },
  async 'My new phone number is 01711000003'() {
    await owner()('people.update', company.ids.ayesha, { phone: '01711000004' })
  },
}
test('what was made or changed is taken back only while nobody went on with it', async () => {
  // Gives the phone number a known value that differs from both numbers in movedOn, so changing it
  // and taking it back are real changes.
  await owner()('people.update', company.ids.ayesha, { phone: '01711000002' })
  const blocks = [{ id: 'r', lesson: 'l1', type: 'reading' as const, data: { t: 'Stop the machine.' } }]
  const course = { ...newCourse(), title: 'Needle safety' }
  await owner()('training.course.save', course, blocks, true, false, false)

  for (const [text, goOn] of Object.entries(movedOn)) {
    // Done and undone once without interference, then done again and left standing for goOn to
    // build on.
    await done(text, 'undo that')
    const thread = await done(text)
    await goOn()
    const undo = await runVexo(company, 'ayesha', { text: 'undo that', thread })
    expect(cardsOf(undo), text).toEqual([])
    expect(undo.reply.text, text).toContain('moved on since')
  }
})

test('a task with another day isn’t given a second time once somebody went on with it', async () => {
  const { rpc } = company.as('lipi')
  // Hides the shared item of the module. It also asserts that one task has this title, so calling
  // it after the correction proves that no second one was made.
  const item = async () => {
    const all = (await rpc('projects.mywork')).items.filter(({ title }) => title === 'clean the lamps')
    expect(all).toHaveLength(1)
    return all[0]?.id as string
  }
  const thread = await done('Make a task for Lipi to clean the lamps by Saturday')
  await rpc('projects.comment', await item(), 'Half of them are clean')
  const later = await runVexo(company, 'ayesha', { text: 'make it Monday', thread })
  expect(cardsOf(later)).toMatchObject([{ title: expect.stringMatching(/^Make OPS-\d+ due Mon/) }])
  const confirm = { ids: cardsOf(later).map(({ id }) => id), yes: true }
  await runVexo(company, 'ayesha', { thread, confirm })
  const id = await item()
  // The comment written before the correction is still there, so the date was changed on the same
  // task.
  expect((await rpc('projects.issue', id)).comments).toHaveLength(1)
  await owner()('projects.issue.delete', id)

  const finished = await done('Make a task for Lipi to clean the lamps by Saturday')
  await rpc('projects.issue.save', { id: await item(), cat: 'done' })
  for (const text of ['make it Monday', 'make it urgent', 'no, Tanvir']) {
    const again = await runVexo(company, 'ayesha', { text, thread: finished })
    expect(cardsOf(again), text).toEqual([])
    // The s flag lets the dot cross line breaks, as the two parts of the reply may stand on
    // different lines.
    expect(again.reply.text, text).toMatch(/is done now.*no other one/s)
  }
})
