/*
 * Checks that questions about training reach the right skill and get the right answer, in English,
 * Bangla and Bangla in Latin letters. One company is set up for the whole run: rafi and lipi are
 * given a needle course, and lipi passes it. Some tests put the question through the whole
 * assistant with runVexo, others run one skill directly with trySkill. The tests share that
 * company and change it, with more courses, a filed paper and a moved clock, so their order
 * matters.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { EVERYONE_TRACK } from '../../model/journeys/journey'
import { newStep } from '../../model/journeys/new-step'
import { DEFAULT_STAGES } from '../../model/journeys/vocabulary'
import { newCourse } from '../../model/training/course'
import { fileDocument } from '../documents'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../testing'

const BROKEN = 'If your needle breaks, stop the machine. সুচ ভাঙলে মেশিন বন্ধ করুন।'

/**
 * Shared by the tests below and not reset between them, so what one test saves is there for the
 * next.
 */
let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  // A single reading block is enough for a course here: it needs no reviewer, so lipi can pass it
  // within the setup.
  const blocks = [{ id: 'r', lesson: 'l1', type: 'reading' as const, data: { t: BROKEN } }]
  const { course } = await rpc(
    ...([
      'training.course.save',
      { ...newCourse(), title: 'Needle safety', titleBn: 'লাইনে সুচের নিরাপত্তা' },
      blocks,
      true,
      false,
      false,
    ] as const),
  )
  // Both get the same last day, 20 December, which the tests on overdue courses and on moving the
  // day count on.
  await rpc('training.assign', {
    courseId: course.id,
    due: '2026-12-20',
    pids: [company.ids.rafi, company.ids.lipi],
  })
  // Lipi reads the one block and hands the course in, which passes her, while rafi's stays
  // untouched. The “1 of 2” in later tests comes from this.
  const lipi = company.as('lipi')
  const [own] = (await lipi.rpc('training.mine')).assignments
  await lipi.rpc('training.answer', own?.id ?? '', 'r', { seen: true })
  await lipi.rpc('training.submit', own?.id ?? '')
})
afterAll(() => company.close())

// as operators and their line chiefs ask, in English, Bangla and Bangla in Latin letters
test.each([
  ['rafi', 'which courses do i still have to do', 'own_courses'],
  ['rafi', 'when is my training due?', 'own_courses'],
  ['rafi', 'did i pass the needle safety course', 'own_courses'],
  ['rafi', 'আমার কোন কোর্স বাকি আছে?', 'own_courses'],
  ['rafi', 'amar training kobe shesh korte hobe', 'own_courses'],
  ['lipi', 'where is my certificate for the course', 'certificates'],
  ['lipi', 'আমার কোর্সের সার্টিফিকেট দেখাও', 'certificates'],
  ['tanvir', "who hasn't finished needle safety", 'course_progress'],
  ['tanvir', 'who has passed the needle safety course?', 'course_progress'],
  ['tanvir', 'কে কে নিডল সেফটি কোর্স শেষ করেনি', 'course_progress'],
  ['tanvir', 'কে কে ট্রেনিং শেষ করেনি', 'course_progress'],
  ['tanvir', 'কার ট্রেনিং এর মেয়াদ শেষ হয়ে যাচ্ছে', 'course_progress'],
  ['tanvir', 'who has not completed their training yet', 'course_progress'],
  ['tanvir', 'give lipi the needle safety course', 'course_give'],
  ['tanvir', 'রাফিকে নিডল সেফটি কোর্স দাও', 'course_give'],
  ['tanvir', 'is there any training for me to review', 'course_reviews'],
  // a course of theirs holds what nobody else can tell
  ['rafi', 'what do i do if a needle breaks', 'own_courses'],
  ['rafi', 'can i do the needle course on my phone', 'own_courses'],
  ['rafi', 'needle course kobe sesh korte hobe', 'own_courses'],
  ['rafi', 'সুই ভাঙলে কি করতে হয়', 'own_courses'],
  // who is on leave isn't asked, but who has the course
  ['tanvir', 'fire training kobe, ke ke jabe', 'course_progress'],
])('%s: “%s” reaches %s', async (who, asked, skill) => expect(await reached(who, asked)).toEqual([skill]))

/**
 * Tells which skills ran by matching the labels of the steps against the skills' titles, so a
 * title has to be the same in both places. The callers compare the whole list, so a second skill
 * that ran along would fail the test too.
 */
async function reached(who: string, asked: string) {
  const { events } = await runVexo(company, who, asked)
  const titles = events.flatMap(event => (event.t === 'step' ? event.label : []))
  const used = company.inside(call => call.modules.skills.filter(({ title }) => titles.includes(title)))
  return used.map(({ name }) => name)
}

test('those whose time for a course runs out can be written to right away', async () => {
  // The first answer leaves its people in the thread, and “tader” in the next message has to
  // resolve to them. Lipi passed, so one card for Rafi is right and a second would be wrong.
  const { thread } = await runVexo(company, 'tanvir', 'kader training er meyad sesh hoye jacche')
  const text = 'tader ke bolo kalke shesh korte'
  const { events } = await runVexo(company, 'tanvir', { thread, text })
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual(['Write to Rafi'])
})

test('right after a course, departments are compared by who passed it', async () => {
  const { thread } = await runVexo(company, 'ayesha', "who hasn't finished needle safety?")
  // Both wordings follow in the same thread and name no course, so it has to be carried over from
  // the first question. The s flag lets the dots run across lines up to the count that ends the
  // reply.
  for (const text of ['Which department is the worst?', 'কোন বিভাগ সবচেয়ে খারাপ?'])
    expect((await runVexo(company, 'ayesha', { thread, text })).reply.text, text).toMatch(
      /^How many of each department passed \[Needle safety\].*: 1 of 2$/s,
    )
})

test('“who all” in Bangla is no part of the title that follows', async () => {
  // If “কে কে” were taken into the title, no course would match and the sentence with the count
  // wouldn't come.
  const { events } = await runVexo(company, 'ayesha', 'কে কে নিডল কোর্স শেষ করেনি?')
  expect(events).toContainEqual({
    t: 'text',
    d: expect.stringContaining('1 of 2 people whose training you can see passed'),
  })
})

test('giving somebody a course tells them, so it waits where messages do; one’s own doesn’t', async () => {
  // Runs the giving skill without confirming it, so nobody really gets the course and the setup
  // stays as it was.
  const weightFor = async (id: string) => {
    const given = await trySkill(company, 'ayesha', 'course_give', {
      course: 'needle',
      who: { id, name: '' },
    })
    return given?.acts?.map(({ weight }) => weight)
  }
  expect(await weightFor(company.ids.nila)).toEqual(['danger'])
  // Ayesha gives it to herself here, so nobody else has to be told and the act has no weight.
  expect(await weightFor(company.ids.ayesha)).toEqual([undefined])
})

test.each([
  'nila ke needle safety course ta dao, 20 december er moddhe shesh korte hobe',
  'give nila the needle safety course, due 20 december',
  'নিলাকে নিডল সেফটি কোর্সটা দাও, ২০ ডিসেম্বরের মধ্যে',
])('“%s” names the course apart from its day', async text => {
  const { events } = await runVexo(company, 'ayesha', text)
  // toMatchObject also compares the length of a list, so a further line on the card would fail.
  // The value of “Who” is left open, while the title has to come out without the day or the word
  // “course”.
  expect(events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))).toMatchObject([
    { k: 'Course', v: 'Needle safety' },
    { k: 'Who' },
    { k: 'Due', v: '20 Dec' },
  ])
})

test('who has a course gets another day for it, and who passed it gets none', async () => {
  // Without a day the key is left out altogether, since spreading undefined adds nothing.
  const giveTo = (who: 'rafi' | 'lipi', due?: string) =>
    trySkill(company, 'ayesha', 'course_give', {
      course: 'needle',
      who: { id: company.ids[who], name: '' },
      ...(due && { due }),
    })
  // Rafi holds the course until 20 December, so a new day must lead to an act that moves it, not
  // to a second assignment.
  const longer = await giveTo('rafi', '2026-12-30')
  expect(longer?.acts).toMatchObject([
    { fn: 'training.assignment.due', args: [expect.any(String), '2026-12-30'] },
  ])
  // The same request without a day has nothing to change, and for lipi even a new day is turned
  // down because she passed.
  expect((await giveTo('rafi'))?.text).toMatch(/has .* already, due/)
  expect((await giveTo('lipi', '2026-12-30'))?.text).toMatch(/passed .* already/)
})

// The second title is part of the Bangla one given in the setup. The courses are first compared by
// their English title, so this case goes through the search.
test.each(['needle', 'সুচের নিরাপত্তা'])(
  'a manager is told who is through with “%s” and who is not',
  async course => {
    const told = await trySkill(company, 'ayesha', 'course_progress', { course })
    expect(told?.text).toMatch(
      /1 of 2 people whose training you can see passed\.\nStill to finish:\n- Rafi Islam: assigned, due .*\nPassed: Lipi Akter\./,
    )
  },
)

test.each([
  'tell the others to finish it today',
  'baki der bolo ajke sesh korte',
  'বাকিদের বলো আজকে শেষ করতে',
])('“%s” goes to those who are still to finish, and not to who passed', async text => {
  // The question is about those who passed, so “the others” must turn it round: Lipi is the one
  // told of, and Rafi the one to write to.
  const { thread } = await runVexo(company, 'tanvir', 'who has passed the needle safety course?')
  const { events } = await runVexo(company, 'tanvir', { thread, text })
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual(['Write to Rafi'])
})

test.each([
  ['give them till 20 january', /20 Jan/],
  ['extend the deadline to 20 january', /20 Jan/],
  ['ok give rafi until 20 january', /20 Jan/],
  ['oder aro ek soptaho somoy dao', /→/],
])('after who is still to finish a course, “%s” moves when they are to', async (text, day) => {
  const { thread } = await runVexo(company, 'tanvir', 'who hasn’t finished the needle safety course?')
  const { events } = await runVexo(company, 'tanvir', { thread, text })
  // One card is expected, as lipi passed and has no last day left to move.
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(cards.map(({ title }) => title)).toEqual([
    expect.stringMatching(/^Move when Rafi Islam is to finish/),
  ])
  // The first three name a day that must show up on the card. The last asks for a week more
  // without naming a day, so the arrow between the old and the new day is what is looked for.
  expect(JSON.stringify(cards[0]?.args)).toMatch(day)
})

test.each([
  ['and who hasn’t started?', 'remind those'],
  ['ke ke ekhono kore nai', 'tader mone koriye dao'],
  ['কারা করেনি?', 'ওদের মনে করিয়ে দেন'],
])('after who passed, “%s” asks for the others, whom “%s” means', async (asked, text) => {
  // Three turns in one thread: the second switches from who passed to who didn't, and the third
  // must mean the people of the second answer, not of the first.
  const { thread } = await runVexo(company, 'tanvir', 'who passed the needle safety course?')
  await runVexo(company, 'tanvir', { thread, text: asked })
  const { events } = await runVexo(company, 'tanvir', { thread, text })
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual(['Write to Rafi'])
})

test('a course of another name is told as the nearest, never as the one they mean', async () => {
  // No paper is filed yet, so “fire safety” shares just the word “safety” with Needle safety. This
  // has to run before the Fire drill course is given out below, which would match “fire” and make
  // two candidates.
  const told = await trySkill(company, 'ayesha', 'course_progress', { course: 'fire safety' })
  expect(told?.text).toMatch(
    /^I can't find a course called “fire safety”.* The nearest is another one, .*Needle/,
  )
  expect(told?.text).not.toContain('Rafi')
  // From here on a paper from outside training carries the name, so the same question gets an
  // answer from the documents instead of the nearest course.
  company.inside(call =>
    fileDocument(call, {
      ...{ module: 'hub', type: 'certificate', access: 'owners' },
      ...{ personId: company.ids.rafi, title: 'Fire safety training' },
    }),
  )
  const found = await trySkill(company, 'ayesha', 'course_progress', { course: 'fire safety' })
  expect(found?.text).toMatch(
    /^No course is called “fire safety”.*\n- .*Fire safety training.*: Rafi Islam\n/,
  )
  // whoever brought it has it, though they took no course here
  const rafi = { id: company.ids.rafi, name: 'Rafi Islam' }
  const lipi = { id: company.ids.lipi, name: 'Lipi Akter' }
  // These cases cover a filed paper found by its title, a title that nobody has, a course
  // certificate that isn't counted twice, and a question about one person's paper.
  for (const [skill, asked, answer] of [
    ['certificates', { who: rafi, course: 'fire safety' }, /has 1 certificate:\n- .*Fire safety training/],
    ['certificates', { who: rafi, course: 'first aid' }, /^I can't find a certificate called “first aid”/],
    // that of a course is filed as well, and told once
    ['certificates', { who: lipi }, /has 1 certificate:\n- .*Needle safety/],
    ['course_progress', { who: rafi, course: 'fire safety' }, /Fire safety training.*: Rafi Islam$/],
  ] as const)
    expect((await trySkill(company, 'ayesha', skill, asked))?.text).toMatch(answer)
})

test('a certificate that was asked for in a letter is told as long as it waits', async () => {
  // Asks anew at each call, so the answers before and after the request can be compared.
  const own = async () => (await trySkill(company, 'lipi', 'certificates', {}))?.text
  expect(await own()).toMatch(/^You have 1 certificate/)
  await company.as('lipi').rpc('docs.request.ask', 'salary-cert', {}, '')
  expect(await own()).toMatch(/^The salary certificate .* still waits.*\nYou have 1 certificate/)
})

test('whoever asks about one person is asked for the course, not told of everybody', async () => {
  const { rpc } = company.as('ayesha')
  // With one course given out, the skill would take that one without asking. A second is needed
  // before “Which course?” can come up.
  const blocks = [{ id: 'r', lesson: 'l1', type: 'reading' as const, data: { t: BROKEN } }]
  const draft = { ...newCourse(), title: 'Fire drill' }
  const { course } = await rpc('training.course.save', draft, blocks, true, false, false)
  await rpc('training.assign', { courseId: course.id, due: '2026-12-20', pids: [company.ids.lipi] })
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  // Naming a person but no course has to end in a question; the next call adds the title and gets
  // an answer about that person alone.
  await expect(trySkill(company, 'ayesha', 'course_progress', { who })).rejects.toThrow('Which course?')
  const told = await trySkill(company, 'ayesha', 'course_progress', { who, course: 'needle' })
  expect(told?.text).toMatch(/^Rafi Islam has not passed .* yet/)
})

test('courses of somebody’s first weeks are theirs to finish before they are given them', async () => {
  const { rpc } = company.as('ayesha')
  const blocks = [{ id: 'r', lesson: 'l1', type: 'reading' as const, data: { t: BROKEN } }]
  const draft = { ...newCourse(), title: 'How we help people' }
  // The first flag is false here, unlike in the setup, so the course stays unpublished. The next
  // test needs that for nila.
  const { course } = await rpc('training.course.save', draft, blocks, false, false, false)
  const place = { stage: 'day1', track: EVERYONE_TRACK, stages: DEFAULT_STAGES, taken: [] }
  const step = { ...newStep('course', place), t: 'How we help people', course: course.id }
  const { saved } = await rpc('onb.template.save', { name: 'Welcome', data: { tasks: [step], roles: [] } })
  await rpc('onb.start', company.ids.nila, { templateId: saved })
  // Nothing is assigned to nila yet, so the course in her answer can come from the plan of her
  // first weeks alone.
  expect((await company.as('nila').rpc('training.mine')).assignments).toEqual([])
  expect((await trySkill(company, 'nila', 'own_courses'))?.text).toMatch(
    /1 course\*\* still to finish:\n- .*How we help people/,
  )
})

test('what it takes to pass is told of one’s own courses, and who failed to whoever leads them', async () => {
  // The draft in the setup sets no pass mark, so the 80% is a default.
  expect((await trySkill(company, 'rafi', 'course_rules', { course: 'needle' }))?.text).toMatch(
    /^- \*\*Needle safety\*\*: you pass with 80%/,
  )
  // one of their first weeks that isn't published yet
  expect((await trySkill(company, 'nila', 'course_rules'))?.text).toMatch(
    /^That shows in .* once the course begins/,
  )
  const failed = await trySkill(company, 'ayesha', 'course_progress', {
    course: 'needle',
    standing: 'failed',
  })
  expect(failed?.text).toMatch(/^Nobody .* has failed/)
  // Written as a function because it is asked twice, on either side of the last day.
  const overdue = async () =>
    (await trySkill(company, 'ayesha', 'course_progress', { standing: 'overdue' }))?.text
  expect(await overdue()).toMatch(/^Nobody .* is overdue.* The next last day is 20 Dec/)
  // 20 December is over with this, so rafi is late. The clock isn't set back, and the test after
  // this one runs on the later day too.
  company.clock.now = new Date('2026-12-21T06:00:00Z')
  // The number is left open because lipi's Fire drill from an earlier test has the same last day
  // and is late as well.
  expect(await overdue()).toMatch(
    /^\*\*\d overdue\*\*(.|\n)*- Rafi Islam: \[Needle safety\]\([^)]*\), was due 20 Dec/,
  )
})

test('a whole team gets a course at once, but for those who have it', async () => {
  // Stands in for a team that holds everybody in the company, so those who have the course must be
  // sorted out by the skill.
  const group = {
    ...{ has: (id: string) => Object.values(company.ids).includes(id), label: 'in your team' },
    people: () => Object.values(company.ids),
  }
  const given = await trySkill(company, 'ayesha', 'course_give_all', { group, course: 'needle' })
  // The defaults keep a missing act from throwing here; the lookup of “Who” then finds nothing and
  // the first expectation fails.
  const [{ details = [] } = {}] = given?.acts ?? []
  expect(details.find(({ k }) => k === 'Who')?.v).toContain('Tanvir')
  expect(details.find(({ k }) => k === 'Who')?.v).not.toMatch(/Rafi|Lipi/)
})
