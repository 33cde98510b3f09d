import { expect, test } from 'vitest'
import { openStaffedCompany, trySkill } from '../../testing'

test('a question about one team finds its people, however many others stand before them', async () => {
  const company = openStaffedCompany()
  const add = (name: string) => company.add({ name, role: 'member', startDate: '2020-01-05' }).id
  for (let one = 0; one < 50; one++) add(`Worker${one} Khan`)
  const zahid = add('Zahid Hasan')
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  company.clock.now = new Date('2026-12-03T12:00:00Z')
  const when = { from: '2026-12-01', to: '2026-12-03', label: 'since Tuesday' }
  const group = { has: (id: string) => id === zahid, people: () => [zahid], label: 'in Sewing' }
  expect((await trySkill(company, 'ayesha', 'attendance_problems', { when, group }))?.text).toMatch(
    /^1 person was late or absent in Sewing since Tuesday.*\n- .*Zahid Hasan.*: absent on/,
  )

  // what is told of one day names them as well, and says nothing of all others
  const came = async (day: string, one = '') => {
    const among = { has: (id: string) => id === one, people: () => (one ? [one] : []), label: 'in Sewing' }
    return (await trySkill(company, 'ayesha', 'attendance_in', { day, group: among }))?.text
  }
  expect(await came('2026-12-02', zahid)).toMatch(/^0 people came in Sewing on Wed 2 Dec.*\n- .*Zahid Hasan/)
  expect(await came('2026-12-02')).toMatch(/^No check-ins in Sewing on Wed 2 Dec/)
  expect(await came('2026-12-03')).toMatch(/^No check-ins in Sewing today/)
  company.close()
})
