/*
 * Checks that the assistant finds the piece of work a sentence is about, in English, Bangla or
 * Bangla in Latin letters, and does the right thing with it. One company with a private team, two
 * projects and nine items is set up once and serves every test. Some tests read the reply's text,
 * others the confirm events of the run, and those on follow-ups pass the thread of a first
 * question on to a second.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  const { tanvir, rafi } = company.ids
  // Tanvir leads the team and Rafi is in it, while Lipi is not. As the team is private, she can
  // stand for somebody who may not see its work.
  const { id: teamId } = await rpc('projects.team.save', {
    ...{ name: 'Operations', key: 'OPS', extra: [rafi], leadId: tanvir, access: 'private' },
  })
  for (const name of ['Pass the social audit', 'Open the sixth floor'])
    await rpc('projects.project.save', { name, teamId, status: 'started' })
  // The order matters: items are saved one after another and numbered as they come, so the ID card
  // is OPS-1, the size set OPS-2, the vessel OPS-3 and the polo costing OPS-4. A title put in
  // between would shift the numbers that the tests below expect.
  for (const title of [
    'Check who is missing an ID card',
    'Send the size set by courier',
    'Book space on the vessel',
    'Costing for the spring polo',
    'Report on returned polos',
    'Pull the cable to the sixth floor',
    'Decide on the picnic',
    'Close the books of last month',
    'Try the new folder for hems',
  ])
    await rpc('projects.issue.save', { teamId, title, assigneeId: rafi })
})
afterAll(() => company.close())

const told = async (who: string, text: string) => (await runVexo(company, who, text)).reply.text

test.each([
  ['id card kar kar nai ber korar kaj ta kobe sesh korte hobe', ['Check who is missing an ID card']],
  ['size set ta ki courier e chole geche?', ['Send the size set by courier']],
  ['জাহাজের বুকিং কে দেখছে?', ['Book space on the vessel']],
  ['how far are we with the social audit', ['Pass the social audit']],
  ['whats happening with the sixth floor', ['Open the sixth floor']],
  ['sixth floor er kaj koto dur?', ['Open the sixth floor']],
  ['is the cable to the sixth floor done', ['Pull the cable to the sixth floor']],
  ['ফেরত পোলোর প্রতিবেদনটা কার কাছে?', ['Report on returned polos']],
  ['what did rafi say about the courier thing?', ['Send the size set by courier']],
  ['are the polos done', ['Costing for the spring polo', 'Report on returned polos']],
])('“%s” is told by the work that those words are in', async (text, titles) => {
  const answer = await told('tanvir', text)
  for (const title of titles) expect(answer).toContain(title)
  expect(answer).not.toMatch(/not sure what you mean|into account/)
})

// Lipi asks the very question that finds the size set for Tanvir above. The other sentences share
// a word such as “courier”, “id card” or “books” with a title but mean something else, so no item
// may turn up.
test('nobody hears so of work that they may not see, nor of what only shares a word with it', async () => {
  expect(await told('lipi', 'size set ta ki courier e chole geche?')).not.toContain('Send the size set')
  expect(await told('tanvir', 'how much does the courier cost?')).not.toContain('Send the size set')
  expect(await told('tanvir', 'when is my id card replaced at the bank?')).not.toContain('OPS-')
  expect(await told('tanvir', 'who decides on her?')).not.toContain('OPS-')
  expect(await told('ayesha', 'did rafi close the books of november?')).not.toContain('OPS-')
})

test.each([
  ['mark it done', 'to Done'],
  ['eta done kore dao', 'to Done'],
  ['oita 6 tarikh porjonto pichay dao', 'due'],
])('“%s” right after it is done with that item alone', async (text, does) => {
  // The first question makes OPS-2 the subject of the thread; “it”, “eta” and “oita” in the second
  // can only be understood through that.
  const { thread } = await runVexo(company, 'tanvir', 'size set ta ki courier e chole geche?')
  const { reply } = await runVexo(company, 'tanvir', { thread, text })
  expect(reply.text).toMatch(new RegExp(`OPS-2 .*${does}`))
})

test.each([
  ['rafi ke bolo duita baki', '“OPS-2 Send the size set by courier”: duita baki.'],
  ['tell rafi he can start earlier', '“OPS-2 Send the size set by courier”: you can start earlier.'],
  ['tell rafi the buyer is waiting', '“OPS-2 Send the size set by courier”: the buyer is waiting.'],
  ['tell rafi to call me', 'Call me'],
  // alone, he would wonder what he did well
  ['tell rafi well done', '“OPS-2 Send the size set by courier”: well done.'],
])('after his work, “%s” tells him which of it is meant, unless it is none', async (text, message) => {
  const { thread } = await runVexo(company, 'tanvir', 'OPS-2')
  const { events } = await runVexo(company, 'tanvir', { thread, text })
  // The message is read from the details of the confirm event, before it goes to Rafi. Without
  // such an event the list is empty and the comparison fails on undefined.
  const details = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  expect(details.find(({ k }) => k === 'Message')?.v).toBe(message)
})

test.each([
  ['OPS-3: rafi is away on tuesday, give it to lipi', /Give OPS-3 to Lipi/],
  ["give OPS-3 to lipi, i'm in dhaka that day", /Give OPS-3 to Lipi/],
  ['id card er kaj ta lipi ke dao, rafi busy', /Give OPS-1 to Lipi/],
  ["give rafi's polo costing to lipi", /^Give OPS-4 to Lipi/],
  ['lipi er jonno ekta kaj add koro, machine check', /^Add “machine check”/],
  ['ব্যাংকের লাইনগুলো লিপিকে দাও, রবিবারের মধ্যে', /^Add “sort the bank lines”/],
  ['hand the polo costing over to lipi, the buyer comes here in the morning', /Give OPS-4 to Lipi/],
  ['courier er kaj ta 6 tarikh porjonto pichay dao, gari nosto', /Make OPS-2 due/],
  ['set OPS-3 to waiting, the agent is ill', /Move OPS-3 to Waiting/],
  // “he” begins no title
  ['move the vessel booking to sunday, he cant come on saturday', /^(?!.*OPS-9)Make OPS-3 due/s],
])('“%s” is done, whatever is said beside it', async (text, does) => {
  // The patterns differ in strictness. One with `^` wants the reply to begin so, the others find
  // it anywhere. The one with `(?!.*OPS-9)` and the `s` flag also fails if OPS-9, the folder for
  // “hems”, is named on any later line, which would mean that “he” was taken for the start of a
  // title word.
  expect(await told('tanvir', text)).toMatch(does)
})

// A reason behind a comma, as in “the agent is ill”, may be dropped, but “only until the ship
// leaves” changes what is wanted, so the plain move must not be offered.
test('what narrows a wish is no reason that could be left out', async () => {
  expect(await told('tanvir', 'set OPS-3 to waiting, but only until the ship leaves')).not.toMatch(/^Move/)
})

// The second sentence names no work at all, so the answer has to take it from the thread.
test.each([
  ['how far are we with the social audit', 'what’s left to do', /social audit/],
  ['how far are we with the social audit', 'how many days left', /social audit/],
  ['who has the courier size set?', 'kobe shesh hobe', /OPS-2/],
])('after “%s”, “%s” is asked of that', async (first, text, about) => {
  const { thread } = await runVexo(company, 'tanvir', first)
  expect((await runVexo(company, 'tanvir', { thread, text })).reply.text).toMatch(about)
})

test.each([
  ['booked the vessel', 'Move OPS-3 to Done'],
  ['started on the costing this morning', 'Move OPS-4 to In progress'],
  ["hand the costing to tanvir, I'm on the vessel all week", 'Give OPS-4 to Tanvir'],
  ['write on the vessel booking that the forwarder answers on sunday', 'Comment on OPS-3'],
  // of the project there is more work than the cable to it
  ['who is slowest on the sixth floor', undefined],
])('“%s” is done to the work that is called so, and to no other', async (text, does) => {
  const { events } = await runVexo(company, 'rafi', text)
  const cards = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  // The whole list is compared, so a second card beside the right one fails as well, and a row
  // with undefined wants no card at all.
  expect(cards).toEqual(does ? [expect.stringContaining(does)] : [])
})

test.each(['send flowers to lipi', 'delete the sixth floor project'])(
  '“%s” names none of the work that begins so, or lies there',
  async text => {
    // Both sentences ask for something to be done, and a wrong match would show as a card for an
    // existing item.
    const { events } = await runVexo(company, 'tanvir', text)
    expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual([])
  },
)
