/*
 * Runs a small module of notes in a test company to check the rules that calls and jobs follow:
 * who may do what, what a refused, resent or overtaken change leaves behind, and when jobs are
 * done. The jobs write into `told`, which is emptied before each test, when a new company is
 * opened. Tests move the company's clock themselves, mostly with `pass`, which also does the jobs
 * that have come due.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { MethodName } from '../../model/rpc'
import { openTestCompany, type TestCompany } from '../testing'
import { text } from './arguments'
import { job } from './job'
import { change, read } from './method'
import type { Module } from './module'
import { makePrivateKey } from './private-keys'
import { receive } from './receive'
import { Outdated, refuse } from './refusal'
import { endSession, findSession } from './sessions'
import { kind } from './store/kind'

const Notes = kind<{ text: string }>('note', { area: 'notes', columns: ['text'] })

const told: string[] = []
const tell = job<{ text: string }>('note.tell', { run: (_call, { text }) => void told.push(text) })

/**
 * Tells from the part that may wait, so its place in `told` shows when that part had its turn.
 */
const post = job('note.post', { prepare: async () => void told.push('posted'), run: () => {} })

/** What happens while a job waits for the world outside. */
let meanwhile = () => {}
/**
 * Looks up `meanwhile` only when the job is prepared, so a test can exchange it beforehand.
 */
const pay = job<{ text: string }>('note.pay', {
  prepare: async () => meanwhile(),
  run: (_call, { text }) => void told.push(text),
})

const add = change<[string], number, undefined>({
  title: 'Add a note',
  may: { area: 'docs', role: 'member' },
  takes: [text('text')],
  run(call, text) {
    call.records(Notes).add({ text })
    call.later(tell, { text }, { at: new Date(call.now.getTime() + 10_000), key: text })
    // Refuses only after the record and the job were made, so that a test can see both undone.
    if (text === 'bad') refuse('Not this one.')
    return call.records(Notes).count()
  },
})

const notes: Module = {
  name: 'notes',
  kinds: [Notes],
  jobs: [post, tell, pay],
  methods: {
    'notes.add': add,
    'notes.slow': { ...add, prepare: () => new Promise(resolve => setTimeout(resolve, 20)) } as typeof add,
    'notes.number': change<[string], number, number>({
      title: 'Add a note that names its number',
      may: { area: 'docs', role: 'member' },
      takes: [text('text')],
      // Takes the count before it waits, so calls made together all see the same number.
      async prepare(call) {
        const number = call.records(Notes).count() + 1
        await new Promise(resolve => setTimeout(resolve, 5))
        return number
      },
      run(call, text) {
        // Another note came in since the count was taken, so the number is no longer right and has
        // to be prepared again.
        if (call.records(Notes).count() + 1 !== call.prepared) throw new Outdated()
        call.records(Notes).add({ text })
        return call.prepared
      },
    }),
    'notes.count': read<[], number, undefined>({
      title: 'Count notes',
      may: { area: 'docs', role: 'guest' },
      takes: [],
      run: call => call.records(Notes).count(),
    }),
    'notes.open': read<[], number, undefined>({
      title: 'Open the notes',
      may: { area: 'docs', role: 'guest' },
      takes: [],
      run: call => call.records(Notes).count(),
      // A read changes no notes, but may leave a job behind. Without a time, it is due at once.
      mark: call => call.later(tell, { text: 'opened' }, { key: 'opened' }),
    }),
    'notes.sign': change<[string], string, undefined>({
      title: 'Sign a note',
      may: { link: 'join' },
      takes: [text('key')],
      run: call => (call.caller.way === 'link' ? call.caller.subject : ''),
    }),
  },
}

let company: TestCompany
beforeEach(() => {
  company = openTestCompany({ more: [notes] })
  told.length = 0
})
afterEach(() => company.close())

/**
 * Takes any name and arguments, as the methods of this test module are not among the typed ones.
 */
const call = (who: { rpc: unknown }, fn: string, ...args: unknown[]) =>
  (who.rpc as (fn: string, ...args: unknown[]) => Promise<unknown>)(fn, ...args)

test('a session opens its own company, until it ends', async () => {
  const other = openTestCompany()
  const owner = company.as('ayesha')
  expect(await owner.rpc('people.dir')).toHaveLength(1)
  await expect(other.with({ t: owner.t }).rpc('people.dir')).rejects.toMatchObject({ code: 'auth' })
  company.inside(inside => endSession(inside, findSession(inside, owner.t)?.id ?? ''))
  await expect(owner.rpc('people.dir')).rejects.toMatchObject({ code: 'auth' })
  other.close()
})

// Each row has a role, the person's own levels by area, the methods denied to them, the call and
// its outcome. Adding asks for a member in docs and counting for a guest. An own level can lift a
// guest or hold back an admin, a denied method beats the role, and neither binds an owner. The
// number 1 is the count after adding, 0 the count before any note.
test.each([
  ['guest', {}, [], 'notes.add', 'forbidden'],
  ['guest', { docs: 'lead' }, [], 'notes.add', 1],
  ['member', {}, [], 'notes.add', 1],
  ['member', {}, ['notes.add'], 'notes.add', 'forbidden'],
  ['admin', { docs: 'view' }, [], 'notes.add', 'forbidden'],
  ['admin', { docs: 'view' }, [], 'notes.count', 0],
  ['admin', { docs: 'off' }, [], 'notes.count', 'forbidden'],
  ['owner', { docs: 'off' }, ['notes.add'], 'notes.add', 1],
] as const)('a %s with %j and without %j calls %s: %s', async (role, areas, deny, fn, outcome) => {
  company.add({ name: 'Rafi Islam', role, access: { areas, deny: [...deny] } })
  const answer = call(company.as('rafi'), fn, 'x').catch(error => error.code)
  expect(await answer).toBe(outcome)
})

test('a change that others overtake while it is prepared is prepared again', async () => {
  const owner = company.as('ayesha')
  const numbers = await Promise.all(['one', 'two', 'three'].map(text => call(owner, 'notes.number', text)))
  // All three first prepare number 1. One keeps it, and the others are outdated and prepared again
  // until each number is given once. Which call gets which is left open, hence the sorting.
  expect(numbers.sort()).toEqual([1, 2, 3])
})

test('an owner who views the app as somebody reads what they read, and changes nothing', async () => {
  const { id } = company.add({
    name: 'Rafi Islam',
    role: 'member',
    access: { areas: { docs: 'off' }, deny: [] },
  })
  const viewing = company.as('ayesha', { as: id })
  // Rafi has no access to docs, so the owner who views as him has none either.
  await expect(call(viewing, 'notes.count')).rejects.toMatchObject({ code: 'forbidden' })
  company.add({ name: 'Mim Akter', role: 'member' })
  const asMim = company.as('ayesha', {
    as: company.inside(inside => inside.modules.members.byEmail(inside, 'mim@meghna.test'))?.id,
  })
  expect(await call(asMim, 'notes.count')).toBe(0)
  // Mim could add a note herself; it is refused because somebody else is viewing as her.
  await expect(call(asMim, 'notes.add', 'x')).rejects.toMatchObject({ code: 'forbidden' })
  // Viewing as somebody is refused to a member, even as himself.
  await expect(call(company.as('rafi', { as: id }), 'notes.count')).rejects.toMatchObject({ code: 'viewas' })
})

test('a resent change is answered, not done again; another change under its key is refused', async () => {
  const once = company.as('ayesha', { idem: 'k1' })
  expect(await call(once, 'notes.add', 'one')).toBe(1)
  // A second note would have made this 2: the first answer is given again.
  expect(await call(once, 'notes.add', 'one')).toBe(1)
  await expect(call(once, 'notes.add', 'two')).rejects.toMatchObject({ code: 'conflict' })

  const slow = company.as('ayesha', { idem: 'k2' })
  // Both are sent at once, so the second arrives while the first is still waiting its 20
  // milliseconds. They share one answer, 2, as one note was there before.
  const twice = ['two', 'two'].map(text => call(slow, 'notes.slow', text))
  expect(await Promise.all(twice)).toEqual([2, 2])
  await expect(call(slow, 'notes.slow', 'three')).rejects.toMatchObject({ code: 'conflict' })
  expect(await call(slow, 'notes.count')).toBe(2)
})

test('a refused change leaves nothing: no record, no job, no key', async () => {
  const owner = company.as('ayesha', { idem: 'k1' })
  await expect(call(owner, 'notes.add', 'bad')).rejects.toThrow('Not this one.')
  expect(await call(owner, 'notes.count')).toBe(0)
  // The job would have been due after ten seconds, so a minute is enough to show that it is gone.
  await company.pass({ minutes: 1 })
  expect(told).toEqual([])
  // The same key works again, because the refused change did not use it up.
  expect(await call(owner, 'notes.add', 'good')).toBe(1)
  // After nine seconds the job still waits; the tenth makes it due.
  await company.pass({ seconds: 9 })
  expect(told).toEqual([])
  await company.pass({ seconds: 1 })
  expect(told).toEqual(['good'])
})

test('what a read leaves to be done wakes its company, also after a restart', async () => {
  const { office, clock } = company
  const { t } = company.as('ayesha')
  await company.pass({ minutes: 1 })
  const due = clock.now.toISOString()
  // Goes to `receive` directly to see the news that comes with the answer.
  const { news } = await receive(office, {
    envelope: { t, fn: 'notes.open', args: [] },
    sender: { ip: '127.0.0.1', device: 'test' },
    now: clock.now.getTime(),
  })
  expect(news).toMatchObject([{ company: 1, due }])
  // The time is also kept with the accounts, so it does not depend on the news alone.
  expect(office.accounts.companies()).toMatchObject([{ due }])
})

test('work that waits for others outside holds up nothing else', async () => {
  company.inside(inside => inside.later(post, null, { key: '1' }))
  company.clock.now = new Date(company.clock.now.getTime() + 1000)
  company.inside(inside => inside.later(tell, { text: 'told' }, { key: '2' }))
  await company.pass({ seconds: 1 })
  // `post` was due a second earlier, yet `tell` is done first: a job with something to prepare
  // does not keep the others waiting.
  expect(told).toEqual(['told', 'posted'])
})

test('with a full disk people hear why nothing is saved, read on, and go on once there is room', async () => {
  const owner = company.as('ayesha')
  const { db } = company.inside(inside => inside.company)
  // SQLite never sets this limit below the present size, so the database keeps what it has but
  // can't grow, as on a full disk.
  db.script('PRAGMA max_page_count = 1')
  // Pages that exist may still have room for some notes, so it adds until one is refused and
  // returns that refusal.
  const fill = async (): Promise<Error> =>
    call(owner, 'notes.add', 'x'.repeat(500)).then(fill, refusal => refusal)
  expect((await fill()).message).toMatch(/^Nothing was saved: our disk is full\./)
  const count = await call(owner, 'notes.count')
  db.script('PRAGMA max_page_count = 100000')
  expect(await call(owner, 'notes.add', 'x')).toBe(Number(count) + 1)
})

test('the holder of a private link acts by its key alone, until it expires', async () => {
  const key = company.inside(inside => makePrivateKey(inside, 'join', 'paper-7', { hours: 72 }))
  // The stale session does not matter, as the key alone says who acts and for what.
  expect(await call(company.with({ t: 'stale' }), 'notes.sign', key)).toBe('paper-7')
  // A valid session, even the owner's, does not replace the key.
  await expect(call(company.as('ayesha'), 'notes.sign', 'no key')).rejects.toMatchObject({ code: 'expired' })
  await company.pass({ hours: 72 })
  await expect(call(company.with({}), 'notes.sign', key)).rejects.toMatchObject({ code: 'expired' })
})

// Arguments that are too many, missing, null, of the wrong kind or too long, and names that every
// object inherits and that must not pass for methods.
test.each([
  ['people.dir', [1, 2, {}]],
  ['notes.add', []],
  ['notes.add', [null]],
  ['notes.add', [{ toString: 'x' }]],
  ['notes.add', ['x'.repeat(501)]],
  ['legacy', ['apiNone']],
  ['__proto__', []],
  ['constructor', []],
] as const)('%s with %j answers in a plain sentence or works', async (fn, args) => {
  const outcome = await call(company.as('ayesha'), fn as MethodName, ...args).catch(error => error)
  // An answer without an error is fine too. A refusal has to read as a sentence, with a capital or
  // a quotation mark first and a full stop last.
  if (outcome instanceof Error) expect(outcome.message).toMatch(/^[A-Z“].*\.$/)
})

test('a job that was replaced while it waited is not done all the same', async () => {
  // Returns a function, so the same step can be taken at once or left in `meanwhile`. The shared
  // key "july" makes a later job replace the earlier one.
  const payLater = (text: string, hours: number) => () =>
    company.inside(inside =>
      inside.later(pay, { text }, { at: new Date(inside.now.getTime() + hours * 3_600_000), key: 'july' }),
    )
  payLater('old sum', 0)()
  meanwhile = payLater('new sum', 2)
  await company.pass({ minutes: 1 })
  // The old sum was due, but was replaced while it was being prepared, so it is not paid. The new
  // one is due two hours after that.
  expect(told).toEqual([])
  // Otherwise preparing the new sum would replace it as well, and put it off by two more hours.
  meanwhile = () => {}
  await company.pass({ hours: 3 })
  expect(told).toEqual(['new sum'])
})
