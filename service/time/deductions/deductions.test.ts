/*
 * Takes deductions through the company's rpc methods, from request to approval and giving back,
 * and compares the minutes worked before and after. Each test gets a fresh company in which one
 * member has 480 worked minutes on DAY, so the amounts below are all counted from there.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openTestCompany, type TestCompany } from '../../testing'

const DAY = '2026-12-01'
/**
 * Both are set anew before each test, so no test depends on what another one left behind.
 */
let company: TestCompany
let rafi: string

beforeEach(async () => {
  company = openTestCompany({ now: '2026-12-01T02:00:00Z' })
  const { id: managerId } = company.add({ name: 'Nusrat Jahan', role: 'manager', startDate: '2020-01-05' })
  rafi = company.add({ name: 'Rafi Ahmed', role: 'member', managerId, startDate: '2020-01-05' }).id
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true })
  // Attendance was switched on while the clock stood at DAY; it now moves to the next morning, so
  // that DAY is over when its times are entered.
  company.clock.now = new Date('2026-12-02T04:00:00Z')
  // Nine hours between the two times count as 480 minutes in the tests below, an hour less than
  // the span.
  await company.as('nusrat').rpc('time.attendance.edit', rafi, DAY, '09:00', '18:00', 'Kept on paper')
})
afterEach(() => company.close())

/**
 * Asks for the day again at each use, so it shows what the latest change did; it is undefined if
 * the member has no row.
 */
const worked = async () =>
  (await company.as('nusrat').rpc('time.attendance.day', DAY)).rows.find(row => row.personId === rafi)
    ?.workedMin

test("a manager's wish goes to an owner, and counts once approved", async () => {
  const context = await company.as('nusrat').rpc('time.deductions.context', rafi, DAY)
  expect(context).toMatchObject({ workedMin: 480, leftMin: 480, mode: 'owner' })
  const wish = { personId: rafi, day: DAY, minutes: 90, reason: 'Left for a personal errand' }
  const { id, status, can } = await company.as('nusrat').rpc('time.deductions.add', wish)
  expect([status, can.withdraw, can.approve]).toEqual(['pending', true, false])
  expect(await worked()).toBe(480)
  // The pending 90 minutes already count against what may still be requested: 480 - 90 leaves 390,
  // the 6h 30m of the message, and 400 is more than that.
  await expect(company.as('nusrat').rpc('time.deductions.add', { ...wish, minutes: 400 })).rejects.toThrow(
    '6h 30m',
  )
  await expect(company.as('rafi').rpc('time.deductions.get', id)).rejects.toMatchObject({ code: 'notfound' })
  // The member's own context still has 480 left, since a lower number would give the pending
  // request away.
  const own = await company.as('rafi').rpc('time.deductions.context', rafi, DAY)
  expect([own.items, own.leftMin]).toEqual([[], 480])

  expect((await company.as('ayesha').rpc('time.deductions.approve', id)).status).toBe('approved')
  expect(await worked()).toBe(390)
  expect((await company.as('rafi').rpc('time.deductions.reply', id, 'It was a client')).theirSide).toBe(
    'It was a client',
  )

  // An empty reason is refused here, and the deduction stays in force until the next call gives
  // one.
  await expect(company.as('ayesha').rpc('time.deductions.withdraw', id, '')).rejects.toThrow('why')
  await company.as('ayesha').rpc('time.deductions.withdraw', id, 'It was a client')
  expect(await worked()).toBe(480)
})

test('no more is taken off than was worked, also when the day has fewer hours by the time an owner answers', async () => {
  const wish = { personId: rafi, day: DAY, minutes: 400, reason: 'Left for a personal errand' }
  const { id } = await company.as('nusrat').rpc('time.deductions.add', wish)
  // The day shrinks to 240 minutes while 400 are waiting, so the approval fails and takes nothing
  // off.
  await company.as('nusrat').rpc('time.attendance.edit', rafi, DAY, '09:00', '13:00', 'Left at one')
  await expect(company.as('ayesha').rpc('time.deductions.approve', id)).rejects.toThrow('fewer hours by now')
  expect(await worked()).toBe(240)
})

test('an owner takes a whole day off at once; nobody takes from their own', async () => {
  const taken = { personId: rafi, day: DAY, wholeDay: true, reason: 'Someone else checked in' }
  const { status, minutes } = await company.as('ayesha').rpc('time.deductions.add', taken)
  expect([status, minutes, await worked()]).toEqual(['approved', 480, 0])
  // The person whose day it is can still see what was taken, but has an empty mode, and adding is
  // forbidden.
  const own = await company.as('rafi').rpc('time.deductions.context', rafi, DAY)
  expect(own).toMatchObject({ mode: '', deductedMin: 480, leftMin: 0 })
  await expect(company.as('rafi').rpc('time.deductions.add', taken)).rejects.toMatchObject({
    code: 'forbidden',
  })
})
