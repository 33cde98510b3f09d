/*
 * Runs typed requests against one staffed company and checks which cards they bring up. The tests
 * share that company and its three items, and cardsFor boils a run down to the cards and whether a
 * question was asked.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  const { id: teamId } = await rpc('projects.team.save', { name: 'Operations', key: 'OPS' })
  // Saved one after another, so that the keys follow this order: the fans get OPS-1, the samples
  // OPS-3.
  for (const title of ['Clean the fans', 'Confirm the trims with the buyer', 'Photograph the new samples'])
    await rpc('projects.issue.save', { teamId, title })
})
afterAll(() => company.close())

const cardsFor = async (text: string) => {
  const { events } = await runVexo(company, 'ayesha', text)
  return {
    cards: events.flatMap(event => (event.t === 'confirm' ? event : [])),
    isAsked: events.some(({ t }) => t === 'ask'),
  }
}

// “Repair the fans” shares only “the fans” with “Clean the fans”. A card here would delete, close
// or give away the wrong item, so a question has to come instead.
test.each([
  'delete the repair the fans task',
  'delete the task repair the fans',
  'close the repair the fans task',
  'give the repair the fans task to Rafi',
  'repair the fans kaj ta muche dao',
  'ফ্যান মেরামতের কাজটা মুছে দাও',
  'delete the call the buyer task',
  'delete the check the samples task',
])('“%s” changes no other task that shares a word with it', async text =>
  expect(await cardsFor(text)).toEqual({ cards: [], isAsked: true }),
)

// toMatchObject also compares the length of the list, so a second card would fail.
test.each([
  ['delete the fans task', 'OPS-1'],
  ['delete the clean fans task', 'OPS-1'],
  ['ফ্যানের কাজটা মুছে দাও', 'OPS-1'],
  ['delete the photo the samples task', 'OPS-3'],
])('“%s” names it well enough', async (text, key) =>
  expect((await cardsFor(text)).cards).toMatchObject([{ title: `Delete ${key}` }]),
)

// Commas, numbers, a time and names stand in these notes; none of them may cut the comment short.
test.each([
  'the brooms are gone, Rafi has them',
  '40 are missing, the list is with Lipi',
  'done by 4 pm, tell Tanvir if one is missing',
  'ঝাড়ু নেই, রাফির কাছে আছে',
])('all of the comment “%s” is written down', async note => {
  const { cards } = await cardsFor(`comment on OPS-1: ${note}`)
  expect(cards).toMatchObject([{ args: [{ k: 'Item' }, { k: 'Comment', v: note }] }])
})

// The new item shares “sixth floor” with the project, so a search by words alone could land on it.
test('whoever wants a project deleted is offered none of its items', async () => {
  const { rpc } = company.as('ayesha')
  const [team] = (await rpc('projects.boot')).teams
  await rpc('projects.project.save', { name: 'Open the sixth floor', teamId: team?.id ?? '' })
  await rpc('projects.issue.save', { teamId: team?.id ?? '', title: 'Pull the cable to the sixth floor' })
  for (const text of ['delete the sixth floor project', 'sixth floor project ta delete koro']) {
    const { events, reply } = await runVexo(company, 'ayesha', text)
    expect(events.some(({ t }) => t === 'confirm')).toBe(false)
    expect(reply.text).toContain('is a project')
  }
})
