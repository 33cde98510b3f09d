/*
 * Plays out check-ins, breaks and check-outs through the rpc calls of a test company whose clock
 * the test sets and moves on with `pass`. Before each test a fresh company gets two members,
 * attendance switched on and a home location for just one of them; the other stands for somebody
 * without a home or without the right. Positions come from `fix` and mostly go out through
 * `punch`, after which the tests look at refusals, the punch state, or what is left of a position
 * in reviews and import records. Steps within a test build on each other, so their order matters.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { PunchDirection } from '../../../model/time/punch'
import type { LocationFix } from '../../../model/time/where'
import { openTestCompany, type TestCompany } from '../../testing'
import { ImportShares } from './import-records'

let company: TestCompany

beforeEach(async () => {
  // 02:55 in UTC is 08:55 in Dhaka, the check-in time expected further down; nine hours later it
  // is 17:55.
  company = openTestCompany({ now: '2026-12-01T02:55:00Z' })
  for (const name of ['Rafi Ahmed', 'Mita Das'])
    company.add({ name, role: 'member', startDate: '2020-01-05' })
  // Without this setting a punch is refused and the punch state stays undefined.
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true })
  await company.as('rafi').rpc('time.home.set', UTTARA, '', 'home', 'map')
})
afterEach(() => company.close())

/**
 * May stand below the hook that uses it, since hooks run only once the whole module has been
 * evaluated.
 */
const UTTARA = { lat: 23.87, lng: 90.396 }
const fix = (more: Partial<LocationFix> = {}): LocationFix => ({
  ...UTTARA,
  acc: 20,
  ts: 0,
  dev: 'phone',
  ...more,
})
const punch = (direction: PunchDirection, position: LocationFix | null) =>
  company.as('rafi').rpc('time.punch', direction, position)

test('a punch says where it is, exactly enough', async () => {
  await expect(company.as('mita').rpc('time.punch', 'in', fix())).rejects.toThrow('Set your home location')
  await expect(punch('in', null)).rejects.toThrow('location is missing')
  await expect(punch('in', fix({ age: 301_000 }))).rejects.toThrow('too old')
  await expect(punch('in', fix({ acc: 151, approx: true }))).rejects.toThrow('accurate to 151 m')
  // 150 just passes where 151 was refused. The refused attempts left no check-in behind, or this
  // one would fail as a second.
  await punch('in', fix({ acc: 150 }))

  await expect(punch('out', fix({ acc: 900 }))).rejects.toThrow('accurate to 900 m')
  await expect(punch('out', fix({ acc: 5001, approx: true }))).rejects.toThrow('accurate to 5001 m')
  // A break may start from a rough position: 900 passes once marked `approx`, while 5001 didn't
  // even then.
  await punch('break', fix({ acc: 900, approx: true }))
  await company.as('ayesha').rpc('time.settings.save', { approxOk: false })
  await expect(punch('back', fix({ acc: 900, approx: true }))).rejects.toThrow('accurate to 900 m')
})

test('nobody checks in before their first day', async () => {
  company.add({ name: 'Sumi Akter', role: 'member', startDate: '2026-12-02' })
  const punchOf = async () => (await company.as('sumi').rpc('time.boot')).me.punch
  expect(await punchOf()).toBeUndefined()
  // Now it is 08:55 on 2 December, the start date, so the state exists, with an empty `in`.
  await company.pass({ hours: 24 })
  expect(await punchOf()).toMatchObject({ in: '' })
})

test('the phone finishes what the computer began: once, in five minutes, for the same person', async () => {
  const rafi = company.as('rafi')
  const { token, url } = await rafi.rpc('time.punch.handoff', 'in')
  expect(new URL(url).searchParams.get('go')).toBe('time.phone')
  expect(new URL(url).searchParams.get('t')).toBe(token)
  expect(await rafi.rpc('time.punch.handoff.get', token)).toEqual({ dir: 'in', done: false, expired: false })
  for (const call of [
    company.as('mita').rpc('time.punch.handoff.get', token),
    company.as('mita').rpc('time.punch.handoff.finish', token, fix()),
  ])
    await expect(call).rejects.toMatchObject({ code: 'forbidden' })
  await expect(rafi.rpc('time.punch.handoff.get', 'unknown')).rejects.toMatchObject({ code: 'notfound' })

  await expect(rafi.rpc('time.punch.handoff.finish', token, fix({ acc: 400 }))).rejects.toThrow('400 m')
  // The refusal for 400 m didn't use up the token, so it still works here, once.
  expect(await rafi.rpc('time.punch.handoff.finish', token, fix())).toMatchObject({ in: '08:55' })
  expect(await rafi.rpc('time.punch.handoff.status', token)).toEqual({ done: true, expired: false })
  await expect(rafi.rpc('time.punch.handoff.finish', token, fix())).rejects.toThrow('used already')

  const late = await rafi.rpc('time.punch.handoff', 'out')
  await company.pass({ minutes: 5 })
  expect(await rafi.rpc('time.punch.handoff.status', late.token)).toEqual({ done: false, expired: true })
  await expect(rafi.rpc('time.punch.handoff.finish', late.token, fix())).rejects.toThrow('has expired')
})

test('a rough position is looked at, and positions go when the company no longer keeps them', async () => {
  await company.as('ayesha').rpc('time.settings.save', { locationLogMonths: 3, settlingIn: false })
  await punch('in', fix())
  await company.pass({ hours: 9 })
  await punch('out', fix({ acc: 900, approx: true }))
  await company.pass({ seconds: 1 })
  const [{ id } = { id: '' }] = (await company.as('ayesha').rpc('time.reviews.list', {})).items
  const review = () => company.as('ayesha').rpc('time.reviews.get', id)
  expect(await review()).toMatchObject({
    reasons: [{ key: 'loc.approx', eventIds: ['out'], facts: ['Accurate only to ±900 m'] }],
    legs: { in: { at: 'home', place: 'Uttara' }, out: { at: 'home', approx: true } },
  })
  // 90 days after 1 December is 1 March, still within three months; on 2 March the positions are
  // gone.
  await company.pass({ days: 90 })
  expect((await review()).legs?.in).toBeTruthy()
  company.become('suspended')
  // This day passes while the company is suspended, yet the positions are gone once it is active
  // again.
  await company.pass({ days: 1 })
  company.become('active')
  expect((await review()).legs).toBeNull()
  expect(await review()).toMatchObject({ timeline: [{ at: '08:55' }, { at: '17:55' }] })
})

test('a day replaced by an import keeps its positions no longer than the import can be undone', async () => {
  await company.as('ayesha').rpc('time.settings.save', { locationLogMonths: 3 })
  await punch('in', fix())
  await company.pass({ days: 1 })
  const row = { who: 'rafi@meghna.test', day: '2026-12-01', in: '08:00', out: '17:00' }
  expect(await company.as('ayesha').rpc('time.attendance.import', [row])).toMatchObject({ saved: 1 })
  const kept = () => company.inside(call => JSON.stringify(call.records(ImportShares).find()))
  // The three months of the setting would last until March, so what ends the keeping here is the
  // age of the import: 29 days are within it, 31 are not.
  await company.pass({ days: 29 })
  expect(kept()).toContain('"where"')
  await company.pass({ days: 2 })
  expect(kept()).toBe('[]')
})
