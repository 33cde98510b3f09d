/*
 * Drives a crew of real child processes with a small script that is written to a new folder before
 * each test. The string sent as `data` picks how the script behaves: it sleeps, spins, waits,
 * aborts or answers at once. Its usual answer carries its process id and when it began and ended,
 * and the tests compare these to tell who waited for whom and where. `folder` and `crew` are
 * shared, so a test has to call `open` before it asks anything, and `afterEach` closes the crew
 * before it removes the folder.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Crew, crewOfProcesses, type Where } from './crew'
import type { TaskName } from './tasks'

/** Answers what it is asked with its own number, and when it began and ended, unless that is to do something worse. */
const SCRIPT = `
  const all = []
  process.on('message', async ({ id, look, gone, data }) => {
    if (look) return process.send({ id: 0, alive: true })
    if (gone) return process.send({ id, value: 'stopped' })
    process.send({ id, begun: true })
    const began = Date.now()
    if (data === 'for ever') for (;;);
    if (data === 'until it breaks') process.abort()
    if (data === 'in parts') return process.send({ id, part: 'first' })
    // busy without taking the processor from those who are measured beside it
    const lasts = { brief: 5, long: 300, 'very long': 1000 }[data]
    if (lasts) Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, lasts)
    if (data === 'silent') while (process.cpuUsage().user < 1_500_000);
    if (data === 'short') while (Date.now() < began + 20);
    if (data?.startsWith('wait')) {
      process.send({ id, waits: true })
      await new Promise(resolve => setTimeout(resolve, 700))
      if (data === 'wait, then for ever') for (;;);
    }
    process.send({ id, value: { by: process.pid, began, ended: Date.now() } })
  })
  process.on('disconnect', () => process.exit()).on('error', () => {})
  process.send({ id: 0, alive: true })
`

/**
 * Moments are in milliseconds, taken in the child as it takes up the message, not when it was
 * asked. The children share one machine's clock, so times from different processes can be
 * compared.
 */
interface Done {
  by: number
  began: number
  ended: number
}

let folder: string
let crew: Crew
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'vkx-crew-'))
  writeFileSync(join(folder, 'hand.mjs'), SCRIPT)
})
afterEach(async () => {
  await crew.close()
  rmSync(folder, { recursive: true })
})

/** With all of its processes ready: four or more to read, four for what is long, two or more to save, two aside. */
async function open(options: Parameters<typeof crewOfProcesses>[1] = { cores: 1 }) {
  crew = crewOfProcesses(join(folder, 'hand.mjs'), options)
  const ready = new Set<number>()
  // Twelve is 4 + 4 + 2 + 2, counted by different process ids. Each round asks for a new company
  // from 100 up, so the small numbers used in the tests start without anything asked before.
  for (let who = 100; ready.size < 12; who++)
    for (const where of [
      { changes: who },
      { reads: who },
      { reads: who, long: true },
      { reads: who, aside: true },
    ])
      ready.add((await ask('', where)).by)
}
/**
 * The script never reads the task's name, which matters only for what is logged; `data` alone
 * decides what it does.
 */
const ask = (data: string, where: Where) =>
  crew.ask('admit' as TaskName, data as never, where) as unknown as Promise<Done>

test('what is done ahead of a company’s changes waits for the process that makes them', async () => {
  await open()
  const { by } = await ask('', { changes: 1 })
  const others = ask('long', { changes: 3 })
  // `atHome` keeps this with the process that made company 1's change, even while that one sleeps
  // 300 ms for company 3 and others are free.
  const ahead = await ask('', { changes: 1, atHome: true })
  expect(ahead.by).toBe(by)
  expect(ahead.began).toBeGreaterThanOrEqual((await others).ended)
})

test.each([
  ['for ever', { changes: 1 }],
  ['for ever', { reads: 1 }],
  ['until it breaks', { reads: 1 }],
])('what goes on %s is ended, and nobody else hears of it (%j)', async (worst, where) => {
  const told = vi.spyOn(console, 'error').mockReturnValue()
  // A loop is found out by its silence, here after a second. With 30 seconds allowed, a process
  // that aborts has to be noticed by its end instead.
  await open({ cores: 1, silence: worst === 'for ever' ? 1000 : 30_000 })
  const others = Array.from({ length: 8 }, (_, other) => ask('wait', { reads: 10 + other }))
  await others[0]
  const stuck = ask(worst, where).catch(error => error.code)
  // Asked for the same company in the same way, so it has to survive the end of what came just
  // before it.
  const behind = ask('next', where)
  expect(await stuck).toBe('slow')
  expect(await behind).toHaveProperty('by')
  expect(await Promise.all(others)).toHaveLength(8)
  expect(told.mock.calls.join()).toContain('over admit')
})

test.each([
  [{}, 0],
  [{ once: true }, 1],
])(
  'whoever waits beside what ends a process begins anew, unless that could send something twice (%j)',
  async (how, least) => {
    vi.spyOn(console, 'error').mockReturnValue()
    await open({ cores: 1, silence: 1000 })
    const waiting = Array.from({ length: 12 }, (_, other) =>
      ask('wait', { reads: 10 + other, ...how }).catch(() => 'broken off'),
    )
    // By now the twelve have begun but are not done, as they wait 700 ms. The loop then keeps the
    // timers of those in its process from firing, until that process is ended.
    await new Promise(resolve => setTimeout(resolve, 200))
    const stuck = ask('for ever', { reads: 1 }).catch(error => error.code)
    const brokenOff = (await Promise.all(waiting)).filter(one => one === 'broken off').length
    // How many of the twelve share the process with the loop isn't fixed, so any number above 0
    // counts as 1.
    expect(Math.min(1, brokenOff)).toBe(least)
    expect(await stuck).toBe('slow')
  },
)

test('what says that it gives no sign of life until it is done isn’t taken for stuck', async () => {
  // The script spins until its process has used 1.5 seconds of processor time, well past the half
  // second of silence allowed here.
  await open({ cores: 1, silence: 500 })
  expect(await ask('silent', { reads: 1, silent: true })).toHaveProperty('by')
})

test('who ran too long is refused, and nobody who came to the same process meanwhile', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  await open({ cores: 1, silence: 1000 })
  const worst = [1, 1, 2, 2].map(reads => ask('wait, then for ever', { reads }).catch(error => error.code))
  // After 800 ms the waits of 700 ms are over and the loops run, but the second of silence isn't
  // up yet.
  await new Promise(resolve => setTimeout(resolve, 800))
  // With `once`, work that had begun in a process that is ended would be rejected, so eight
  // answers show that none of these was caught in one.
  const others = Array.from({ length: 8 }, (_, other) => ask('', { reads: 10 + other, once: true }))
  for (const done of await Promise.all(others)) expect(done).toHaveProperty('by')
  expect(await Promise.all(worst)).toEqual(Array(4).fill('slow'))
})

test.each([
  ['little', 0],
  ['a hundred things that take a moment each', 120],
])('however many companies ask for much, one process is for those who ask for %s', async (_what, before) => {
  await open({ cores: 1 })
  // 120 times 20 ms makes 2.4 seconds for company 7, about as much as 8 times 300 ms for each of
  // the others, but in small pieces.
  for (let count = 0; count < before; count++) await ask('short', { reads: 7 })
  const companies = [1, 2, 3, 4, 5, 6]
  await Promise.all(companies.flatMap(reads => Array.from({ length: 8 }, () => ask('long', { reads }))))
  const much = companies.flatMap(reads => Array.from({ length: 2 }, () => ask('long', { reads })))
  const { ended } = await ask('', { reads: 7 })
  // Ending before even the first of the twelve long ones means that it didn't have to wait until a
  // process fell free.
  expect(ended).toBeLessThan(Math.min(...(await Promise.all(much)).map(one => one.ended)))
})

test('parts of an answer are heard at once, and the process hears when nobody listens', async () => {
  await open()
  const gone = new AbortController()
  const hear = vi.fn(() => gone.abort())
  // For `in parts` the script sends no value by itself. The answer comes only because `hear`
  // aborts and the process is told so.
  const answer = crew.ask('admit' as TaskName, 'in parts' as never, {}, { hear, gone: gone.signal })
  expect(await answer).toBe('stopped')
  expect(hear).toHaveBeenCalledExactlyOnceWith('first')
})

test.each([1, 8])(
  'however much one company asks for, others wait for none of it (cores: %i)',
  async cores => {
    await open({ cores })
    const kinds: Where[] = [
      { changes: 1 },
      { reads: 1 },
      { reads: 1, inTalk: true },
      { reads: 1, long: true },
      { reads: 1, aside: true },
    ]
    const much = kinds.flatMap(where => Array.from({ length: 3 }, () => ask('very long', where)))
    const others = await Promise.all(
      [{ changes: 2 }, { reads: 2 }, { reads: 2, long: true }, { reads: 2, aside: true }].map(where =>
        ask('', where),
      ),
    )
    const done = await Promise.all(much)
    const firstDone = Math.min(...done.map(({ ended }) => ended))
    for (const { ended } of others) expect(ended).toBeLessThan(firstDone)

    // `done` keeps the order of `kinds`, so its first three are the changes.
    const changes = done.slice(0, 3)
    // After `slice(1)` the place 0 belongs to the second change, so `changes[place]` is the one
    // before it: changes of one company never overlap.
    for (const [place, { began }] of changes.slice(1).entries())
      expect(began).toBeGreaterThanOrEqual(changes[place]?.ended ?? 0)
  },
)

test('what somebody asked who hung up before it began is left out', async () => {
  await open({ cores: 1 })
  const gone = new AbortController()
  const first = Array.from({ length: 3 }, () => ask('long', { reads: 1 }))
  // Were it begun all the same, it would loop and hold up the ask at the end.
  const left = crew.ask('admit' as TaskName, 'for ever' as never, { reads: 1 }, { gone: gone.signal })
  gone.abort()
  // at once, as what they sent would stay in the memory until the others are done
  expect(await Promise.race([left.catch(error => error.message), ...first])).toBe('Nobody waits for this.')
  await Promise.all(first)
  expect(await ask('', { reads: 1 })).toHaveProperty('by')
})

test('however much a company asks in talk, its pages wait for none of it', async () => {
  await open({ cores: 1 })
  const talk = Array.from({ length: 6 }, () => ask('very long', { reads: 1, inTalk: true }))
  const page = await ask('', { reads: 1 })
  expect(page.ended).toBeLessThan(Math.min(...(await Promise.all(talk)).map(({ ended }) => ended)))
})

test('what waits behind the people at work goes on when none of them waits', async () => {
  await open({ cores: 1 })
  const first = ask('long', { changes: 1 })
  const behind = Array.from({ length: 3 }, () => ask('short', { changes: 1, behind: true }))
  // Asked after those behind, yet each of these has to end before the first of those begins.
  const work = await Promise.all(Array.from({ length: 3 }, () => ask('short', { changes: 1 })))
  await first
  for (const { began } of await Promise.all(behind))
    expect(began).toBeGreaterThanOrEqual(Math.max(...work.map(({ ended }) => ended)))
})

test('of what a company asks alike, few are done beside each other in a process, and others go on', async () => {
  await open()
  const alike = Promise.all(
    Array.from({ length: 10 }, () => ask('wait', { reads: 1, long: true, line: 'paper' })),
  )
  const other = await ask('', { reads: 1, long: true, line: 'other' })
  const done = await alike
  // Counts whatever began in the same process before this one ended, itself and earlier ones
  // included. The smallest count therefore belongs to the first to end: with four at a time it is
  // 4, however many follow later.
  const beside = done.map(one => done.filter(({ by, began }) => by === one.by && began < one.ended).length)
  expect(Math.min(...beside)).toBeLessThanOrEqual(4)
  // The other line was done before the last of the ten had even begun, so it didn't queue behind
  // them.
  expect(other.ended).toBeLessThan(Math.max(...done.map(({ began }) => began)))
})

test('whoever sends much leaves a process to others, however little they asked for before', async () => {
  await open({ cores: 1 })
  const much = [1, 2, 3, 4].map(changes => ask('very long', { changes, much: true }))
  const { ended } = await ask('', { changes: 5 })
  expect(ended).toBeLessThan(Math.min(...(await Promise.all(much)).map(one => one.ended)))
})

test('where a company’s reports are made one by one, its pages wait for none of them', async () => {
  await open({ cores: 1 })
  const reports = Array.from({ length: 3 }, () =>
    ask('very long', { reads: 1, line: 'report', hasRoom: isBegun => !isBegun }),
  )
  const page = await ask('', { reads: 1 })
  const [first, second] = (await Promise.all(reports)).sort((one, other) => one.began - other.began)
  expect(page.ended).toBeLessThan(first?.ended ?? 0)
  expect(second?.began).toBeGreaterThanOrEqual(first?.ended ?? 0)
})

test('what finds no room for its answer waits, and nothing else does', async () => {
  await open()
  let room = false
  const large = ask('', { reads: 1, line: 'files', hasRoom: () => room })
  const { ended } = await ask('short', { reads: 1 })
  // Nothing tells the crew of this, so the answer comes only if `hasRoom` is asked again.
  room = true
  expect((await large).began).toBeGreaterThanOrEqual(ended)
})

test('many who save without a pause leave a process to others, and whoever sends much has their turn among them', async () => {
  await open()
  const done: Done[] = []
  let goesOn = true
  // Twelve loops, three for each of four companies, ask again as soon as they are answered, so
  // some save is nearly always waiting.
  const saving = [1, 2, 3, 4].flatMap(changes =>
    Array.from({ length: 3 }, async () => {
      while (goesOn) done.push(await ask('brief', { changes }))
    }),
  )
  const much = ask('', { changes: 5, much: true })
  // Gives undefined if three seconds pass first. That is checked only after the loops have
  // stopped, so that a failure doesn't leave them asking a closed crew.
  const isIn = await Promise.race([much, new Promise(resolve => setTimeout(resolve, 3000))])
  // Enough saves to make the share below mean something, even where `much` was done at once.
  while (done.length < 100) await new Promise(resolve => setTimeout(resolve, 20))
  goesOn = false
  await Promise.all(saving)
  expect(isIn).toBeDefined()
  // Two saves overlap if each began before the other ended: 0 to 5 and 3 to 8 do, 0 to 5 and 5 to
  // 10 don't. Fewer than half may overlap with one in another process, so the saves mostly keep to
  // one process at a time.
  const isBeside = (one: Done) =>
    done.some(({ by, began, ended }) => by !== one.by && began < one.ended && one.began < ended)
  expect(done.filter(isBeside).length).toBeLessThan(done.length / 2)
})
