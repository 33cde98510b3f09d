/*
 * Sends short requests through runVexo and checks how the names in them are understood: a first
 * name alone, a Bangla or Latin spelling, a name put behind the message or sent as a follow-up.
 * Results are read from the confirm cards, the reply text or what answeredBy reports. The company
 * is opened once and shared, with two people added before the first test.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  company.add({ name: 'Mizanur Rahman', role: 'member' })
  company.add({ name: 'Forida Yasmin', role: 'member' })
  const extra = Object.values(company.ids)
  await company.as('ayesha').rpc('projects.team.save', { name: 'Operations', key: 'OPS', extra })
})
afterAll(() => company.close())

/**
 * Keeps the confirm events alone: the empty array drops the others, and the type narrows to one
 * with title and args.
 */
const cardsOf = ({ events }: Awaited<ReturnType<typeof runVexo>>) =>
  events.flatMap(event => (event.t === 'confirm' ? event : []))

test.each([
  ['tell mizan the water filter on the 3rd floor is broken', 'Write to Mizanur'],
  ['let mizan know the lift is stuck', 'Write to Mizanur'],
  ['মিজান ভাইকে বলেন ৩ তলার পানির ফিল্টার নষ্ট', 'Write to Mizanur'],
  ['মিজানকে বলেন ফিল্টার নষ্ট', 'Write to Mizanur'],
  ['tell lipi, mizan and ayesha to come at 3', 'Write to Lipi', 'Write to Mizanur', 'Write to Ayesha'],
  // who isn't found is asked for, and no part of what the others read
  ['tell lipi, mizn and ayesha we meet at 4', 'Write to Lipi', 'Write to Ayesha'],
  // named behind what they read
  ['tell lipi the buyer comes at 10. mizan too', 'Write to Lipi', 'Write to Mizanur'],
  ['lipi ke bolo buyer 10 tay ashbe, mizan keo', 'Write to Lipi', 'Write to Mizanur'],
  // he may come as well, or is to be told: that is asked
  ['tell lipi the buyer comes, mizan too'],
  // the beginning of Forida, and a word of its own
  ['ask for leave on Sunday'],
])('“%s” prepares: %s', async (text, ...titles) => {
  // Number and order of the cards count too, and a row without titles expects that nothing is
  // prepared.
  expect(cardsOf(await runVexo(company, 'rafi', text)).map(({ title }) => title)).toEqual(titles)
})

test.each(['and mizan?', 'ar mizan er?', 'what about mizan'])(
  'after somebody else, “%s” asks the same of Mizanur',
  async text => {
    // The follow-up names a person but no question, so it needs the thread of this one.
    const { thread } = await runVexo(company, 'ayesha', 'is Lipi in today')
    expect((await runVexo(company, 'ayesha', { thread, text })).reply.text).toMatch(/Mizanur Rahman/)
  },
)

test.each([
  'assign it to Lipi instead',
  'give it to Lipi',
  'Lipi instead',
  'let Lipi do it',
  'eta Lipi ke dao',
  'লিপিকে দাও',
])('“%s” puts right who does what waits for a yes', async text => {
  const { thread } = await runVexo(company, 'ayesha', 'add a task for Rafi: count the cartons')
  // A card for Rafi waits in the thread. The correction must bring one card with the same title
  // for Lipi, not a second task beside it.
  const [card, ...others] = cardsOf(await runVexo(company, 'ayesha', { thread, text }))
  expect(others).toEqual([])
  expect(card?.title).toBe('Add “count the cartons”')
  expect(card?.args).toContainEqual({ k: 'For', v: 'Lipi Akter' })
})

test.each(['রাফি আর লিপি আজ কয়টায় ঢুকছে?', 'rafi ar lipi aj koytay dhukse', 'rafi ar lipi kal kokhon geche'])(
  '“%s” is answered for each of them',
  async text => {
    const [one, other, ...more] = answeredBy(company, await runVexo(company, 'ayesha', text))
    expect([other, more]).toEqual([one, []])
    // With no answer at all, one and other would both be undefined and the comparison above would
    // still pass.
    expect(one).toBeDefined()
  },
)

test.each(["what is Rafi's basic and what is his total salary", 'রাফির বেসিক কত আর মোট বেতন কত'])(
  '“%s” asks for nobody else’s pay',
  async text => {
    expect(answeredBy(company, await runVexo(company, 'ayesha', text))).toEqual(['salary_person'])
  },
)
