/*
 * Plays journeys through the service as the people of a small test company would. The usual path
 * is that Farhana saves a journey, Lipi gets a plan from it by being approved or by a direct
 * start, and colleagues then act on its steps over rpc. What they may do and see is checked
 * through their own calls, while `company.inside` reaches into the records for what no screen is
 * needed for. The tests share only the `company` variable and the builders at the top. A journey
 * has to be the default before Lipi is approved, since approval is what picks it up.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { EVERYONE_TRACK, type JourneyStep } from '../../model/journeys/journey'
import type { PlanChange } from '../../model/journeys/methods'
import { newStep } from '../../model/journeys/new-step'
import { DEFAULT_STAGES } from '../../model/journeys/vocabulary'
import { newCourse } from '../../model/training/course'
import { Jobs } from '../hiring'
import { refuse } from '../kernel/refusal'
import { People } from '../people'
import { openStaffedCompany, runVexo } from '../testing'
import { openJob, someApplication } from '../testing-hiring'
import { PlanSteps } from './plans/plans'

type Company = ReturnType<typeof openStaffedCompany>
let company: Company

// Tests move the clock, change roles and make journeys the default, so each one gets a company of
// its own.
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * The key doubles as the title, so `deps` can name other steps by what they are called. `more` is
 * spread last and wins over the defaults, which are already those of the type it asks for.
 */
const step = (key: string, stage: string, more: Partial<JourneyStep> = {}): JourneyStep => ({
  ...newStep(more.type ?? 'task', { stage, track: EVERYONE_TRACK, stages: DEFAULT_STAGES, taken: [] }),
  ...{ key, t: key },
  ...more,
})

/**
 * The order counts: tests take the first four with `slice(0, 4)` and read plan steps by position.
 * The checkpoint waits for the handbook and so starts out locked, and the ride is on the rider
 * track, so it comes only with that role.
 */
const STEPS = [
  step('Read the handbook', 'day1'),
  step('Open their accounts', 'day1', { owner: 'A', review: false }),
  step('Meet your buddy', 'day1', { owner: 'B' }),
  step('Ready for the rest', 'day1', { type: 'gate', owner: 'M', gate: 'W', deps: ['Read the handbook'] }),
  step('Ride a round', 'week1', { track: 'rider', type: 'practice', count: 2, reviewer: 'M' }),
]
/**
 * Lipi's job title, “Delivery rider”, leads to this role through the word in `titles`.
 */
const RIDER = {
  id: 'rider',
  t: 'Rider',
  icon: 'bike',
  family: 'ops',
  functions: [],
  titles: ['rider'],
  mistakes: [],
  from: '',
}

/**
 * Sends no id, so each call makes another journey, and the one made last is the default. Returns
 * the id, which the tests pass on as `templateId`.
 */
async function makeDefault(tasks = STEPS) {
  const farhana = company.as('farhana')
  const { saved } = await farhana.rpc('onb.template.save', {
    name: 'Welcome',
    data: { tasks, roles: [RIDER] },
  })
  await farhana.rpc('onb.template.default', saved)
  return saved
}

/** Lipi sent her details; Farhana lets her in. */
async function approveLipi() {
  // Lipi already works here in the staffed company, so her record is first put back to what it
  // would be before approval. That goes straight into the records.
  const { lipi, tanvir } = company.ids
  company.inside(call =>
    call.records(People).change(lipi, {
      ...{ status: 'Submitted', signIn: false, jobTitle: 'Delivery rider', managerId: tanvir, startDate: '' },
    }),
  )
  // Read only after the change above, so that the approval names the record as it now stands.
  const { rev } = company.inside(call => call.records(People).need(lipi))
  await company.as('farhana').rpc('people.approve', lipi, rev)
  return lipi
}
test('somebody approved on Thursday finds their plan on Saturday, and whoever helps finds their steps', async () => {
  // 3 December 2026 is a Thursday, so the two days that pass below lead to Saturday the 5th.
  company.clock.now = new Date('2026-12-03T10:00:00Z')
  await makeDefault()
  const lipi = await approveLipi()
  await company.pass({ days: 2 })

  const { plan, next } = await company.as('lipi').rpc('training.me')
  expect(plan).toMatchObject({
    role: { t: 'Rider' },
    status: 'Active',
    locked: true,
    manager: 'Tanvir Ahmed',
  })
  // One step out of five is up for Lipi: two belong to colleagues, the checkpoint waits for the
  // handbook, and the ride is in a later stage.
  expect(next.map(({ title }) => title)).toEqual(['Read the handbook'])
  const tasksOf = async (who: string) =>
    (await company.as(who).rpc('projects.mywork')).items.map(({ title }) => title)
  expect(await tasksOf('farhana')).toContain('Open their accounts · Lipi Akter')
  // nobody is the buddy yet, so the manager is asked
  expect(await tasksOf('tanvir')).toContain('Meet your buddy · Lipi Akter')
  const chooseBuddy = (buddy: string) =>
    company.as('tanvir').rpc('onb.plan.update', plan?.id ?? '', { buddy })
  // Had this found nobody, the empty id would take the buddy away instead of being refused, and
  // the expectation below would fail. It can't pass by accident.
  const outsider = company.inside(
    call => call.records(People).first({ email: 'adnan@meghna.test' })?.id ?? '',
  )
  await expect(chooseBuddy(outsider)).rejects.toThrow('no step would reach them')
  await chooseBuddy(company.ids.rafi)
  // The step moves rather than being copied: it leaves the manager's list as soon as a buddy is
  // there to do it.
  expect(await tasksOf('tanvir')).not.toContain('Meet your buddy · Lipi Akter')
  expect(await tasksOf('rafi')).toContain('Meet your buddy · Lipi Akter')
  const canWatch = async (who: string) => (await company.as(who).rpc('notify.prefs.get')).canWatch
  // Being asked for a step is not enough to watch joiners: Tanvir may as the manager, Rafi as a
  // mere buddy may not.
  expect([await canWatch('tanvir'), await canWatch('rafi')]).toEqual([true, false])
  // The four steps for everybody and the one from the rider track make five.
  expect((await company.as('farhana').rpc('onb.board')).plans).toMatchObject([
    { pid: lipi, total: 5, done: 0 },
  ])
})

test('whoever helps many joiners finds what has a day before what has none', async () => {
  await makeDefault()
  await approveLipi()
  // The dated step is added last, behind 201 copies without a day. A list that was cut to a limit
  // before being sorted by day could lose it.
  company.inside(call => {
    const steps = call.records(PlanSteps)
    // The id is taken out so that every copy gets its own. `refuse` ends the test here if Tanvir
    // was given no step to copy.
    const { id: _id, ...one } = steps.first({ doer: company.ids.tanvir }) ?? refuse('Tanvir has no step')
    for (let place = 0; place < 201; place++) steps.add({ ...one, due: '' })
    steps.add({ ...one, due: '2026-12-30' })
  })
  const { items } = await company.as('tanvir').rpc('projects.mywork')
  expect(items.map(({ due }) => due)).toContain('2026-12-30')
})

test('the rest of the app opens with its checkpoint, in the service as well, and never closes again', async () => {
  await makeDefault()
  await approveLipi()
  const lipi = company.as('lipi')
  const others = () => lipi.rpc('projects.home')
  // The refusal names the checkpoint, so the joiner learns what to finish. The directory on the
  // next line stays open all the while.
  await expect(others()).rejects.toMatchObject({ message: expect.stringContaining('“Ready for the rest”') })
  await expect(lipi.rpc('people.dir')).resolves.toBeTruthy()

  const [read] = (await lipi.rpc('training.me')).next
  await lipi.rpc('onb.task.done', read?.id ?? '', { note: 'Read it all', with: '', outcome: '' })
  const tanvir = company.as('tanvir')
  // Looks the step up in Tanvir's queue on each call, because what waits there changes between
  // answers. A title that isn't in the queue sends an empty id, so a successful answer also shows
  // that the step was there.
  const answer = async (title: string, ...said: ['approve' | 'send back', string]) => {
    const { items } = await tanvir.rpc('training.queue')
    await tanvir.rpc('onb.task.review', items.find(item => item.title === title)?.id ?? '', ...said)
  }
  await expect(answer('Read the handbook', 'send back', '')).rejects.toThrow('Say what to fix.')
  // a screen that was left open approves nothing that it doesn't show
  const [old] = (await tanvir.rpc('training.queue')).items
  // `old` was read before this answer and keeps the `since` of the first hand-in, just as a screen
  // left open would.
  await answer('Read the handbook', 'send back', 'Also the last chapter')
  // Gives the second hand-in a later time than the first. The two are told apart by `since`, so
  // without this minute the old screen might still match.
  await company.pass({ minutes: 1 })
  await lipi.rpc('onb.task.done', read?.id ?? '', { note: 'That as well', with: '', outcome: '' })
  await expect(tanvir.rpc('onb.task.review', old?.id ?? '', 'approve', '', old?.since)).rejects.toThrow(
    'newer',
  )
  await answer('Read the handbook', 'approve', '')
  // a checkpoint that was sent back waits with whoever signs it, or nobody could bring it back
  await answer('Ready for the rest', 'send back', 'Ask Rafi about the keys')
  // The handbook is approved by now, yet the app stays closed until the checkpoint itself is
  // signed. The next answer finds it in Tanvir's queue again.
  await expect(others()).rejects.toThrow()
  await answer('Ready for the rest', 'approve', '')
  await expect(others()).resolves.toBeTruthy()
  expect((await lipi.rpc('boot')).training?.onboarding).toBeUndefined()
})

test('what another role opened stays open, also for whoever has that role for a day', async () => {
  await makeDefault()
  const id = await approveLipi()
  const owner = company.as('ayesha')
  // The order matters: “member” comes second, so the app has to stay open after the manager role
  // is gone again. The checkpoint is never signed in this test.
  for (const role of ['manager', 'member'] as const) {
    await owner.rpc('people.setRole', id, role)
    await expect(company.as('lipi').rpc('projects.home')).resolves.toBeTruthy()
  }
})

test('only whoever answers for a joiner now starts their plan and hears how they get on', async () => {
  const templateId = await makeDefault()
  const lipi = await approveLipi()
  const { tanvir, nila, ayesha } = company.ids
  const farhana = company.as('farhana')
  const { plan } = await farhana.rpc('onb.plan', lipi)
  const id = plan?.id ?? ''
  await farhana.rpc('onb.plan.update', id, { buddy: nila })
  // All three ask to hear about Lipi while they still may. What counts later is who they are to
  // her when a step is finished, not that they once asked.
  for (const who of ['tanvir', 'nila', 'farhana']) await company.as(who).rpc('notify.watch', lipi, true)
  // From here on Ayesha is the manager, and Tanvir's watch should bring him nothing more.
  await farhana.rpc('people.update', lipi, { reportsTo: ayesha })
  const heard = async (who: string) =>
    (await company.as(who).rpc('notify.list')).items.filter(({ text }) => text.includes('finished')).length
  // Two steps are finished, with the buddy taken away in between. Nila is there for the first
  // only, and Farhana finishes that one herself.
  await farhana.rpc('onb.task.done', plan?.tasks[1]?.id ?? '', { note: '', with: '', outcome: '' })
  await farhana.rpc('onb.plan.update', id, { buddy: '' })
  await company.as('ayesha').rpc('onb.task.done', plan?.tasks[2]?.id ?? '', {
    ...{ note: '', with: '', outcome: '' },
  })
  // So Farhana has heard of the second step, Nila of the first and Tanvir of neither.
  expect([await heard('farhana'), await heard('nila'), await heard('tanvir')]).toEqual([1, 1, 0])

  // Nila is the buddy again when the plan ends, which makes her the buddy of a plan that is over.
  // That doesn't let her start the next one.
  await farhana.rpc('onb.plan.update', id, { buddy: nila })
  await farhana.rpc('onb.plan.end', id, 'On the wrong journey')
  const start = (who: string, whom: string) => company.as(who).rpc('onb.start', whom, { templateId })
  // the buddy of then still reads what was done, and no more
  await expect(start('nila', lipi)).rejects.toMatchObject({ code: 'forbidden' })
  // Tanvir manages others but can't start a plan for himself.
  await expect(start('tanvir', tanvir)).rejects.toMatchObject({ code: 'forbidden' })
  await expect(start('ayesha', lipi)).resolves.toMatchObject({ plan: { status: 'Active' } })
})

// The same steps sit in two journeys, and Lipi is moved from one to the other and back. Done steps
// come along, while skipped ones, half-finished ones and those opened again do not. After an
// earlier stay nothing comes along.
test('what was done on the wrong journey counts on the right one, but not once they left and came back', async () => {
  // one was copied from another, which is no reason to take it for done with that
  const first = { owner: 'A', review: false, from: 'fire-drill' } as const
  // “Fire drill” and “Forklift” share the same `from`, and only the first gets done. Were steps
  // matched by `from`, “Forklift” would wrongly count as done too.
  const both = [...STEPS.slice(0, 4), step('Fire drill', 'day1', first), step('Forklift', 'day1', first)]
  const wrong = await makeDefault([...both, step('Ride a round', 'day1', { type: 'practice', count: 2 })])
  const farhana = company.as('farhana')
  const { saved: right } = await farhana.rpc('onb.template.save', {
    name: 'Riders',
    data: { tasks: [...both, step('Wash the bike', 'day1')], roles: [RIDER] },
  })
  const lipi = await approveLipi()
  const planOf = async () => (await farhana.rpc('onb.plan', lipi)).plan
  // Statuses come in the order of the journey, so the lists below can be read against `both` plus
  // its one extra step.
  const statuses = async () => (await planOf())?.tasks.map(({ status }) => status)
  const stepOf = async (title: string) => (await planOf())?.tasks.find(task => task.title === title)?.id ?? ''
  const done = { note: 'Seen', with: '', outcome: '' }
  for (const title of ['Open their accounts', 'Fire drill'])
    await farhana.rpc('onb.task.done', await stepOf(title), done)
  const change = { skip: await stepOf('Ready for the rest'), reason: 'Worked here before' }
  await farhana.rpc('onb.plan.update', (await planOf())?.id ?? '', change)
  // One round of the two that the step asks for, so it is begun but not finished.
  await company.as('lipi').rpc('onb.task.done', await stepOf('Ride a round'), done)

  const restart = async (templateId: string) => {
    // The plan id is asked for each time, since every restart leaves Lipi with another plan.
    await farhana.rpc('onb.plan.end', (await planOf())?.id ?? '', 'On the wrong journey')
    await farhana.rpc('onb.start', lipi, { templateId })
  }
  await restart(right)
  // what was skipped was judged for the other journey
  const kept = ['To do', 'Done', 'To do', 'Locked', 'Done', 'To do']
  expect(await statuses()).toEqual([...kept, 'To do'])
  const reopen = { reopen: await stepOf('Fire drill'), reason: 'They were away' }
  await farhana.rpc('onb.plan.update', (await planOf())?.id ?? '', reopen)
  await restart(wrong)
  // Place 4 is the fire drill, opened again in the plan between, and that later word counts over
  // the first plan's “Done”. The ride at the end starts anew, with its single round.
  expect(await statuses()).toEqual(kept.with(4, 'To do').concat('To do'))

  await farhana.rpc('onb.plan.end', (await planOf())?.id ?? '', 'They left')
  // Puts what was done so far into a stay that has ended, so the plan started afterwards belongs
  // to a new one.
  company.inside(call =>
    call.records(People).change(lipi, { formerStays: [{ from: '2026-01-01', to: '2026-12-01' }] }),
  )
  await company.pass({ days: 30 })
  await farhana.rpc('onb.start', lipi, { templateId: wrong })
  // Even the accounts, which came along twice before, are to do again.
  expect(await statuses()).toEqual(['To do', 'To do', 'To do', 'Locked', 'To do', 'To do', 'To do'])
})

test('nobody reviews their own steps, and colleagues see nothing of a plan', async () => {
  await makeDefault([step('Read the handbook', 'day1', { reviewer: 'A' })])
  const lipi = await approveLipi()
  const [read] = (await company.as('lipi').rpc('training.me')).next
  const id = read?.id ?? ''
  const done = { note: '', with: '', outcome: '' }
  // The answer is “notfound”, not “forbidden”, so a colleague doesn't even learn that there is
  // such a step or plan.
  await expect(company.as('rafi').rpc('onb.task.done', id, done)).rejects.toMatchObject({ code: 'notfound' })
  await expect(company.as('rafi').rpc('onb.plan', lipi)).rejects.toMatchObject({ code: 'notfound' })
  await company.as('lipi').rpc('onb.task.done', id, done)
  // nor once they are one of those who do
  for (const role of ['member', 'admin'] as const) {
    // As an admin Lipi could review such steps for others, but her own stays closed to her in both
    // roles.
    await company.as('ayesha').rpc('people.setRole', lipi, role)
    await expect(company.as('lipi').rpc('onb.task.review', id, 'approve', '')).rejects.toMatchObject({
      code: 'forbidden',
    })
  }
})

test('whoever answers for a joiner skips their steps, and only a People admin a checkpoint', async () => {
  await makeDefault()
  const lipi = await approveLipi()
  const { plan } = await company.as('tanvir').rpc('onb.plan', lipi)
  // The plan is read once; its step ids stay the same while steps are skipped.
  const idOf = (title: string) => plan?.tasks.find(task => task.title === title)?.id
  const skip = (who: string, title: string) =>
    company
      .as(who)
      .rpc('onb.plan.update', plan?.id ?? '', { skip: idOf(title), reason: 'Worked here before' })
  await skip('tanvir', 'Read the handbook')
  await expect(skip('tanvir', 'Ready for the rest')).rejects.toMatchObject({ code: 'forbidden' })
  // Skipping the checkpoint opens the rest of the app just as signing it does.
  expect((await skip('farhana', 'Ready for the rest')).plan?.locked).toBe(false)
})

test('a step that was finished or skipped by mistake opens again with the reason, and no checkpoint', async () => {
  // The ride moves to the first stage here, so that Lipi can do it without getting through an
  // earlier one.
  await makeDefault([...STEPS.slice(0, 4), step('Ride a round', 'day1', { type: 'practice', count: 2 })])
  const lipi = await approveLipi()
  const tanvir = company.as('tanvir')
  const planOf = async () => (await company.as('farhana').rpc('onb.plan', lipi)).plan
  const idOf = async (title: string) => (await planOf())?.tasks.find(task => task.title === title)?.id ?? ''
  // `reason` comes first in the object, so a change that brings its own replaces it.
  const change = async (change: PlanChange) =>
    company.as('farhana').rpc('onb.plan.update', (await planOf())?.id ?? '', { reason: 'Not yet', ...change })
  const said = { note: '', with: '', outcome: '' }
  await company.as('farhana').rpc('onb.task.done', await idOf('Open their accounts'), said)
  await change({ skip: await idOf('Read the handbook') })
  const ride = await idOf('Ride a round')
  // The step counts to two, so only the second round hands it in for review.
  for (let times = 0; times < 2; times++) await company.as('lipi').rpc('onb.task.done', ride, said)
  const [toReview] = (await tanvir.rpc('training.queue')).items.filter(({ id }) => id === ride)
  await company.as('farhana').rpc('onb.task.review', toReview?.id ?? ride, 'approve', '')

  for (const title of ['Open their accounts', 'Read the handbook', 'Ride a round'])
    await change({ reopen: await idOf(title) })
  // Listed in the order of the journey, not of the loop above. The handbook was only skipped, so
  // it is plainly to do again. The accounts and the ride had been finished, so they come back as
  // sent back, the ride with its evidence.
  expect((await planOf())?.tasks).toMatchObject([
    { status: 'To do', note: 'Not yet' },
    { status: 'Sent back', isMine: true },
    {},
    {},
    { status: 'Sent back', evidence: [{ e: { log: true } }] },
  ])
  // The handbook and the ride; the accounts are open as well, but they are Farhana's to do.
  expect((await company.as('lipi').rpc('training.me')).next).toHaveLength(2)
  await change({ skip: await idOf('Ready for the rest') })
  // Checkpoints are the exception: once one is passed, even by skipping, it can't be closed again.
  await expect(change({ reopen: await idOf('Ready for the rest') })).rejects.toMatchObject({ code: 'stale' })
})

test('a step opened again waits for those before it, and the last one brings its plan back', async () => {
  const byPeople = { owner: 'A', review: false } as const
  const templateId = await makeDefault([
    step('Learn to ride', 'day1', byPeople),
    step('Ride alone', 'day1', { ...byPeople, deps: ['Learn to ride'] }),
  ])
  const { lipi } = company.ids
  const farhana = company.as('farhana')
  // Starts the plan directly, without approval, which is enough where a test has no use for the
  // joiner's sign-in.
  const started = await farhana.rpc('onb.start', lipi, { templateId })
  const id = started.plan?.id ?? ''
  const [learn = '', alone = ''] = started.plan?.tasks.map(task => task.id) ?? []
  const states = async () => {
    const { plan } = await farhana.rpc('onb.plan', lipi)
    return [plan?.status, ...(plan?.tasks.map(({ status }) => status) ?? [])]
  }
  const change = (change: PlanChange) =>
    farhana.rpc('onb.plan.update', id, { reason: 'By mistake', ...change })
  // Skipped while the step before it is still open. Opened again, it has to return to “Locked” and
  // not to “To do”.
  await change({ skip: alone })
  await change({ reopen: alone })
  expect(await states()).toEqual(['Active', 'To do', 'Locked'])
  // The order is needed: riding alone opens only once learning is done.
  for (const one of [learn, alone])
    await farhana.rpc('onb.task.done', one, { note: '', with: '', outcome: '' })
  expect(await states()).toEqual(['Done', 'Done', 'Done'])
  // Now the step before it is done, so it comes back as sent back, and the finished plan runs
  // again.
  await change({ reopen: alone })
  expect(await states()).toEqual(['Active', 'Done', 'Sent back'])
})

test('what People know of somebody moves their plan, and leaving ends it', async () => {
  await makeDefault([
    step('Hand over the keys', 'day1', { owner: 'M' }),
    step('Look back', 'review', { anchor: 'probation_end', due: 0 }),
  ])
  const lipi = await approveLipi()
  const farhana = company.as('farhana')
  const planOf = async () => (await farhana.rpc('onb.plan', lipi)).plan
  expect((await planOf())?.tasks[1]?.due).toBe('2027-03-01')
  const { reply } = await runVexo(company, 'farhana', 'what is left in the onboarding of Lipi')
  // The pattern also holds the order of the open steps and the written-out day, which is the
  // 2027-03-01 from above.
  expect(reply.text).toMatch(/Still open:\n- Hand over the keys: .*\n- Look back: .*due Mon 1 Mar/)
  // One change in People moves two things: the manager's step goes to Nila, and the review to the
  // new end of probation.
  await farhana.rpc('people.update', lipi, { probationEnd: '2027-06-01', reportsTo: company.ids.nila })
  expect(await planOf()).toMatchObject({
    manager: 'Nila Das',
    tasks: [{ ownerName: 'Nila Das' }, { due: '2027-06-01' }],
  })
  // and the other way round: the plan has no manager of its own
  await farhana.rpc('onb.plan.update', (await planOf())?.id ?? '', { manager: company.ids.tanvir })
  expect(company.inside(call => call.records(People).need(lipi).managerId)).toBe(company.ids.tanvir)
  // Tells the event itself instead of walking through a departure, so only the plan's answer to it
  // is tested.
  company.inside(call => call.tell('person.left', { person: lipi }))
  expect(await planOf()).toMatchObject({ status: 'Ended', locked: false })
})

test('a plan rests while its joiner is on leave', async () => {
  // on a Tuesday, with one working day for it
  const templateId = await makeDefault([step('Read the handbook', 'day1', { due: 1 })])
  const { lipi } = company.ids
  const farhana = company.as('farhana')
  const planOf = async () => (await farhana.rpc('onb.plan', lipi)).plan
  // Tuesday 1 December and one working day give the 2nd, which is also the first day of the leave
  // below.
  expect((await farhana.rpc('onb.start', lipi, { templateId })).plan?.tasks[0]?.due).toBe('2026-12-02')
  const typeId = (await farhana.rpc('time.boot')).types.find(({ name }) => name === 'Unpaid leave')?.id ?? ''
  const away = { start: '2026-12-02', end: '2026-12-20', half: 'none', reason: '' } as const
  await company.as('ayesha').rpc('time.leave.request', { ...away, typeId, personId: lipi })
  // It is now 18 December, with the leave running to the 20th. The step has moved to the 21st, the
  // first day after it, so nothing is late.
  await company.pass({ days: 17 })
  expect(await planOf()).toMatchObject({ late: 0, tasks: [{ due: '2026-12-21' }], risk: { level: 'green' } })
  // Now it is the 23rd, past the new day, so the one step counts as late and the risk goes from
  // green to amber.
  await company.pass({ days: 5 })
  expect(await planOf()).toMatchObject({ late: 1, risk: { level: 'amber' } })
})

test('a step gives its course once, leaves what was begun of it, and is done when that is passed', async () => {
  const farhana = company.as('farhana')
  // The blocks are taken off the course because the save call takes them as an argument of their
  // own.
  const { blocks: _none, ...course } = { ...newCourse(), title: 'Fire drill' }
  const reading = { id: 'r', lesson: 'l1', type: 'reading' as const, data: { t: 'Where the exits are' } }
  const { course: saved } = await farhana.rpc('training.course.save', course, [reading], true, false, false)
  const { lipi } = company.ids
  // Lipi has the course before any plan asks for it, and the answer below makes it one that was
  // begun.
  await farhana.rpc('training.assign', { courseId: saved.id, due: '', pids: [lipi] })
  const learner = company.as('lipi')
  const [begun] = (await learner.rpc('training.me')).assignments
  const id = begun?.id ?? ''
  await learner.rpc('training.answer', id, 'r', { seen: true })

  const journey = await makeDefault([step('Learn the exits', 'day1', { course: saved.id })])
  await farhana.rpc('onb.start', lipi, { templateId: journey })
  // Still the same single assignment: the plan took over what was begun instead of handing the
  // course out again.
  expect((await learner.rpc('training.me')).assignments.map(one => one.id)).toEqual([id])
  // No one touches the step itself. Passing the course finishes it, and as it is the only step,
  // the plan too.
  await learner.rpc('training.submit', id)
  expect((await farhana.rpc('onb.plan', lipi)).plan).toMatchObject({
    status: 'Done',
    tasks: [{ status: 'Done' }],
  })
})

test('the courses of a plan are due with its steps, and leave with them unless they were begun', async () => {
  const farhana = company.as('farhana')
  const reading = { id: 'r', lesson: 'l1', type: 'reading' as const, data: { t: 'Where the exits are' } }
  const { blocks: _none, ...course } = newCourse()
  const write = async (title: string) =>
    (await farhana.rpc('training.course.save', { ...course, title }, [reading], true, false, false)).course.id
  const [exits, needles] = [await write('Exits'), await write('Needles')]
  const templateId = await makeDefault([
    step('Learn the exits', 'day1', { course: exits, due: 1 }),
    step('Learn the needle', 'day1', { course: needles, due: 1 }),
    step('Read the handbook', 'day1'),
  ])
  const { lipi } = company.ids
  const learner = company.as('lipi')
  // `planTask` tells whether an assignment belongs to a plan, which is what changes when plans end
  // and start.
  const given = async () =>
    (await learner.rpc('training.me')).assignments.map(({ course, due, planTask }) => [course, due, planTask])
  const start = async () => (await farhana.rpc('onb.start', lipi, { templateId })).plan
  await start()
  const typeId = (await farhana.rpc('time.boot')).types.find(({ name }) => name === 'Unpaid leave')?.id ?? ''
  const away = { start: '2026-12-02', end: '2026-12-20', half: 'none', reason: '' } as const
  await company.as('ayesha').rpc('time.leave.request', { ...away, typeId, personId: lipi })
  await company.pass({ days: 1 })
  // One working day would make it the 2nd, but the leave up to the 20th moves both courses to the
  // 21st, like their steps.
  const both = [
    ['Exits', '2026-12-21', true],
    ['Needles', '2026-12-21', true],
  ]
  expect(await given()).toEqual(both)

  const [begun] = (await learner.rpc('training.me')).assignments
  // Answers one block of “Exits”, the first in the list, so that only this course counts as begun.
  await learner.rpc('training.answer', begun?.id ?? '', 'r', { seen: true })
  const { plan } = await farhana.rpc('onb.plan', lipi)
  await farhana.rpc('onb.plan.end', plan?.id ?? '', 'On the wrong journey')
  // “Needles” was untouched and goes with the plan. “Exits” stays as Lipi's own, with neither a
  // day nor a plan behind it.
  expect(await given()).toEqual([['Exits', '', undefined]])
  const again = await start()
  // The new plan takes “Exits” back in, day included, and hands out “Needles” afresh.
  expect(await given()).toEqual(both)
  const skip = again?.tasks.find(({ courseId }) => courseId === needles)?.id ?? ''
  await farhana.rpc('onb.plan.update', again?.id ?? '', { skip, reason: 'They never sew' })
  expect((await given()).map(([title]) => title)).toEqual(['Exits'])
})

test('a course whose certificate was withdrawn is passed anew, in plans that run and in those that begin', async () => {
  const farhana = company.as('farhana')
  const { blocks: _none, ...course } = { ...newCourse(), title: 'Needle safety' }
  const reading = { id: 'r', lesson: 'l1', type: 'reading' as const, data: { t: 'Switch off first' } }
  const { course: saved } = await farhana.rpc('training.course.save', course, [reading], true, false, false)
  // The checkpoint keeps the plan running once the course is passed. With the course alone the
  // plan would be finished at that point.
  const templateId = await makeDefault([
    step('Learn the needle', 'day1', { course: saved.id }),
    step('Sew alone', 'day1', { type: 'gate', owner: 'M', gate: 'X' }),
  ])
  const { lipi } = company.ids
  const learner = company.as('lipi')
  const statusOf = async () => (await farhana.rpc('onb.plan', lipi)).plan?.tasks[0]?.status
  // Goes the whole way that a learner does: opens the step, which gives the assignment, answers,
  // submits, and returns the id of the certificate it earned.
  const pass = async () => {
    const [open] = (await learner.rpc('training.me')).next
    const { assignmentId } = await learner.rpc('onb.task.open', open?.id ?? '')
    await learner.rpc('training.answer', assignmentId, 'r', { seen: true })
    await learner.rpc('training.submit', assignmentId)
    return (await learner.rpc('cert.list', lipi)).certificates[0]?.id ?? ''
  }
  await farhana.rpc('onb.start', lipi, { templateId })
  const certificate = await pass()
  expect(await statusOf()).toBe('Done')
  // The third argument says which way it goes: true withdraws the certificate, false gives it
  // back.
  await farhana.rpc('cert.revoke', certificate, true, 'A colleague sat the test')
  expect(await statusOf()).toBe('Sent back')
  // by mistake, and they began anew meanwhile
  const [again] = (await learner.rpc('training.me')).next
  await learner.rpc('onb.task.open', again?.id ?? '')
  // Giving the certificate back finishes the step again, although a new attempt had been opened
  // meanwhile.
  await farhana.rpc('cert.revoke', certificate, false, '')
  expect(await statusOf()).toBe('Done')
  await farhana.rpc('cert.revoke', certificate, true, 'A colleague sat the test')
  const { plan } = await farhana.rpc('onb.plan', lipi)
  await farhana.rpc('onb.plan.end', plan?.id ?? '', 'On the wrong journey')
  await farhana.rpc('onb.start', lipi, { templateId })
  // The new plan doesn't take the earlier pass for done, since its certificate is withdrawn. The
  // step is new here, so it is to do and not sent back.
  expect(await statusOf()).toBe('To do')
  await pass()
  expect(await statusOf()).toBe('Done')
})

test('a job that gives a journey keeps the courses that it gives, and loses only the journey with it', async () => {
  const farhana = company.as('farhana')
  const id = await makeDefault()
  // The job has a course of its own from the start, which must survive both giving the journey and
  // deleting it.
  const { id: job } = await openJob(company, company.ids.nila, {
    settings: { onboarding: { courses: ['fire-drill'] } },
  })
  const given = () => company.inside(call => call.records(Jobs).need(job).settings.onboarding)
  await farhana.rpc('onb.template.jobs', id, [job])
  // The journey is written next to the courses as `planId`; replacing the whole setting would have
  // lost them.
  expect(given()).toEqual({ courses: ['fire-drill'], planId: id })
  await farhana.rpc('onb.template.delete', id)
  expect(given()).toEqual({ courses: ['fire-drill'] })
})

test('whoever comes back follows the journey of their new job, as its hiring manager saw before', async () => {
  const farhana = company.as('farhana')
  const { blocks: _none, ...course } = { ...newCourse(), title: 'Fire drill' }
  const reading = { id: 'r', lesson: 'l1', type: 'reading' as const, data: { t: 'Where the exits are' } }
  const { course: saved } = await farhana.rpc('training.course.save', course, [reading], true, false, false)
  const earlier = await makeDefault()
  const later = await makeDefault([step('Learn the exits', 'day1', { course: saved.id })])
  const { lipi, nila } = company.ids
  // Makes two applications for one job. The first is still open and shows what Nila is told to
  // expect; the second is approved and tied to Lipi, and its id is returned.
  const hiredFor = async (planId: string, decidedAt: string) => {
    const job = await openJob(company, nila, { settings: { onboarding: { courses: [], planId } } })
    const hire = (more = {}) => someApplication(company, job.id, { name: 'Lipi Akter', ...more })
    const expected = (await company.as('nila').rpc('hiring.app.get', await hire())).onboarding
    return { expected, id: await hire({ status: 'approved', personId: lipi, decidedAt }) }
  }
  await hiredFor(earlier, '2025-01-05T06:00:00.000Z')
  // Lipi has two approved applications now, and the one decided last is for the job she comes back
  // to.
  const { expected, id } = await hiredFor(later, '2026-11-30T06:00:00.000Z')
  // Nobody has started yet, so the course is listed without a status.
  expect(expected).toMatchObject({ landed: false, courses: [{ title: 'Fire drill', status: '' }] })

  await approveLipi()
  expect((await farhana.rpc('onb.plan', lipi)).plan?.tasks).toMatchObject([{ title: 'Learn the exits' }])
  // The same course seen from the approved application, now with the status of what Lipi was
  // really given.
  expect((await company.as('nila').rpc('hiring.app.get', id)).onboarding).toMatchObject({
    ...{ landed: true, courses: [{ title: 'Fire drill', status: 'Assigned', available: true }] },
  })
})

test('a journey is refused when its steps wait for each other, or a colleague saved it meanwhile', async () => {
  const farhana = company.as('farhana')
  const circle = [step('One', 'day1', { deps: ['Two'] }), step('Two', 'day1', { deps: ['One'] })]
  // The first step is named again at the end, which shows that the chain closes.
  await expect(makeDefault(circle)).rejects.toThrow('“One” waits for “Two” waits for “One”')
  const id = await makeDefault()
  const { templates } = await farhana.rpc('onb.templates')
  const [journey] = templates
  if (!journey) throw new Error('The journey is gone')
  const sent = { id, version: journey.version, name: 'Mine', data: journey.data }
  // This save gives the journey a new version, so `sent` is out of date when Ayesha uses it next.
  await farhana.rpc('onb.template.save', sent)
  await expect(
    company.as('ayesha').rpc('onb.template.save', { ...sent, name: 'Other' }),
  ).rejects.toMatchObject({
    code: 'stale',
  })
})

test('whoever joins Production in a job that the journey doesn’t know gets the steps for everybody', async () => {
  const farhana = company.as('farhana')
  const templateId = await makeDefault()
  await farhana.rpc('onb.role.add', templateId, 'line-chief')
  // Both get the same function and differ only in job title, so the title has to decide the role.
  const roleOf = async (who: 'lipi' | 'rafi', jobTitle: string) => {
    const id = company.ids[who]
    company.inside(call => call.records(People).change(id, { jobTitle, function: 'Production' }))
    return (await farhana.rpc('onb.start', id, { templateId })).plan?.role?.t
  }
  // “Line leader” finds the role although it is called “Line chief”. An inspector in the same
  // function gets none, and the plan starts all the same.
  expect(await roleOf('lipi', 'Line leader')).toBe('Line chief')
  expect(await roleOf('rafi', 'Quality inspector')).toBeUndefined()
})

test('roles come out of the library with steps that can be followed to their end', async () => {
  const farhana = company.as('farhana')
  // No steps to begin with, so everything in the journey later on comes from the library.
  const id = await makeDefault([])
  const { roles } = await farhana.rpc('onb.library')
  for (const role of roles) await farhana.rpc('onb.role.add', id, role.id)
  const first = await farhana.rpc('onb.role.add', id, 'essentials')
  expect(first).toMatchObject({ added: 'all', draftCourses: 0 })
  // Adding the same steps twice brings nothing new, so a second click does no harm.
  expect(await farhana.rpc('onb.role.add', id, 'essentials')).toMatchObject({ steps: 0 })
  const [journey] = first.templates
  // The one more is the rider that `makeDefault` puts in. The essentials are steps for everybody
  // and bring no role.
  expect(journey?.data.roles).toHaveLength(roles.length + 1)
  // Taking a role out takes its steps along, or they would be left on a track that nobody has.
  const { templates } = await farhana.rpc('onb.role.remove', id, 'sales')
  expect(templates[0]?.data.tasks.some(({ track }) => track === 'sales')).toBe(false)
})
