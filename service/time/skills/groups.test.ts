/*
 * Tests what the attendance, hours and leave skills answer when a question is narrowed to a group,
 * a line or a moment of the day. Each test opens its own staffed company and closes it at the end,
 * so nothing carries over. Most run a skill directly through trySkill with values already picked
 * out; one sends a whole sentence through runVexo, so that the picking is tested too.
 */
import { expect, test } from 'vitest'
import { openStaffedCompany, runVexo, trySkill } from '../../testing'

test('a question about one team finds its people, however many others stand before them', async () => {
  const company = openStaffedCompany()
  const add = (name: string) => company.add({ name, role: 'member', startDate: '2020-01-05' }).id
  // These fifty are added before Zahid and their names also sort ahead of his, so a list cut short
  // before the group is applied would miss him.
  for (let one = 0; one < 50; one++) add(`Worker${one} Khan`)
  const zahid = add('Zahid Hasan')
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  // Noon UTC is 18:00 at +06:00, so today is 3 December, and the range from Tuesday 1 December
  // includes it.
  company.clock.now = new Date('2026-12-03T12:00:00Z')
  const when = { from: '2026-12-01', to: '2026-12-03', label: 'since Tuesday' }
  const group = { has: (id: string) => id === zahid, people: () => [zahid], label: 'in Sewing' }
  // The fifty others never checked in either, so a count of 1 proves that the group was applied to
  // the count and not just to the list.
  expect((await trySkill(company, 'ayesha', 'attendance_problems', { when, group }))?.text).toMatch(
    /^1 person was late or absent in Sewing since Tuesday.*\n- .*Zahid Hasan.*: absent on/,
  )

  // what is told of one day names them as well, and says nothing of all others
  const came = async (day: string, one = '') => {
    // Without an id the group is empty, which has to give a plain sentence and not a count of
    // everybody.
    const among = { has: (id: string) => id === one, people: () => (one ? [one] : []), label: 'in Sewing' }
    return (await trySkill(company, 'ayesha', 'attendance_in', { day, group: among }))?.text
  }
  expect(await came('2026-12-02', zahid)).toMatch(/^0 people came in Sewing on Wed 2 Dec.*\n- .*Zahid Hasan/)
  expect(await came('2026-12-02')).toMatch(/^No check-ins in Sewing on Wed 2 Dec/)
  expect(await came('2026-12-03')).toMatch(/^No check-ins in Sewing today/)
  company.close()
})

test('who is missing on which line is told only where lines are entered', async () => {
  const company = openStaffedCompany()
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  company.clock.now = new Date('2026-12-03T12:00:00Z')
  const missing = async (lines = 'which line') =>
    (await trySkill(company, 'ayesha', 'attendance_in', { day: '2026-12-02', lines }))?.text
  expect(await missing()).toMatch(/^I don’t know who is on which line/)
  company.add({ name: 'Zahid Hasan', role: 'member', startDate: '2020-01-05', team: 'Line 2' })
  expect(await missing()).toMatch(/^Missing, by line or team: .*Line 2 1/)
  // The line is asked for with a Bangla digit, yet has to find the team written with a Latin one.
  expect(await missing('লাইন ২')).toMatch(/^0 people came on Line 2 .*\n- .*Zahid Hasan/)
  company.close()
})

const HERE = { lat: 23.79, lng: 90.41, acc: 20, ts: 0, dev: 'phone' } as const

test('hours of today aren’t “none” while people are still at work', async () => {
  const company = openStaffedCompany()
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  const hours = async () => {
    const when = { from: '2026-12-01', to: '2026-12-01', label: 'today' }
    return (await trySkill(company, 'ayesha', 'team_hours', { when }))?.text
  }
  await company.as('rafi').rpc('time.punch', 'in', HERE)
  await company.as('lipi').rpc('time.punch', 'in', HERE)
  expect(await hours()).toMatch(/^2 people are still at work today\. Hours are counted once/)
  await company.pass({ hours: 3 })
  await company.as('rafi').rpc('time.punch', 'out', HERE)
  // Rafi's three hours are told while Lipi is the “1 other”. The s flag lets the pattern run
  // across line breaks.
  expect(await hours()).toMatch(/^\*\*3h.*Rafi Islam.*\n1 other is still at work/s)
  company.close()
})

test('“how many hours did sewing work?” is asked of them alone', async () => {
  const company = openStaffedCompany()
  company.add({ name: 'Zahid Hasan', role: 'member', startDate: '2020-01-05', jobTitle: 'Sewing operator' })
  const { reply } = await runVexo(company, 'ayesha', 'how many hours did sewing work in november')
  expect(reply.text).toMatch(/ in sewing in November/)
  company.close()
})

test('“nobody is on leave there” says of how many, where somebody sees only a few', async () => {
  const company = openStaffedCompany()
  const there = [company.ids.rafi, company.ids.lipi]
  const group = { has: (id: string) => there.includes(id), people: () => there, label: 'in cutting' }
  const asked = async (who: string) => (await trySkill(company, who, 'leave_off', { group }))?.text
  // Tanvir sees one of the two, so the answer has to say how little it rests on; Farhana gets no
  // such remark.
  expect(await asked('tanvir')).toMatch(/^Nobody .* in cutting today\.\nYou see 1 of the 2 there/)
  expect(await asked('farhana')).not.toContain('You see')

  // whoever begins next month has no leave that anybody could see
  there.push(
    company.add({ name: 'Rahima Khatun', role: 'member', status: 'Invited', startDate: '2027-01-12' }).id,
  )
  // The group's functions read the array “there” itself, so the push above widened the group
  // without a new one being built.
  expect(await asked('farhana')).not.toContain('You see')
  company.close()
})

test('“who else is away then?” leaves out the one who asks for it', async () => {
  const company = openStaffedCompany()
  const when = { from: '2026-12-02', to: '2026-12-02', label: 'tomorrow' }
  // The request takes effect through yes(); the next check relies on Rafi being on leave.
  await (await trySkill(company, 'rafi', 'leave_request', { when, kind: 'casual' }))?.yes()
  const beside = { id: company.ids.rafi, name: 'Rafi Islam' }
  expect((await trySkill(company, 'tanvir', 'leave_off', { when }))?.text).toContain('Rafi Islam')
  // The lookahead searches the whole answer, so Rafi may not turn up further down either.
  expect((await trySkill(company, 'tanvir', 'leave_off', { when, beside }))?.text).toMatch(
    /^Nobody else whose leave you can see is on leave tomorrow(?!.*Rafi Islam)/s,
  )
  company.close()
})
