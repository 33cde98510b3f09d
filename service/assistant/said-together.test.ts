/*
 * Checks sentences that hold several requests, or that point back to several things at once. Most
 * tests go through cardsFor, which plays a conversation and returns the cards and questions of its
 * last answer as a list. Comparing that whole list also catches a card or question too many. The
 * leave test counts events itself, because it is about cards that are withdrawn.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  const { id: teamId } = await rpc('projects.team.save', { name: 'Operations', key: 'OPS' })
  for (const title of ['Order lights', 'Paint the stairs'])
    await rpc('projects.issue.save', { teamId, title, assigneeId: company.ids.rafi })
})
afterAll(() => company.close())

/** Says one thing after the other: each card of the last answer with all that tells it apart, and what is asked back. */
async function cardsFor(who: string, ...texts: string[]) {
  let thread: string | undefined
  let told: string[] = []
  for (const text of texts) {
    const run = await runVexo(company, who, { text, ...(thread && { thread }) })
    thread = run.thread
    const asked = run.reply.ask?.questions.map(({ question }) => question) ?? []
    const cards = run.events.flatMap(event =>
      event.t === 'confirm'
        ? [event.title, ...(event.args ?? []).flatMap(({ k, v }) => (TELLS.has(k) ? v : []))].join(' | ')
        : [],
    )
    told = [...cards, ...asked]
  }
  return told
}
/**
 * Other details, such as who a message is for, are dropped, so the expected lists needn't name
 * them.
 */
const TELLS = new Set(['Message', 'Due', 'Repeats'])

// “Tomorrow” is said once but holds for both reminders: without a due day the second card would
// have no bar and fail. “Before that” names no day, so a question comes back and no card.
test.each([
  // nobody sends themselves a list, while somebody else there may be “her”
  ['Tell Lipi the cards are late and send her the list', ['Write to Lipi | The cards are late.']],
  [
    'Tell Rafi the buyer is here and give him the samples',
    ['Write to Rafi | The buyer is here and give him the samples.'],
  ],
  [
    'Remind Rafi tomorrow to call the bank, and Lipi to count the thread',
    [
      expect.stringMatching(/^Add “call the bank” \| /),
      expect.stringMatching(/^Add “count the thread” \| \D/),
    ],
  ],
  [
    'Remind Lipi about the photos every Monday',
    [expect.stringMatching(/^Add “photos” \| Mon .*\| Every week$/)],
  ],
  ['Add a task: train Lipi before that', ['I can’t tell which day that is. By which day?']],
])('“%s”', async (text, cards) => expect(await cardsFor('ayesha', text)).toEqual(cards))

// Rafi has two tasks, so “it” could be either and is asked about, in the word that was typed.
// “Them” is clear and gives a card with both titles, in either order.
test('of several tasks, nobody is told to finish “it”', async () => {
  const tasks = 'which tasks does Rafi have?'
  for (const text of [
    'tell him to finish it today',
    'take bolo ota aj shesh korte',
    'ask him when it will be done',
  ])
    expect(await cardsFor('ayesha', tasks, text), text).toEqual([
      expect.stringMatching(/^What is “(?:it|ota)”\?/),
    ])
  const [both] = await cardsFor('ayesha', tasks, 'tell him to finish them today')
  expect(both).toMatch(/Order lights.*Paint the stairs|Paint the stairs.*Order lights/)
})

// A confirmed event here marks a card that was withdrawn. Tuesday leaves the Sunday card alone,
// hence 0. Sick leave on Sunday replaces the casual leave of that day and leaves Tuesday's card,
// hence 1 and not 2.
test('leave asked for anew takes the place of the card for that day alone', async () => {
  const { thread } = await runVexo(company, 'rafi', 'I need casual leave on Sunday')
  const other = await runVexo(company, 'rafi', { thread, text: 'I need casual leave on Tuesday' })
  const withdrawn = ({ events }: typeof other) => events.filter(event => event.t === 'confirmed').length
  expect(withdrawn(other)).toBe(0)
  expect(withdrawn(await runVexo(company, 'rafi', { thread, text: 'I want sick leave on Sunday' }))).toBe(1)
})
