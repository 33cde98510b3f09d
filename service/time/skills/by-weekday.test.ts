/*
 * Checks which wordings mean a weekday in general, and what is answered to one of them. The table
 * needs just the pattern and weekdaySaid, with undefined for wordings about a single day. The last
 * test goes the whole way, from settings and punches to the reply.
 */
import { expect, test } from 'vitest'
import { openStaffedCompany, runVexo } from '../../testing'
import { ON_WEEKDAYS, weekdaySaid } from './by-weekday'

test.each([
  ['who comes late on sundays', 0],
  ['who is late every monday', 1],
  ['who is usually late on saturday', 6],
  ['proti robibar ke late kore', 0],
  ['robibare ke beshi late kore', 0],
  ['রবিবারে কে বেশি দেরি করে', 0],
  ['কে সাধারণত শনিবারে দেরি করে', 6],
  // that one day
  ['who was late on sunday', undefined],
  ['who was late most on sunday', undefined],
  ['robibare ke beshi deri korse', undefined],
  ['রবিবারে কে বেশি দেরি করেছে', undefined],
])('“%s” is about all days with the number %j', (text, weekday) => {
  const [said] = ON_WEEKDAYS.exec(text.normalize('NFKC')) ?? []
  expect(said && weekdaySaid(said)).toBe(weekday)
})

test('whoever is late on the same weekday again and again is counted over some weeks', async () => {
  const company = openStaffedCompany()
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  // The 6th and 13th are Sundays and the 7th is a Monday, so a count of 2 shows that the Monday
  // stays out.
  for (const day of ['2026-12-06', '2026-12-07', '2026-12-13']) {
    company.clock.now = new Date(`${day}T05:30:00Z`)
    await company.as('rafi').rpc('time.punch', 'in', { lat: 23.79, lng: 90.41, acc: 20, ts: 0, dev: 'phone' })
  }
  company.clock.now = new Date('2026-12-15T12:00:00Z')
  const { reply } = await runVexo(company, 'ayesha', 'who comes late on sundays')
  expect(reply.text).toMatch(/on the last 8 Sundays, since 25 Oct.*\n- .*Rafi Islam.*late 2 times/)
  company.close()
})
