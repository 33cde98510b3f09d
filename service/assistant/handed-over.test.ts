/*
 * Checks how wishes to hand leads or tasks from one colleague to another are understood, in
 * English, Bangla and Bangla in Latin letters. Rafi and Tanvir each start with one lead and one
 * task, so a card shows by its names which way things would go. The first tests look at the cards
 * without confirming them; the later ones confirm, correct and undo, and then look at who owns
 * what. Those have to leave things as they found them, because the company is opened once for the
 * whole run.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  const { rafi, tanvir, lipi } = company.ids
  await rpc('projects.start')
  await rpc('people.access.leads', lipi, 'Caller')
  // `at` is 0 for Rafi and 1 for Tanvir, which gives Lead 0 with phone 01711000000 and Lead 1 with
  // 01711000001.
  for (const [at, owner] of [rafi, tanvir].entries()) {
    await rpc('people.access.leads', owner, 'Caller')
    const lead = { name: `Lead ${at}`, phone: `0171100000${at}`, channel: 'Referral' }
    const added = await rpc('leads.add', lead)
    await rpc('legacy:apiAssign', { [('id' in added && added.id) || '']: owner }, '')
    await rpc('projects.issue.save', { title: `Count the needles of floor ${at}`, assigneeId: owner })
  }
})
afterAll(() => company.close())

/** The cards that come of it, or what is asked back. */
async function cardsFor(text: string, thread?: string) {
  const { events, reply } = await runVexo(company, 'ayesha', { text, ...(thread && { thread }) })
  const cards = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  // With neither a card nor a question this is undefined, which is how a row says that nothing is
  // prepared.
  return cards.length ? cards : reply.ask?.questions.map(({ question }) => question)
}

/**
 * The two directions, named by whose things they are and not by who is mentioned first in the
 * wish.
 */
const [RAFIS, TANVIRS] = ['of Rafi Islam to Tanvir Ahmed', 'of Tanvir Ahmed to Rafi Islam']

test.each([
  ["give all rafi's leads to tanvir", `Give 1 lead ${RAFIS}`],
  ["give all tanvir's leads to rafi", `Give 1 lead ${TANVIRS}`],
  ["give rafi all tanvir's leads", `Give 1 lead ${TANVIRS}`],
  ["hand all of rafi's leads over to tanvir", `Give 1 lead ${RAFIS}`],
  ['give all rafis leads to tanvir', `Give 1 lead ${RAFIS}`],
  ["move rafi's open leads to tanvir", `Give 1 lead ${RAFIS}`],
  ['pass the leads of rafi on to tanvir', `Give 1 lead ${RAFIS}`],
  ['rafi er sob lead tanvir ke dao', `Give 1 lead ${RAFIS}`],
  ['tanvir ke rafi er sob lead dao', `Give 1 lead ${RAFIS}`],
  ['রাফির সব লিড তানভীরকে দাও', `Give 1 lead ${RAFIS}`],
  ["give all rafi's leads", 'Who takes them?'],
  ["give some of rafi's tasks to tanvir", undefined],
  ["give all rafi's tasks to tanvir", `Give 1 item ${RAFIS}`],
  ["give rafi all tanvir's tasks", `Give 1 item ${TANVIRS}`],
  ["move all rafi's tasks to tanvir", `Give 1 item ${RAFIS}`],
  ["give rafi's tasks to tanvir, he's on leave", `Give 1 item ${RAFIS}`],
  ['give a task to rafi, count the pins', 'Add “count the pins”'],
  ['ekta task banao', 'What is to be done?'],
  ['rafi er kaj gulo tanvir ke diye dao', `Give 1 item ${RAFIS}`],
])('“%s” gives whose things they are to whom it says', async (text, card) => {
  // An undefined `card` stays undefined here instead of becoming a list, to match what `cardsFor`
  // gives when nothing comes of the text.
  expect(await cardsFor(text)).toEqual(card && [card])
})

test.each([
  ["give all rafi's tasks to tanvir", 'no lipi', 'Give 1 item of Rafi Islam to Lipi Akter'],
  ["give all rafi's leads to tanvir", 'sorry lipi', 'Give 1 lead of Rafi Islam to Lipi Akter'],
  ["give all rafi's leads to lipi", "no, tanvir's", 'Give 1 lead of Tanvir Ahmed to Lipi Akter'],
])('after “%s”, “%s” changes whom they go to, unless it says whose they are', async (wish, right, card) => {
  // The first card is not confirmed, so the correction meets a hand-over that is still waiting.
  const { thread } = await runVexo(company, 'ayesha', wish)
  expect(await cardsFor(right, thread)).toEqual([card])
})

test('work that was given to the wrong person goes on from there, and back to its owner with one undo', async () => {
  const first = await runVexo(company, 'ayesha', "give all rafi's tasks to tanvir")
  const { thread } = first
  // Says yes to the cards of the run it is given, and then sends the next text in the same
  // conversation. A run's own cards therefore wait until it is passed to the next `say`.
  const say = async (text: string, { events }: Awaited<ReturnType<typeof runVexo>>) => {
    const ids = events.flatMap(event => (event.t === 'confirm' ? event.id : []))
    await runVexo(company, 'ayesha', { thread, confirm: { ids, yes: true } })
    return runVexo(company, 'ayesha', { thread, text })
  }
  const titles = ({ events }: Awaited<ReturnType<typeof runVexo>>) =>
    events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  const other = await say('no lipi', first)
  expect(titles(other)).toEqual(['Give 1 item of Rafi Islam to Lipi Akter instead of Tanvir Ahmed'])
  // The inner call confirms the move to Lipi and asks for the undo; the outer one confirms that
  // undo, and its “thanks” is there to have something to say.
  await say('thanks', await say('undo that', other))
  const theirs = await company.as('ayesha').rpc('projects.issues', { of: company.ids.rafi })
  // One undo has to reach past both moves: the item is with Rafi again, not with Tanvir.
  expect(theirs).toHaveLength(1)
})

test('leads that were handed over go on or back as those alone', async () => {
  const { rpc } = company.as('ayesha')
  const { rafi = '', tanvir = '', lipi = '' } = company.ids
  // Owners are sorted, so that lists can be compared whatever order the leads come in.
  const ownersNow = async () => {
    const boot = await rpc('legacy:apiBoot', { lean: true })
    return 'leads' in boot ? boot.leads.map(({ owner }) => owner).toSorted() : []
  }
  let thread = ''
  const then = async (text: string) => {
    const asked = await runVexo(company, 'ayesha', { text, ...(thread && { thread }) })
    thread = asked.thread
    const ids = asked.events.flatMap(event => (event.t === 'confirm' ? event.id : []))
    if (ids.length) await runVexo(company, 'ayesha', { thread, confirm: { ids, yes: true } })
    return ownersNow()
  }
  const before = await ownersNow()
  const allWith = (owner: string) => before.map(() => owner)
  // Each round ends where it began, so the next can start with Rafi's lead again. Tanvir's own
  // lead must stay put: giving back all that he holds would leave two with Rafi.
  for (const back of ['undo that', 'no, give them back to Rafi', 'ogula ferot dao', 'give them to Rafi']) {
    expect(await then("give all rafi's leads to tanvir")).toEqual(allWith(tanvir))
    expect(await then(back)).toEqual(before)
  }
  await then("give all rafi's leads to tanvir")
  // Just the lead that was handed over goes on to Lipi; the one Tanvir had before remains his.
  expect(await then('no, lipi')).toEqual([tanvir, lipi].toSorted())
  // The undo brings the lead to Rafi, its first owner. Stopping at the step before would show
  // Tanvir twice.
  expect(await then('undo that')).toEqual([tanvir, rafi].toSorted())
  await then("give all rafi's leads to lipi")
  // The lead came from Rafi, so giving it “back” to Tanvir must not move it, and Lipi still has it
  // for the next line.
  expect(await then('give them back to tanvir')).toContain(lipi)
  expect(await then('give them back')).toEqual(before)
})

test('a message “in chat” is one like any other', async () => {
  expect(await cardsFor('remind lipi in chat that her size tickets are due')).toEqual(['Write to Lipi'])
  expect(await cardsFor('lipi ke chat e bolo kal ashte')).toEqual(['Write to Lipi'])
})

test('what is done to one item in one breath stays with it', async () => {
  // Needs Rafi to hold an item, which the undo test above gives back to him.
  const [{ key = '' } = {}] = (await company
    .as('ayesha')
    .rpc('projects.issues', { of: company.ids.rafi })) as { key: string }[]
  expect(await cardsFor(`give ${key} to tanvir and make it due 3 dec`)).toEqual([
    `Give ${key} to Tanvir Ahmed`,
    `Make ${key} due Thu 3 Dec`,
  ])
  // The date means the same day with its year as without it: 3 December 2026 is a Thursday.
  expect(await cardsFor(`set ${key} due date 3 Dec 2026`)).toEqual([`Make ${key} due Thu 3 Dec`])
})
