/*
 * Tries the settings, the allowance and the usage figures on a staffed company that is opened anew
 * for each test. The list of models is replaced by one the tests set themselves; uses are put in
 * through `keepUse`, so the sums come about as they do in the running program. What is expected
 * rests on the company's clock standing at the beginning of December 2026. Most moments are given
 * in UTC, six hours behind Dhaka, which decides the month a use falls in.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Role } from '../../../model/access'
import type { VexoEngine, VexoSettingsQuestion } from '../../../model/assistant/settings'
import { todayBd } from '../../../model/dates'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { Deeds } from '../records'
import { vexoAllowance } from './allowance'
import { keepUse } from './keep-use'
import { isSummedUp, sumUpEarlier } from './sum-up-ever'
import { UseSums, type VexoUse } from './usage-records'

const engine = (id: string, more: Partial<VexoEngine>): VexoEngine => ({
  ...{ id, name: id, maker: 'Somebody', about: '', best: false, available: true, perQuestion: 0.01 },
  ...{ price: { input: 1, output: 2 }, ...more },
})
/**
 * `vi.mock` is moved above the imports, so what its factory uses must be hoisted as well.
 */
const engines = vi.hoisted(() => ({ list: [] as VexoEngine[] }))
// The list is looked up at each call, so a test can put another in its place midway.
vi.mock('../engine/model/models', () => ({ enginesOf: () => engines.list }))

let company: StaffedCompany
beforeEach(() => {
  // Set again before each test, as one of them changes it. `large` is the best and so the one in
  // use until another is chosen.
  engines.list = [engine('small', {}), engine('large', { best: true })]
  company = openStaffedCompany()
})
afterEach(() => company.close())

const MONTH: VexoSettingsQuestion = { from: '2026-12-01', to: '2026-12-31', role: '', person: '' }
/**
 * Takes the fields of the question that differ from the whole of December, asked by an owner
 * unless told otherwise.
 */
const settings = (who = 'ayesha', question = {}) =>
  company.as(who).rpc('vexo.settings', { ...MONTH, ...question })

/**
 * Four uses with one such call each come to 3600 tokens in and 400 out, which the sums below rely
 * on.
 */
const call = { model: 'large', usd: 0, ms: 1000, input: 900, output: 100, cached: 0 }

/** Somebody asks something at a moment, which costs this much. */
function use(
  name: keyof StaffedCompany['ids'],
  role: Role,
  at: string,
  usd: number,
  more: Partial<VexoUse> = {},
) {
  // The day is derived from the moment, as the sums go by it: 2026-11-30T19:00Z gives 2026-12-01.
  const who = { personId: company.ids[name], role, at, day: todayBd(new Date(at)) }
  // The one call costs as much as the use, so that the sums of people and of models agree. A test
  // that passes its own `calls` has to see to that itself, since `more` overrides what stands
  // before it.
  const calls = [{ ...call, usd }]
  company.inside(inside =>
    keepUse(inside, { ...who, thread: 't', use: 'chat', calls, usd, ms: 1500, failed: false, ...more }),
  )
}

test('owners decide what it may do; admins see it, others nothing', async () => {
  const first = await settings()
  expect(first).toMatchObject({ canEdit: true, inUse: 'large', company: { on: true, engine: 'large' } })
  // Farhana can read the settings as an admin, but saving takes an owner.
  expect((await settings('farhana')).canEdit).toBe(false)
  expect(await outcome(settings('nila'))).toBe('forbidden')
  expect(await outcome(company.as('farhana').rpc('vexo.settings.save', { on: false }))).toBe('forbidden')

  const { rpc } = company.as('ayesha')
  // The short form changes the switch and returns the full settings, which the next steps build
  // on.
  const off = await rpc('vexo.settings.save', { on: false })
  expect(off.on).toBe(false)
  // Both amounts are out of range on purpose: -3 comes back as 0, and 1e9 as the most the company
  // may spend.
  const roles = {
    ...off.roles,
    guest: { mode: 'off', capUsd: -3 },
    member: { mode: 'ask', capUsd: 1e9 },
  } as const
  // `on: true` is sent along but the result says false: the full form leaves the switch as it is.
  const saved = await rpc('vexo.settings.save', { ...off, on: true, capUsd: 40, roles, engine: 'small' })
  expect(saved).toMatchObject({
    ...{ on: false, capUsd: 40, engine: 'small' },
    roles: { guest: { mode: 'off', capUsd: 0 }, member: { mode: 'ask', capUsd: first.maxCompanyUsd } },
  })

  // `off` still has the `rev` from before the last save, so it would overwrite newer settings.
  expect(await outcome(rpc('vexo.settings.save', off))).toBe('stale')
  // Built on `saved`, whose `rev` is current; otherwise this would fail as stale before the rule
  // on owners is reached.
  const ownersOff = { ...saved.roles, owner: { mode: 'off', capUsd: 1 } } as const
  await expect(rpc('vexo.settings.save', { ...saved, roles: ownersOff })).rejects.toThrow(
    'Owners always keep',
  )
  await expect(rpc('vexo.settings.save', { ...saved, engine: 'no such' })).rejects.toThrow("isn't offered")
})

test('another model answers while the chosen one is not offered', async () => {
  const { rpc } = company.as('ayesha')
  await rpc('vexo.settings.save', { ...(await settings()).company, engine: 'small' })
  // `other` stands before `large`, which shows that the best one steps in and not simply the first
  // that is available. The choice of `small` stays saved.
  engines.list = [engine('small', { available: false }), engine('other', {}), engine('large', { best: true })]
  expect(await settings()).toMatchObject({ company: { engine: 'small' }, inUse: 'large' })
  // an allowance can be saved all the same
  expect(await rpc('vexo.settings.save', { ...(await settings()).company, capUsd: 7 })).toMatchObject({
    capUsd: 7,
  })
})

test('the limit that is reached first says what may still be spent this month', async () => {
  // Saves a limit for the company and one for members, then asks what Rafi has left. The settings
  // are read afresh each time, as every save needs the current `rev`.
  const limit = async (capUsd: number, member: number) => {
    const { company: now } = await settings()
    const roles = { ...now.roles, member: { mode: 'act', capUsd: member } } as const
    await company.as('ayesha').rpc('vexo.settings.save', { ...now, capUsd, roles })
    return company.inside(inside => vexoAllowance(inside, { id: company.ids.rafi, role: 'member' }))
  }
  // in Dhaka this is December already
  use('rafi', 'member', '2026-11-30T19:00:00Z', 3)
  // This is 18:00 on 30 November in Dhaka, so its 50 must not count for December.
  use('rafi', 'member', '2026-11-30T12:00:00Z', 50)
  // With Lipi's 5 the company has spent 8 in December, and Rafi 3 of it.
  use('lipi', 'member', '2026-12-01T03:00:00Z', 5)

  // Rafi has 4 - 3 = 1 left, the company 100 - 8 = 92, so his own limit holds: 3 of 4 is 75%.
  expect(await limit(100, 4)).toEqual({ cap: 4, left: 1, pct: 75 })
  expect(await limit(10, 4)).toEqual({ cap: 4, left: 1, pct: 75 })
  // Here the company's limit is reached, 8 of 8, though Rafi's own would leave him 17.
  expect(await limit(8, 20)).toEqual({ cap: 8, left: 0, pct: 100 })
  // 0 sets no limit of its own: the next one above holds
  expect(await limit(10, 0)).toEqual({ cap: 10, left: 2, pct: 80 })
  // With neither set, the 500 above the company holds: 8 of it is 1.6%, shown as 2.
  expect(await limit(0, 0)).toEqual({ cap: 500, left: 492, pct: 2 })
})

// The amounts 1, 2, 4 and 8 add up differently for any choice among them, so a wrong sum shows
// which use was missed or counted twice.
test('usage adds up for any days, levels and people', async () => {
  use('rafi', 'member', '2026-09-10T04:00:00Z', 1)
  use('rafi', 'member', '2026-10-10T04:00:00Z', 2)
  use('tanvir', 'manager', '2026-11-29T04:00:00Z', 4, { thread: 'other' })
  use('tanvir', 'manager', '2026-12-01T03:00:00Z', 8, { thread: 'other', failed: true })

  const usd = async (question: Partial<VexoSettingsQuestion>) =>
    (await settings('ayesha', question)).usage.month.usd
  // The spans cut months in different places. From 10 September to 28 November, for instance,
  // takes loose days, the whole of October and loose days again: 1 + 2 + 0 = 3. The last one
  // covers all there is.
  const spans = [
    ['2026-12-01', '2026-12-01', 8],
    ['2026-12-02', '2026-12-31', 0],
    ['2026-09-10', '2026-11-28', 3],
    ['2026-09-11', '2026-11-29', 6],
    ['2026-10-10', '2026-10-10', 2],
    ['2000-01-01', '2026-12-01', 15],
  ] as const
  for (const [from, to, sum] of spans) expect([from, to, await usd({ from, to })]).toEqual([from, to, sum])

  const all = { from: '2000-01-01', to: '2026-12-01' }
  const { usage } = await settings('ayesha', all)
  // Four questions but two threads, as each person stays in one. The stretch is longer than 92
  // days, so `days` holds one entry a month, dated on its first.
  expect(usage).toMatchObject({
    month: { usd: 15, questions: 4, threads: 2, people: 2, errors: 1, input: 3600, output: 400 },
    ...{ thisMonth: { usd: 8 }, lastMonth: { usd: 4 } },
    days: [1, 2, 4, 8].map((usd, month) => ({
      day: `2026-${String(month + 9).padStart(2, '0')}-01`,
      usd,
      calls: 1,
    })),
    roles: [
      { role: 'manager', usd: 12, calls: 2, people: 1 },
      { role: 'member', usd: 3, calls: 2, people: 1 },
    ],
    people: [
      { name: 'Tanvir Ahmed', usd: 12 },
      { name: 'Rafi Islam', usd: 3 },
    ],
    users: [{ name: 'Rafi Islam' }, { name: 'Tanvir Ahmed' }],
  })
  // The latest comes first.
  expect(usage.recent.map(({ usd }) => usd)).toEqual([8, 4, 2, 1])

  const ofRafi = (await settings('ayesha', { ...all, person: company.ids.rafi })).usage
  // the others can still be picked
  expect([ofRafi.month.usd, ofRafi.people.length, ofRafi.users.length, ofRafi.recent.length]).toEqual([
    3, 1, 2, 2,
  ])
  // The level narrows the sums by itself, with no person chosen: 4 + 8.
  expect(await usd({ ...all, role: 'manager' })).toBe(12)
})

// Covers both ways of answering for all time: from the months while the sums are being made, and
// from the `ever` records afterwards.
test('what people used before it was added up counts all the same, before that is done and after', async () => {
  use('rafi', 'member', '2026-09-10T04:00:00Z', 1)
  use('tanvir', 'manager', '2026-11-29T04:00:00Z', 2)
  // Taking the `ever` records away leaves the state of a company whose uses were kept before these
  // were.
  company.inside(call => {
    for (const { id } of call.records(UseSums).find({ span: 'ever' })) call.records(UseSums).remove(id)
    sumUpEarlier(call)
  })
  const ever = async () => {
    const { month, people } = (await settings('ayesha', { from: '2000-01-01', to: '2100-12-31' })).usage
    return [month.usd, ...people.map(({ usd }) => usd)]
  }
  // This use comes while the job is still to run. It opens an `ever` record with 4 alone, which
  // the job must replace by 1 + 4 = 5 and not add to.
  use('rafi', 'member', '2026-12-01T03:00:00Z', 4)
  expect(await ever()).toEqual([7, 5, 2])
  // Lets time go by so that the job runs.
  await company.pass({ seconds: 5 })
  expect(company.inside(isSummedUp)).toBe(true)
  expect(await ever()).toEqual([7, 5, 2])
  // From here on `keepUse` adds to what the job wrote: 2 + 8 = 10 for Tanvir.
  use('tanvir', 'manager', '2026-12-01T03:00:00Z', 8)
  expect(await ever()).toEqual([15, 10, 5])
})

test('each model is told with what it answered, and each change with who asked', async () => {
  // One question with two calls: `large` fails at no cost and `small` steps in and answers.
  const busy = { ...call, usd: 0, error: true } as const
  const backup = { ...call, model: 'small', usd: 0.5, fallback: true } as const
  use('rafi', 'member', '2026-12-01T02:00:00Z', 0.5, { calls: [busy, backup] })
  use('rafi', 'member', '2026-11-05T02:00:00Z', 2)
  company.inside(inside =>
    inside.records(Deeds).add({
      ...{ personId: company.ids.rafi, role: 'member', at: '2026-12-01T02:00:00Z', day: '2026-12-01' },
      ...{
        fn: 'time.leave.request',
        kind: 'change',
        title: 'Ask for leave',
        ok: true,
        confirmed: true,
        auto: false,
      },
    } as const),
  )
  const { byModel, usage } = await settings()
  // `large` did one call and answered nothing, so its `questions` is 0; `prevUsd` comes from the
  // use in November.
  expect(byModel?.models).toMatchObject([
    { model: 'large', usd: 0, prevUsd: 2, inUse: true, questions: 0, calls: 1, errors: 1, ms: 1000 },
    { model: 'small', usd: 0.5, prevUsd: 0, inUse: false, questions: 1, calls: 1, fallbacks: 1 },
  ])
  expect(byModel?.kinds).toContainEqual({ model: 'small', kind: 'chat', usd: 0.5 })
  expect(usage.actions).toEqual([
    {
      ...{ at: '2026-12-01T02:00:00Z', name: 'Rafi Islam', action: 'time.leave.request', kind: 'change' },
      ...{ ok: true, confirmed: true, auto: false },
    },
  ])
})
