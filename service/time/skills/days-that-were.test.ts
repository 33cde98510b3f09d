/*
 * Tests what people hear about days that are over: when somebody came and left, and which leave
 * still waits. Every test gets a company of its own, with the clock set by hand. A test has to set
 * the clock before it punches or asks, since the answers depend on what day and time it is then.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
// Opened anew for each test, because these tests do store punches and requests.
beforeEach(async () => {
  company = openStaffedCompany()
  at('2026-12-01', '08:30')
  // Without attendance switched on, daysThatWere() has nothing to tell.
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
})
afterEach(() => company.close())

/**
 * The offset is written out, so the time zone of the machine that runs the tests doesn't matter.
 */
const at = (day: string, time: string) => {
  company.clock.now = new Date(`${day}T${time}:00+06:00`)
}
const punch = (which: 'in' | 'out') =>
  company.as('rafi').rpc('time.punch', which, { lat: 23.79, lng: 90.41, acc: 20, ts: 0, dev: 'phone' })
const answer = async (who: string, text: string) => (await runVexo(company, who, text)).reply.text

test('of days that are over, people hear when somebody came, and not what was planned', async () => {
  at('2026-12-01', '09:20')
  await punch('in')
  at('2026-12-01', '18:00')
  await punch('out')
  // Two days on, Wednesday is over without a punch, and so it reads “absent”.
  at('2026-12-03', '12:00')
  const each = /Tue 1 Dec: came at 9:20 \(20m late\), left at 18:00: 7h \d+m of work\n- Wed 2 Dec: absent/
  expect(await answer('tanvir', 'what time did rafi come each day this week')).toMatch(each)
  expect(await answer('rafi', 'when did i check in each day this week')).toMatch(each)
  expect(await answer('rafi', 'how many hours did i work on tuesday')).toMatch(/7h \d+m of work/)
})

test('whoever is missing has asked for leave: their manager hears that, and refuses it by its days', async () => {
  const { rpc } = company.as('rafi')
  const typeId = (await rpc('time.boot')).types.find(({ name }) => name.startsWith('Casual'))?.id ?? ''
  const day = { typeId, half: 'none', reason: 'Family' } as const
  await rpc('time.leave.request', { ...day, start: '2026-12-02', end: '2026-12-02' })
  await rpc('time.leave.request', { ...day, start: '2026-12-06', end: '2026-12-07' })
  at('2026-12-02', '12:00')
  expect(await answer('tanvir', 'who is missing today')).toMatch(/Rafi Islam.*, asked for casual leave/)
  // Two requests of Rafi wait by now; the days tell which one is meant.
  const refused = await runVexo(company, 'tanvir', "decline rafi's leave 6-7 dec, the audit is on")
  expect(refused.events).toContainEqual(
    expect.objectContaining({
      t: 'confirm',
      args: expect.arrayContaining([{ k: 'They are told', v: 'the audit is on' }]),
    }),
  )
  at('2026-12-03', '12:00')
  // it still waits, though its day is over
  expect(await answer('rafi', 'which leave have i asked for')).toMatch(/2 Dec.*waits/)
})
