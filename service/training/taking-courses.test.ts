/*
 * Plays training courses through from publishing to certificate, by calling the app's rpc methods
 * as different people of one staffed company. Each test gets a company of its own; most go through
 * `given`, which saves a course as the owner, assigns it to Rafi and hands back the assignment id
 * that the later calls need. Rafi then answers and submits, reviewers score, and the assertions
 * read the result from what another call returns to a particular person. Time moves only by
 * `company.pass`, so an effect that needs the clock is asserted after such a call. Refusals are
 * compared by their short code through `outcome`, or by a piece of their message.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { EVERYONE_TRACK } from '../../model/journeys/journey'
import { newStep } from '../../model/journeys/new-step'
import { DEFAULT_STAGES } from '../../model/journeys/vocabulary'
import type { CourseBlock } from '../../model/training/blocks'
import { certificateIdOf, certNumber } from '../../model/training/certificate'
import { type Course, type CourseLesson, newCourse } from '../../model/training/course'
import { companyLogo, saveLogo } from '../letters'
import { eraseAccount, People } from '../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'
import { Certificates } from './certificates/certificate-records'

/**
 * The helpers below close over this variable and `beforeEach` replaces it, so they work only from
 * within a running test, and nothing may be kept from one test to the next.
 */
let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * The right option stands first as stored, and only it carries `ok` and `why`. `data` is spread
 * last, so a test can replace any default, even the whole `options` list; a list given that way
 * loses the texts that `pick` looks for.
 */
const question = (id: string, lesson: string, data: CourseBlock['data'] = {}): CourseBlock => ({
  ...{ id, lesson, type: 'quiz' },
  data: {
    q: id,
    kind: 'single',
    options: [{ t: `${id} right`, ok: true, why: 'Because' }, { t: `${id} wrong` }],
    ...data,
  },
})
const reading = (id: string, lesson: string): CourseBlock => ({
  id,
  lesson,
  type: 'reading',
  data: { t: 'Read this.' },
})
/**
 * Two rubric lines with at most 4 points each: tests that score must name both `Clear` and `Safe`,
 * and the percentage is the average out of 4.
 */
const written = (id: string, lesson: string): CourseBlock => ({
  ...{ id, lesson, type: 'written' },
  data: {
    q: 'How do you keep the needle guard on?',
    rubric: ['Clear', 'Safe'],
    max: 4,
    reviewerNote: 'Never off',
  },
})

/** Published by the owner, and given to Rafi, whom Tanvir leads. */
async function given(course: Partial<Course>) {
  const { rpc } = company.as('ayesha')
  // `blocks` is split off because the save call takes the parts as an argument of their own.
  // `course` is spread last, so what a test passes wins over the defaults, and a test that passes
  // no blocks gets those of `newCourse`, or none.
  const { blocks = [], ...rest } = { ...newCourse(), title: 'Safe sewing', ...course }
  const saved = await rpc('training.course.save', rest, blocks, true, false, false)
  const { assigned } = await rpc('training.assign', {
    courseId: saved.course.id,
    due: '',
    pids: [company.ids.rafi],
  })
  // Stops here if Rafi did not get the course; otherwise a test would go on with an empty id and
  // fail somewhere less telling.
  expect(assigned).toBe(1)
  // Takes the first assignment in his list, so the id is the right one only as long as Rafi holds
  // no other course when this is called.
  const [mine] = (await company.as('rafi').rpc('training.me')).assignments
  return { id: mine?.id ?? '', course: saved.course }
}

/** Picks an answer by its text, wherever it stands for him. */
async function pick(id: string, part: string, text: string) {
  const { rpc } = company.as('rafi')
  // The place is looked up in the course as Rafi is shown it, not in the stored blocks, because
  // the answer is sent as a position and his order may differ. A text that isn't there gives -1,
  // which is sent on as it is.
  const { course } = await rpc('training.course.get', 'x', id)
  const place =
    course.blocks.find(block => block.id === part)?.data.options?.findIndex(({ t }) => t === text) ?? -1
  return rpc('training.answer', id, part, { picks: [place] })
}

test('a course is taken without ever learning what is right, and passed once all of it is there', async () => {
  const begun = question('b', 'l1')
  // A third option of nothing but a space. Further down Rafi is shown two options for this
  // question, so blank ones are left out for the person who answers.
  begun.data.options?.push({ t: ' ' })
  const { id } = await given({ blocks: [reading('r', 'l1'), question('a', 'l1'), begun] })
  const { rpc } = company.as('rafi')
  const { course } = await rpc('training.course.get', 'x', id)
  // Looks for the keys `ok` and `why` and for the explanation itself. The option texts do contain
  // the word "right", so that word can't be the thing to search for.
  expect(JSON.stringify(course)).not.toMatch(/"ok"|Because|"why"/)
  expect(course.blocks.map(({ data }) => data.options?.length)).toEqual([undefined, 2, 2])
  await rpc('training.answer', id, 'r', { seen: true })
  await pick(id, 'a', 'a right')
  // The reading and question a are answered by now, which leaves b as the one part in the message.
  // The refused submit costs nothing: the pass below is counted as attempt 2, after the failed
  // one.
  await expect(rpc('training.submit', id)).rejects.toThrow('1 part still needs an answer')
  await pick(id, 'b', 'b wrong')
  // One of two questions is right, hence 50; the reading is done but adds no points. The failed
  // try keeps the answer to a, so picking b anew is enough for 100.
  expect(await rpc('training.submit', id)).toMatchObject({ assignment: { status: 'Failed', score: 50 } })
  await pick(id, 'b', 'b right')
  const passed = await rpc('training.submit', id)
  expect(passed.assignment).toMatchObject({ status: 'Passed', score: 100, attempts: 2 })
  // The explanation that was kept from him during the course comes with the result once he has
  // passed.
  expect(passed.keys.a?.why).toContain('Because')
  expect(await outcome(rpc('training.answer', id, 'r', { seen: true }))).toBe('closed')
  // The assignment is Rafi's own, so even the owner who gave it gets the same "not found" as a
  // colleague.
  for (const who of ['ayesha', 'lipi'])
    expect(await outcome(company.as(who).rpc('training.submit', id))).toBe('notfound')
})

test('a test opens the next lesson, forgets wrong answers, and ends with the tries', async () => {
  // Question a has no `points` and counts as 1 beside the 9 of b, so b alone gives 9 / 10 = 90,
  // above the pass mark of 80. Only `mustKnow` on a can then fail the test. The reading sits in l2
  // to show that the lesson stays shut.
  const { id } = await given({
    rules: { maxAttempts: 2 },
    lessons: [
      { id: 'l1', t: 'Needles', test: { passMark: 80 } },
      { id: 'l2', t: 'Motors' },
    ],
    blocks: [
      question('a', 'l1', { mustKnow: true, reviewLesson: 'l2' }),
      question('b', 'l1', { points: 9 }),
      reading('r', 'l2'),
    ],
  })
  const { rpc } = company.as('rafi')
  await expect(rpc('training.answer', id, 'r', { seen: true })).rejects.toThrow('isn’t open yet')
  // Question a is left open on purpose: the checkpoint accepts that and counts it as wrong, and as
  // the one missed must-know.
  await pick(id, 'b', 'b right')
  // nine points of ten, but not what everybody must know
  expect(await rpc('training.checkpoint', id, 'l1')).toMatchObject({
    ...{ passed: false, score: 90, wrong: 1, mustKnowMissed: 1, triesLeft: 1, reviewLessons: ['Motors'] },
    progress: { answers: {}, locked: ['l2'] },
  })
  // pressed twice, it costs no second try
  await expect(rpc('training.checkpoint', id, 'l1')).rejects.toThrow('Answer the questions')
  // Only a is answered for the second try. The score of 0 shows that the right answer to b from
  // the first try no longer counts, or it would be 90 again.
  await pick(id, 'a', 'a wrong')
  expect(await rpc('training.checkpoint', id, 'l1')).toMatchObject({ passed: false, score: 0, triesLeft: 0 })
  expect(await outcome(rpc('training.checkpoint', id, 'l1'))).toBe('closed')

  const owner = company.as('ayesha')
  const [course] = (await owner.rpc('training.courses')).courses
  // Coaching is listed per lesson, and its `lessonId` is what the grant below has to name: the
  // extra try belongs to lesson l1 of this assignment, not to the course as a whole.
  const [holder] = await owner.rpc('training.holders', course?.id ?? '')
  expect(holder).toMatchObject({ status: 'Needs coaching', coaching: [{ lessonId: 'l1', t: 'Needles' }] })
  await owner.rpc('training.attempt.grant', id, 'l1', 'Read page 3 again')
  await pick(id, 'a', 'a right')
  // Both questions are picked again, since a try starts without the answers of the one before.
  // With all 10 points and the must-know right, nothing stays locked.
  await pick(id, 'b', 'b right')
  expect(await rpc('training.checkpoint', id, 'l1')).toMatchObject({ passed: true, progress: { locked: [] } })
})

test('written answers wait for as many reviewers as are asked for, and never for oneself', async () => {
  const { id } = await given({
    rules: { reviewers: 'M,O', minReviewers: 2, passAvg: 3 },
    blocks: [written('w', 'l1')],
  })
  const { rpc } = company.as('rafi')
  await rpc('training.answer', id, 'w', { text: 'I check it before each shift.' })
  expect(await rpc('training.submit', id)).toMatchObject({ assignment: { status: 'Pending review' } })
  // Rafi's own queue is empty although his answer is waiting, so he isn't offered his own work to
  // score.
  expect((await rpc('training.queue')).items).toEqual([])
  const said = { well: 'Clear words', change: 'Name the guard' }
  const manager = company.as('tanvir')
  const [item] = (await manager.rpc('training.queue')).items
  expect(item).toMatchObject({ id, kind: 'assignment', name: 'Rafi Islam' })
  // The same waiting item also has to show up in the manager's general list of work, with a title
  // made of the person and the course.
  const { items } = await manager.rpc('projects.mywork')
  expect(items).toMatchObject([{ title: 'Score Rafi Islam: Safe sewing', page: 'training.reviews' }])
  expect((await manager.rpc('training.reviewItem', id, '')).blocks[0]?.data.reviewerNote).toBe('Never off')
  // A score for one rubric line of two is refused as a whole. Nothing of it is kept, as the full
  // score right after is accepted as his first.
  await expect(
    manager.rpc('training.review', id, { ...said, decision: 'score', scores: { Clear: 4 } }),
  ).rejects.toThrow('Score every line')
  await manager.rpc('training.review', id, { ...said, decision: 'score', scores: { Clear: 2, Safe: 3 } })
  // One of the two scores asked for is in. The item leaves the queue of the one who gave it,
  // though the assignment itself still waits for the other.
  expect((await manager.rpc('training.queue')).items).toEqual([])
  // Nila is not among the reviewers of this course, and the answer is "not found" before the
  // missing scores matter.
  expect(
    await outcome(company.as('nila').rpc('training.review', id, { ...said, decision: 'score', scores: {} })),
  ).toBe('notfound')
  await company
    .as('ayesha')
    .rpc('training.review', id, { ...said, decision: 'score', scores: { Clear: 3, Safe: 4 } })
  // (2 + 3 + 3 + 4) / 4 = 3
  const { progress } = await rpc('training.course.get', 'x', id)
  // The average of 3 just reaches `passAvg`, so the limit itself is a pass. The score is that
  // average out of the 4 points possible: 3 / 4 = 75.
  expect(progress?.assignment).toMatchObject({ status: 'Passed', score: 75 })
  expect(progress?.reviews).toHaveLength(2)

  const bells = async () => (await manager.rpc('notify.list')).items.map(({ text }) => text).join()
  expect(await bells()).toContain('Rafi Islam waits for your review')
  // The manager's notification was made before the account was erased, so this shows that the name
  // also disappears from what had already been sent to others.
  company.inside(call => eraseAccount(call, company.ids.rafi))
  expect(await bells()).not.toContain('Rafi Islam')
})

test('a course waits for no second score from somebody who scores no more', async () => {
  const ayesha = company.as('ayesha')
  const { nila, lipi } = company.ids
  // Together with Ayesha this makes three owners, of whom two must score. After hers there are two
  // who could still give the second score, and they are taken away one by one below.
  for (const id of [nila, lipi]) await ayesha.rpc('people.setRole', id, 'owner')
  const { id } = await given({ rules: { reviewers: 'O', minReviewers: 2 }, blocks: [written('w', 'l1')] })
  const { rpc } = company.as('rafi')
  await rpc('training.answer', id, 'w', { text: 'I check it before each shift.' })
  await rpc('training.submit', id)
  const said = { well: 'Clear words', change: 'Name the guard', scores: { Clear: 4, Safe: 4 } }
  await ayesha.rpc('training.review', id, { ...said, decision: 'score' })
  const statusOnceGone = async (who: string) => {
    await ayesha.rpc('people.setRole', who, 'manager')
    // The status is read a minute after the change of role, not straight away, so the test doesn't
    // promise that a waiting course closes in the same moment.
    await company.pass({ minutes: 1 })
    return (await rpc('training.me')).assignments[0]?.status
  }
  // With Lipi gone Nila can still score, so the course goes on waiting. Once Nila is gone too,
  // nobody is left for the second score and Ayesha's alone decides.
  expect(await statusOnceGone(lipi)).toBe('Pending review')
  expect(await statusOnceGone(nila)).toBe('Passed')
})

test('a buddy scores what waits for the buddy, and nobody else does', async () => {
  const farhana = company.as('farhana')
  const { rafi, lipi } = company.ids
  const hello = newStep('task', { stage: 'day1', track: EVERYONE_TRACK, stages: DEFAULT_STAGES, taken: [] })
  const { saved } = await farhana.rpc('onb.template.save', {
    name: 'Welcome',
    data: { tasks: [hello], roles: [] },
  })
  const { plan } = await farhana.rpc('onb.start', rafi, { templateId: saved })
  // The buddy is a field of the onboarding plan, so a template and a started plan have to exist
  // before Lipi can be named.
  await farhana.rpc('onb.plan.update', plan?.id ?? '', { buddy: lipi })
  const { id } = await given({ rules: { reviewers: 'B' }, blocks: [written('w', 'l1')] })
  const { rpc } = company.as('rafi')
  await rpc('training.answer', id, 'w', { text: 'I check it before each shift.' })
  await rpc('training.submit', id)
  // Tanvir leads Rafi and would score him where managers are asked. Here only the buddy is, so his
  // queue stays empty.
  expect((await company.as('tanvir').rpc('training.queue')).items).toEqual([])
  expect((await company.as('lipi').rpc('training.queue')).items).toMatchObject([{ id }])
  const said = { well: 'Clear words', change: 'Name the guard', scores: { Clear: 4, Safe: 4 } }
  await company.as('lipi').rpc('training.review', id, { ...said, decision: 'score' })
  expect((await rpc('training.me')).assignments).toMatchObject([{ status: 'Passed' }])
})

// Each row has a piece of the expected message, the parts of the course and, if needed, settings
// for a second lesson. The blocks are otherwise in order, so that one flaw alone explains the
// refusal: the empty right answer, for instance, stands beside two filled options. A reading of
// only a space counts as no content.
test.each<[string, CourseBlock[], Partial<CourseLesson>?]>([
  ['nothing in this course', []],
  ['nothing in this course', [{ ...reading('r', 'l1'), data: { t: ' ' } }]],
  ['quiz question in “Lesson 1” is empty', [reading('r', 'l1'), question('a', 'l1', { q: '' })]],
  [
    'has an empty right answer',
    [question('a', 'l1', { options: [{ t: '', ok: true }, { t: 'One' }, { t: 'Two' }] })],
  ],
  ['The test “Last” has no questions', [reading('r', 'l2')], { test: { passMark: 80 } }],
  ['has no link', [reading('r', 'l1'), { id: 'v', lesson: 'l1', type: 'youtube', data: { watchPct: 80 } }]],
  ['which nobody scores', [reading('r', 'l1')], { requires: ['l1'] }],
])('what nobody could learn from or finish isn’t published: %s', async (why, blocks, last) => {
  // Lesson l2 exists only for rows with a third entry; an extra empty lesson in the others could
  // change the reason for which they are refused.
  const lessons = [{ id: 'l1', t: 'Lesson 1' }, ...(last ? [{ id: 'l2', t: 'Last', ...last }] : [])]
  await expect(given({ lessons, blocks })).rejects.toThrow(why)
})

test('an evaluation needs no parts: somebody judges it, perhaps at the machine', async () => {
  // The same empty list of parts is refused for the default kind in the first row above, so `kind`
  // alone makes the difference here.
  await expect(given({ kind: 'evaluation', blocks: [] })).resolves.toBeDefined()
})

test('a new version leaves whoever is part-way where they are; a fix reaches them with their answers', async () => {
  const { id, course } = await given({ blocks: [question('a', 'l1'), reading('r', 'l1')] })
  await pick(id, 'a', 'a right')
  const { rpc } = company.as('ayesha')
  const { blocks, ...rest } = course
  const [first] = blocks
  // The question keeps its id while its options change places, so the right one moves from
  // position 0 to 1. `toReversed` makes a new array and leaves the course from `given` as it was.
  const turned = {
    ...first,
    data: { ...first?.data, options: first?.data.options?.toReversed() },
  } as CourseBlock
  await company.pass({ seconds: 1 })
  // The last argument tells a new version (false) from a fix (true). This one also drops the
  // reading, so the number of blocks Rafi sees later tells which version he is on.
  const next = await rpc('training.course.save', rest, [turned], true, false, false)
  // `rest` still describes the course as it was before the save above, so using it a second time
  // is refused. That is why the fix below starts from `next.course`.
  await expect(rpc('training.course.save', rest, [turned], false, false, false)).rejects.toMatchObject({
    code: 'stale',
  })
  const rafi = company.as('rafi')
  expect((await rafi.rpc('training.course.get', 'x', id)).course.blocks).toHaveLength(2)
  const { blocks: again, ...fixed } = next.course
  await rpc('training.course.save', fixed, again, true, false, true)
  await company.pass({ seconds: 1 })
  const { course: seen, progress } = await rafi.rpc('training.course.get', 'x', id)
  // His answer is stored as a position, so it must be moved along when the fix turns the options
  // round. Checking the text at that position proves it; comparing the number alone would not.
  const [place = 0] = progress?.answers.a?.answer.picks ?? []
  expect(seen.blocks).toHaveLength(1)
  expect(seen.blocks[0]?.data.options?.[place]?.t).toBe('a right')
})

test('a fix that comes while a reviewer has the answers is theirs once these come back', async () => {
  const { id, course } = await given({ blocks: [written('w', 'l1')] })
  const rafi = company.as('rafi')
  await rafi.rpc('training.answer', id, 'w', { text: 'I check it before each shift.' })
  await rafi.rpc('training.submit', id)
  const { blocks, ...rest } = course
  const fixed = [{ ...written('w', 'l1'), data: { ...blocks[0]?.data, rubric: ['Brief'] } }]
  // Saved as a fix while the answer lies with the reviewer. The rubric must not change under the
  // person scoring, so `Clear` and `Safe` are still expected next.
  await company.as('ayesha').rpc('training.course.save', rest, fixed, true, false, true)
  await company.pass({ seconds: 1 })
  const rubric = async () =>
    (await company.as('tanvir').rpc('training.reviewItem', id, '')).blocks[0]?.data.rubric
  expect(await rubric()).toEqual(['Clear', 'Safe'])
  const said = { well: 'Clear words', change: 'Name the guard', scores: {} }
  await company.as('tanvir').rpc('training.review', id, { ...said, decision: 'fail', note: 'Name it' })
  // Rafi sends the same answer again without changing it. Handing it back to him was enough for
  // the fix to take hold, and the reviewer now gets the new rubric.
  await rafi.rpc('training.submit', id)
  expect(await rubric()).toEqual(['Brief'])
})

test('whoever hasn’t begun takes the newest version', async () => {
  const { id, course } = await given({ blocks: [reading('r', 'l1')] })
  const { blocks, ...rest } = course
  const { rpc } = company.as('ayesha')
  // This is a new version and not a fix, and it reaches Rafi all the same, because he has answered
  // nothing yet. With one answer given he would stay on the old one, as an earlier test shows.
  await rpc('training.course.save', rest, [...blocks, reading('more', 'l1')], true, false, false)
  await company.pass({ seconds: 1 })
  expect((await company.as('rafi').rpc('training.course.get', 'x', id)).course.blocks).toHaveLength(2)
})

test('a question is asked again where a fix took away the answer that was picked', async () => {
  const { id, course } = await given({ blocks: [question('a', 'l1'), reading('r', 'l1')] })
  await pick(id, 'a', 'a wrong')
  const rafi = company.as('rafi')
  // Read before the fix, to stand for a page left open. Its `draw`, if there is one, goes along
  // with the late answer below, so that the positions can be matched to the options he was really
  // shown.
  const shown = (await rafi.rpc('training.course.get', 'x', id)).course.blocks[0]?.data
  const { blocks, ...rest } = course
  const [right] = blocks[0]?.data.options ?? []
  // The picked option is gone and a new one takes the first place, so position 0 now means
  // something else than before. Accepting it would record a choice he didn't make.
  const options = [{ t: 'a newer' }, ...(right ? [right] : [])]
  const mended = blocks.map(block =>
    block.id === 'a' ? { ...block, data: { ...block.data, options } } : block,
  )
  await company.as('ayesha').rpc('training.course.save', rest, mended, true, false, true)
  await company.pass({ seconds: 1 })
  // on a page that still shows the old answers, the first one was the right one
  await expect(
    rafi.rpc('training.answer', id, 'a', { picks: [0], ...(shown?.draw && { draw: shown.draw }) }),
  ).rejects.toThrow('have changed')
  // His earlier pick of the removed option is dropped as well, so the question counts as
  // unanswered and not as wrong.
  expect((await rafi.rpc('training.course.get', 'x', id)).progress?.answers).toEqual({})
})

test.each([
  ['manager', ['tanvir']],
  ['member', ['ayesha', 'farhana']],
] as const)(
  'once tries are used up, somebody hears who can give another: led by a %s',
  async (role, told) => {
    const { id } = await given({ rules: { maxAttempts: 1 }, blocks: [question('a', 'l1')] })
    // The role is changed directly in the records, after the course was given and before the last
    // try fails. A manager hears it himself; a leader who is only a member can't give another try,
    // so the owner and Farhana hear it instead.
    company.inside(call => call.records(People).change(company.ids.tanvir, { role }))
    await pick(id, 'a', 'a wrong')
    await company.as('rafi').rpc('training.submit', id)
    const hears = async (who: string) =>
      (await company.as(who).rpc('notify.list')).items.some(({ text }) => text.includes('used all tries'))
    const people = ['ayesha', 'farhana', 'tanvir', 'nila']
    const heard = await Promise.all(people.map(hears))
    // The filter keeps the order of `people`, so the names in the rows above must be listed in
    // that order too. Nila is asked as well, to show that the news doesn't go to everybody.
    expect(people.filter((_who, place) => heard[place])).toEqual(told)
  },
)

test('mock calls close a course once enough were passed in a row', async () => {
  const { id } = await given({
    rules: { consecutive: 2 },
    blocks: [{ id: 'm', lesson: 'l1', type: 'mock', data: { q: 'Call', items: ['Greets'] } }],
  })
  const said = { well: 'Friendly', change: 'Slower' }
  const judge = async (decision: 'pass' | 'fail') => {
    await company.as('rafi').rpc('training.answer', id, 'm', { with: 'Lipi', note: '' })
    const { answers } = await company.as('tanvir').rpc('training.reviewItem', id, '')
    // Earlier calls stay in the list with their decisions, so the one to judge is found by its
    // status and not by its place.
    const answerId = answers.find(({ status }) => status === 'Pending review')?.id
    await company
      .as('tanvir')
      .rpc('training.review', id, { ...said, decision, answerId, scores: { Greets: 1 } })
    return (await company.as('rafi').rpc('training.me')).assignments[0]?.status
  }
  // The awaits in the array run from left to right, so the calls are judged one after another. The
  // run of passes goes 1, 0, 1, 2: the fail in between sets it back, and three passes in all would
  // not do without two in a row.
  expect([await judge('pass'), await judge('fail'), await judge('pass'), await judge('pass')]).toEqual([
    ...['In progress', 'In progress', 'In progress', 'Passed'],
  ])
})

test('a call of a course that was taken back is no longer scored, though its page is still open', async () => {
  const { id } = await given({
    blocks: [{ id: 'm', lesson: 'l1', type: 'mock', data: { q: 'Call', items: ['Greets'] } }],
  })
  await company.as('rafi').rpc('training.answer', id, 'm', { with: 'Lipi', note: '' })
  const { rpc } = company.as('tanvir')
  // Fetched before the course is taken back, so the reviewer holds a real answer id. The refusal
  // then comes from the state of the assignment and not from a wrong id.
  const { answers } = await rpc('training.reviewItem', id, '')
  await company.as('ayesha').rpc('training.unassign', id)
  const decision = { well: 'Friendly', change: 'Slower', decision: 'pass', scores: { Greets: 1 } } as const
  expect(await outcome(rpc('training.review', id, { ...decision, answerId: answers[0]?.id }))).toBe('stale')
})

test('a lesson that people passed is passed with all that is in it, also what is added to it later', async () => {
  const { id, course } = await given({
    lessons: [{ id: 'l1', t: 'Guards', lock: 'passed' }],
    // his manager is the only one who can score him
    rules: { minReviewers: 2 },
    blocks: [question('q', 'l1'), written('w', 'l1')],
  })
  const { rpc } = company.as('rafi')
  const manager = company.as('tanvir')
  // There is nothing to judge until Rafi submits the lesson, so opening it for review too early is
  // refused.
  expect(await outcome(manager.rpc('training.reviewItem', id, 'l1'))).toBe('stale')
  await pick(id, 'q', 'q wrong')
  await rpc('training.answer', id, 'w', { text: 'Always.' })
  await rpc('training.lesson.submit', id, 'l1')
  const shown = await manager.rpc('training.reviewItem', id, 'l1')
  // The lesson holds a quiz question too, and the reviewer's view leaves out its right answer and
  // explanation.
  expect(JSON.stringify(shown)).not.toMatch(/Because|"ok"/)
  const said = { well: 'Clear', change: 'More of it', lesson: 'l1' }
  // Two reviewers are asked for, but only one can score him, so this single score has to be enough
  // to pass the lesson.
  await manager.rpc('training.review', id, { ...said, decision: 'score', scores: { Clear: 4, Safe: 4 } })

  const { blocks, ...rest } = course
  const more = [...blocks, written('later', 'l1')]
  await company.as('ayesha').rpc('training.course.save', rest, more, true, false, true)
  await company.pass({ minutes: 1 })
  // Neither the wrong answer to q nor the unanswered part added by the fix stands in the way: the
  // lesson was passed by a person, and that covers whatever is in it.
  expect(await rpc('training.submit', id)).toMatchObject({ assignment: { status: 'Passed' } })
})

test('whoever passes has a certificate in their record, which anybody can check until it is withdrawn', async () => {
  const owner = company.as('ayesha')
  const signer = { name: 'Ayesha Rahman', title: 'Founder', typed: 'Ayesha', without: [] }
  await owner.rpc('cert.settings.save', signer, '', '')
  const { id } = await given({ summary: 'Can change a needle', blocks: [reading('r', 'l1')] })
  // somebody of the same name doesn't change his on paper
  company.inside(call => call.records(People).change(company.ids.lipi, { name: 'Rafi Islam' }))
  const { rpc } = company.as('rafi')
  await rpc('training.answer', id, 'r', { seen: true })
  const { cert } = await rpc('training.submit', id)
  await company.pass({ minutes: 1 })
  const certificate = await rpc('cert.view', cert)
  expect(certificate).toMatchObject({
    name: 'Rafi Islam',
    course: 'Safe sewing',
    statement: 'Can change a needle',
    signer: { typed: 'Ayesha' },
  })
  const { record } = await rpc('documents.open', certificate.document).then(({ mime }) => ({ record: mime }))
  expect(record).toBe('application/pdf')
  // Lipi bears the same name by now, so this also shows that access goes by the person and not by
  // the name on the certificate.
  expect(await outcome(company.as('lipi').rpc('cert.view', cert))).toBe('notfound')

  // a stranger types the number as it is printed, or the older form from the page they are on
  const number = certNumber(cert)
  // A leading space, spaces for the hyphens and small letters: the check has to put all three
  // right before it looks the number up.
  const typed = ` ${number.replace(/-/g, ' ').toLowerCase()}`
  const checked = () => company.with({}).rpc('cert.check', typed)
  expect(await checked()).toMatchObject({ id: cert, name: 'Rafi Islam', revoked: false, pid: '' })
  // The older form lacks the part before the first hyphen. The id of the certificate whose page is
  // open, given as the second argument, makes up for it.
  expect(certificateIdOf(number.replace(/^\w+-/, ''), cert)).toBe(cert)
  expect(await outcome(company.with({}).rpc('cert.check', number.replace(/.$/, '0')))).toBe('notfound')
  // while the company is paused, a certificate doesn't seem forged
  company.become('suspended')
  expect(await outcome(checked())).toBe('paused')
  company.become('closed')
  expect(await outcome(checked())).toBe('notfound')
  company.become('active')
  // Withdrawing doesn't hide the certificate from the public check: it is still found, now with
  // the mark and the reason. A second withdrawal is refused, so the first reason stays.
  await owner.rpc('cert.revoke', cert, true, 'The result was reviewed again')
  expect(await checked()).toMatchObject({ revoked: true, revokeNote: 'The result was reviewed again' })
  expect(await outcome(owner.rpc('cert.revoke', cert, true, 'Once more'))).toBe('stale')
  // whoever signs later signed nothing of this
  await owner.rpc('cert.settings.save', { ...signer, name: 'Farhana Akter' }, '', '')
  expect((await rpc('cert.view', cert)).signer?.name).toBe('Ayesha Rahman')
})

test('a withdrawn certificate is filed only once it stands again, with the logo of its day, and its course can be taken anew', async () => {
  const owner = company.as('ayesha')
  const logo = company.inside(call => {
    saveLogo(call, 'data:image/png;base64,AAAA')
    return companyLogo(call)
  })
  const { id, course } = await given({ blocks: [reading('r', 'l1')] })
  const { rpc } = company.as('rafi')
  await rpc('training.answer', id, 'r', { seen: true })
  const { cert } = await rpc('training.submit', id)
  // Withdrawn before any time has passed, so no document has been filed yet. The minute below
  // would otherwise have filed one, as in the test before.
  await owner.rpc('cert.revoke', cert, true, 'Somebody else sat there')
  company.inside(call => saveLogo(call, 'data:image/png;base64,BBBB'))
  await company.pass({ minutes: 1 })
  // The logo is compared with what `companyLogo` gave before the change, so it must be the one
  // from the day of passing although a new one has been saved since.
  expect(await rpc('cert.view', cert)).toMatchObject({ document: '', logo })

  const again = { courseId: course.id, due: '', pids: [company.ids.rafi] }
  expect(await owner.rpc('training.assign', again)).toMatchObject({ assigned: 1 })
  // The second request finds the new assignment still open and adds none. The first went through
  // only because the certificate for the earlier one was withdrawn.
  expect(await owner.rpc('training.assign', again)).toEqual({ assigned: 0 })
  expect((await rpc('training.mine')).assignments).toMatchObject([{ status: 'Assigned' }])
  await owner.rpc('cert.revoke', cert, false, '')
  await company.pass({ minutes: 1 })
  expect((await rpc('cert.view', cert)).document).not.toBe('')
})

test('nobody lets their own certificate stand again, and what was withdrawn keeps its line', async () => {
  const { course } = await given({ blocks: [reading('r', 'l1')] })
  const owner = company.as('ayesha')
  const { rpc } = company.as('farhana')
  await owner.rpc('training.assign', { courseId: course.id, due: '', pids: [company.ids.farhana] })
  const [own] = (await rpc('training.me')).assignments
  await rpc('training.answer', own?.id ?? '', 'r', { seen: true })
  const { cert } = await rpc('training.submit', own?.id ?? '')
  await owner.rpc('cert.revoke', cert, true, 'Somebody else sat there')
  // Farhana is refused because the certificate is her own; the owner makes the very same call next
  // and succeeds.
  expect(await outcome(rpc('cert.revoke', cert, false, ''))).toBe('forbidden')
  await owner.rpc('cert.revoke', cert, false, '')
  // The last entry is the restoring, so the withdrawal is the one before it. A change is kept as a
  // pair of old and new value, and the reason can thus still be read after `revoked` was cleared.
  const [withdrawn] = company.inside(call => call.records(Certificates).past(cert)).slice(-2)
  expect(withdrawn).toMatchObject({
    by: company.ids.ayesha,
    changes: { revoked: [null, { note: 'Somebody else sat there' }] },
  })
})

test('whoever tries numbers of certificates is stopped, and whoever has one is not', async () => {
  const { id } = await given({ blocks: [reading('r', 'l1')] })
  const { rpc } = company.as('rafi')
  await rpc('training.answer', id, 'r', { seen: true })
  const { cert } = await rpc('training.submit', id)
  // `outcome` gives the result itself when a call succeeds and the code when it fails, which is
  // why both kinds of check below can use it.
  const check = (number: string, ip: string) => outcome(company.with({}, ip).rpc('cert.check', number))
  for (let times = 0; times < 301; times++) await check(cert, '203.0.113.1')
  expect(await check(cert, '203.0.113.1')).toMatchObject({ id: cert })
  // Failed lookups are what counts: after 300 of them the next is told to wait, while 301
  // successful ones did no harm. The two loops use different addresses so that neither adds to the
  // other.
  for (let times = 0; times < 300; times++) await check('1.aaaaaaaa', '203.0.113.2')
  expect(await check('1.aaaaaaaa', '203.0.113.2')).toBe('wait')
})

test('whoever is still joining has their time for a course from the day they are let in', async () => {
  const sadia = company.add({ name: 'Sadia Afrin', role: 'member', status: 'Submitted', signIn: false }).id
  const { course } = await given({ blocks: [reading('r', 'l1')], rules: { dueDays: 3 } })
  const owner = company.as('ayesha')
  await owner.rpc('training.assign', { courseId: course.id, due: '', pids: [sadia] })
  const due = async () =>
    (await owner.rpc('training.holders', course.id)).find(({ name }) => name === 'Sadia Afrin')?.due
  expect(await due()).toBe('')
  // Two days go by before she is let in. If the time ran from the assignment, most of the three
  // days would already be used up.
  await company.pass({ hours: 48 })
  const rev = company.inside(call => call.records(People).need(sadia).rev)
  // The three days are working days counted from the approval: Friday is skipped, then Saturday,
  // Sunday and Monday make three, so it is due on the Monday. The revision is read just before, as
  // the approval must name the current one.
  await owner.rpc('people.approve', sadia, rev)
  // let in on Thursday, and Friday is closed
  expect(await due()).toBe('2026-12-07')
})
