/*
 * Runs jobs in a test company and checks what is done once, tried again, given up or taken back.
 * The slip jobs count into the company's own file, which sent reads, while draw and dial stand for
 * the slow world outside. Some tests take a job by hand through beginJob, prepareJob and
 * finishJob, to stop between two of them as a crash would; others let company.pass do what is due,
 * or let Lanes run long jobs side by side. A new company is opened for each test, but heard and
 * dial are shared.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openTestCompany, type TestCompany } from '../testing'
import { crewOfOne } from './crew'
import { job, onceOnly } from './job'
import { beginJob, finishJob, prepareJob, runShortJobs, type Waiting } from './jobs'
import { Lanes } from './lanes'

let company: TestCompany
/** what each slip's last step did, in the company's own file */
const sent = () =>
  company.inside(({ company: { db } }) =>
    db.all<{ name: string; value: number }>(
      "SELECT name, value FROM counter WHERE name LIKE 'slip %' ORDER BY name",
    ),
  )
/**
 * A step done twice would have the value 2, so comparing with this also shows that nothing was
 * repeated.
 */
const once = (...slips: string[]) => slips.map(slip => ({ name: `slip ${slip}`, value: 1 }))

/**
 * The jobs look this up only when they are prepared, so a test can replace it after they were
 * registered.
 */
let draw = async (slip: string) => slip
const sendSlip = job<string, string>('test.slip', {
  prepare: (_call, slip) => draw(slip),
  run: call => void call.company.count(`slip ${call.prepared}`),
})
const sendApart = job<string, string>('test.apart', {
  apart: true,
  prepare: (_call, slip) => draw(slip),
  run: call => void call.company.count(`slip ${call.prepared}`),
})
/**
 * Has no `prepare` of its own but leaves a job that has one, to show in which lane such left work
 * waits.
 */
const askForSlip = job<string>('test.ask', { run: (call, slip) => call.later(sendSlip, slip, { key: slip }) })
const dial = vi.fn(async (_who: string) => 'answered')
const heard: unknown[] = []
/** A phone call: nobody is rung up twice for it. */
const ringUp = onceOnly<string, string>('test.ringup', {
  prepare: (_call, who) => dial(who),
  run: call => void heard.push(call.prepared),
})
/**
 * Without `prepare` this is a short job, which runShortJobs does itself.
 */
const ring = job<null>('test.ring', { run: call => void call.company.count('slip bell') })

const sendAll = (...slips: string[]) =>
  company.inside(call => call.inSteps(sendSlip, slips, { key: 'may', tell: 'ayesha' }))
const progress = () => company.inside(call => call.progress(sendSlip, 'may'))

beforeEach(() => {
  draw = async slip => slip
  company = openTestCompany({
    more: [{ name: 'test', methods: {}, jobs: [sendSlip, sendApart, askForSlip, ring, ringUp] }],
  })
})
afterEach(() => company.close())

test('a restart goes on with the first step that is not done, and repeats none', async () => {
  sendAll('a', 'b', 'c', 'd')
  const { office, number, clock } = company
  const turn = { company: number, now: clock.now.getTime() }
  const next = () => beginJob(office, { ...turn, lane: 'test.slip:may' }).waiting as Waiting
  for (let count = 0; count < 2; count++) {
    const waiting = next()
    finishJob(office, { ...turn, waiting, preparation: await prepareJob(office, { ...turn, waiting }) })
  }
  // The third step is begun and prepared but never finished, as if the service stopped in between.
  await prepareJob(office, { ...turn, waiting: next() })
  office.companies.closeAll()

  // Only finishJob notes a step as done, in the same transaction as its work, so the prepared
  // third one does not count yet.
  expect(progress()).toEqual({ total: 4, done: 2, failed: 0 })
  await company.pass({ seconds: 1 })
  expect(sent()).toEqual(once('a', 'b', 'c', 'd'))
  expect(progress()).toBeUndefined()
})

test('a step that keeps failing is left out, and noted; who asked hears how far it is', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  draw = async slip => {
    if (slip === 'b') throw new Error('No address')
    return slip
  }
  sendAll('a', 'b', 'c')
  const news = await company.pass({ seconds: 1 })
  // The failed step is due again only a minute later, and beginJob takes just what is due, so "c"
  // goes ahead of it in the same lane.
  expect(sent()).toEqual(once('a', 'c'))
  // The wait doubles from one minute with each failure, so an hour is enough for the next try to
  // be due.
  for (let count = 0; count < 5; count++) news.push(...(await company.pass({ hours: 1 })))
  expect(progress()).toEqual({ total: 3, done: 2, failed: 1 })
  // Exactly three: after "a", after "c" and when "b" is given up. A failure that will be tried
  // again tells nobody anything.
  expect(news.flatMap(({ events }) => events.map(([event]) => JSON.parse(event)))).toMatchObject([
    { t: 'progress', job: 'test.slip:may', total: 3, done: 1, failed: 0 },
    { done: 2, failed: 0 },
    { done: 2, failed: 1 },
  ])
  // begun anew, it forgets how the last one ended
  sendAll('d')
  expect(progress()).toEqual({ total: 1, done: 0, failed: 0 })
})

test('a step that takes the service down each time is not begun for ever', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  sendAll('a', 'b')
  const { office, number, clock } = company
  const begin = () =>
    beginJob(office, { company: number, now: clock.now.getTime(), lane: 'test.slip:may' }).waiting?.data
  // Each beginning is written down before the work, so five that never finish use up the tries.
  // The sixth call finds the step spent, marks it failed and hands out nothing; the seventh gets
  // to "b".
  expect(Array.from({ length: 7 }, begin)).toEqual([...Array(5).fill('"a"'), undefined, '"b"'])
  expect(progress()).toMatchObject({ failed: 1 })
})

test('what goes out once at most is never begun again, and says where nothing is known of it', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const { office, number, clock } = company
  company.inside(call => call.later(ringUp, 'rafi', { key: 'rafi' }))
  await company.pass({ seconds: 1 })
  // Taking the entries out leaves the list empty for the next check.
  expect(heard.splice(0)).toEqual(['answered'])

  dial.mockRejectedValueOnce(new Error('No answer within a minute'))
  company.inside(call => call.later(ringUp, 'mina', { key: 'mina' }))
  await company.pass({ seconds: 1 })
  // For a job that goes out once, finishJob calls `run` even after a failed `prepare`, with
  // undefined in place of an answer.
  expect(heard.splice(0)).toEqual([undefined])

  // the service stops while the phone rings
  company.inside(call => call.later(ringUp, 'sabina', { key: 'sabina' }))
  // Notes the try and goes no further. In the next pass mayBeOut sees tries above 0, so the job is
  // finished without being prepared again.
  beginJob(office, { company: number, now: clock.now.getTime(), lane: 'test.ringup' })
  dial.mockClear()
  await company.pass({ seconds: 1 })
  expect(heard.splice(0)).toEqual([undefined])
  expect(dial).not.toHaveBeenCalled()
})

test('what is taken back is not done any more, also the step that is on its way', async () => {
  sendAll('a', 'b')
  draw = async slip => {
    // Takes the job back while its own `prepare` is still running. finishJob then finds no row to
    // delete and leaves without calling `run`.
    company.inside(call => expect(call.forget(sendSlip, 'may')).toBe(true))
    return slip
  }
  await company.pass({ seconds: 1 })
  expect(sent()).toEqual([])
  expect(company.inside(call => call.forget(sendSlip, 'may'))).toBe(false)
})

test('neither a long job that hangs nor what it left to be done keeps others waiting', async () => {
  let goOn = () => {}
  const hanging = new Promise<void>(resolve => {
    goOn = resolve
  })
  draw = async slip => {
    if (slip.startsWith('a')) await hanging
    return slip
  }
  const { office, number, clock } = company
  const now = () => clock.now.getTime()
  const lanes = new Lanes({ crew: crewOfOne(office), now, spread: () => {}, wakeBy: () => {} })
  sendAll('a', 'b')
  // What this step leaves, the slip "a2", hangs as well. It must stay in the lane of the step that
  // left it, or "c" below would wait behind it in the lane shared by all single slips.
  company.inside(call => call.inSteps(askForSlip, ['a2'], { key: 'each' }))
  expect(await lanes.wake(number)).not.toBe(clock.now.toISOString())
  await lanes.wake(number)

  company.inside(call => {
    call.later(ring, null, { key: 'bell' })
    call.later(sendSlip, 'c', { key: 'c' })
    call.inSteps(sendSlip, ['d'], { key: 'june' })
  })
  await lanes.wake(number)
  // "b" is still missing, as it comes after "a" in the lane of "may"; the others wait in lanes
  // where nothing hangs.
  await vi.waitFor(() => expect(sent()).toEqual(once('bell', 'c', 'd')))
  goOn()
  await vi.waitFor(() => expect(sent()).toEqual(once('a', 'a2', 'b', 'bell', 'c', 'd')))
  lanes.close()
})

test('what one key of a job apart waits for keeps no other waiting', async () => {
  let goOn = () => {}
  draw = slip =>
    slip === 'slow' ? new Promise(resolve => (goOn = () => resolve(slip))) : Promise.resolve(slip)
  const { office, number, clock } = company
  const now = () => clock.now.getTime()
  const lanes = new Lanes({ crew: crewOfOne(office), now, spread: () => {}, wakeBy: () => {} })
  company.inside(call => {
    // Both have the same job name, so without `apart` they would share one lane and "quick" would
    // wait behind "slow".
    for (const slip of ['slow', 'quick']) call.later(sendApart, slip, { key: slip })
  })
  await lanes.wake(number)
  await vi.waitFor(() => expect(sent()).toEqual(once('quick')))
  goOn()
  await vi.waitFor(() => expect(sent()).toEqual(once('quick', 'slow')))
  lanes.close()
})

test('whoever saves waits for one job, however many long ones go on', async () => {
  const { office, number, clock } = company
  const crew = crewOfOne(office)
  // Taken out before it is replaced, or the new one would call itself.
  const { ask } = crew
  const changing: number[] = []
  let atOnce = 0
  crew.ask = (name, data, where, audience) => {
    // Notes how many changing requests are under way as each one starts, itself included; a
    // highest value of 1 means that no two ever overlapped.
    if (where?.changes) changing.push(++atOnce)
    return ask(name, data, where, audience).finally(() => {
      if (where?.changes) atOnce--
    })
  }
  company.inside(call => {
    for (const month of ['may', 'june', 'july']) call.inSteps(sendSlip, [month], { key: month })
  })
  const now = () => clock.now.getTime()
  const lanes = new Lanes({ crew, now, spread: () => {}, wakeBy: () => {} })
  await lanes.wake(number)
  await vi.waitFor(() => expect(sent()).toEqual(once('july', 'june', 'may')))
  expect(Math.max(...changing)).toBe(1)
  lanes.close()
})

test('each turn does one job at least, however short it is', () => {
  company.inside(call => {
    for (const key of ['first', 'second']) call.later(ring, null, { key })
  })
  const { office, number, clock } = company
  // With no time at all, the limit has passed once the first job is done. It is set only when a
  // job was found, so that one is still done.
  const turn = { company: number, now: clock.now.getTime(), longest: 0, busy: [] }
  const bells = Array.from({ length: 20 }, () => {
    runShortJobs(office, turn)
    return sent()[0]?.value ?? 0
  })
  // The count has to pass through 1 before 2: had one turn done both jobs, 1 would be missing, and
  // had none done any, the list would be empty.
  expect([...new Set(bells)].filter(Boolean)).toEqual([1, 2])
})
