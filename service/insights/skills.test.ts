/*
 * Asks the insights skills questions as different people of a staffed test company and checks the
 * words of the replies. The tests share one company and run in order. Some add people, switch
 * attendance on or move the clock, and later tests see those changes. A new person or a changed
 * date can therefore shift what another test counts.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  // Two of the three last days fall in 2026 and one in 2025, which gives the 2 who left this year
  // and the 1 who left last year.
  const gone = { role: 'member', status: 'Left', startDate: '2020-03-01' } as const
  company.add({ name: 'Omar Faruk', ...gone, lastDay: '2026-11-20' })
  company.add({ name: 'Sumi Rani', ...gone, lastDay: '2026-02-02' })
  company.add({ name: 'Mita Das', ...gone, lastDay: '2025-06-30' })
  company.add({ name: 'Shathi Roy', role: 'member', startDate: '2026-07-01', probationEnd: '2026-12-30' })
})
afterAll(() => company.close())

const YEAR = { from: '2025-01-01', to: '2025-12-31', label: 'last year' }
/**
 * Starts on the 2nd, so it isn't made of whole months, and the reply has to name the months
 * instead of the label.
 */
const AUTUMN = { from: '2026-09-02', to: '2026-12-01', label: 'in the last 90 days' }

test.each([
  [undefined, '2 people left this year.'],
  [undefined, 'last day Fri 20 Nov: no reason on file'],
  [YEAR, '1 person left last year.'],
  // months are counted whole, and it says so
  [AUTUMN, '1 person left from September 2026 to December 2026.'],
  [{ ...YEAR, from: '2020-01-01' }, 'I can count the last 24 months'],
])('who left is counted for the time that was asked for', async (when, text) => {
  expect((await trySkill(company, 'ayesha', 'people_moves', { when }))?.text).toContain(text)
})

test('how many worked here is told of the time that was asked about', async () => {
  // Reads the number at the start of the reply. A reply that begins with a word gives NaN, so the
  // difference below can't come to 1 by accident.
  const countOf = async (when: object) =>
    Number(
      /^\d+/.exec(
        (await trySkill(company, 'ayesha', 'people_moves', { about: 'worked', when }))?.text ?? '',
      )?.[0],
    )
  const autumn = { from: '2026-10-01', to: '2026-10-31', label: 'in October' }
  const winter = { from: '2026-11-01', to: '2026-11-30', label: 'in November' }
  // Omar left in November
  expect((await countOf(autumn)) - (await countOf(winter))).toBe(1)
  // "at the end of October" is a day, and no question about who came on it
  const ending = { from: '2026-10-31', to: '2026-10-31', label: 'on Sat 31 Oct' }
  expect(await countOf(ending)).toBe(await countOf(autumn))
})

// Shathi's probation ends on 30 December: inside the whole month, outside 5 to 11 December.
test.each([
  [undefined, /^On probation, with the day on which it ends:\n.*Shathi Roy/],
  [{ from: '2026-12-01', to: '2026-12-31', label: 'this month' }, /^Probation ends this month:\n.*Shathi/],
  [{ from: '2026-12-05', to: '2026-12-11', label: 'next week' }, /^Nobody's probation ends next week/],
])('whose probation ends is told for the days that were asked for', async (when, text) => {
  expect((await trySkill(company, 'ayesha', 'probation_ends', { when }))?.text).toMatch(text)
})

test('members don’t count the company', async () => {
  expect(await trySkill(company, 'rafi', 'people_moves')).toBeUndefined()
})

test('days on which nobody recorded attendance have no rate', async () => {
  // Attendance stays on for the tests that follow. It is the lack of records for 2025 that is
  // checked here, not the setting.
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true })
  expect((await trySkill(company, 'ayesha', 'attendance_rate', { when: YEAR }))?.text).toContain(
    'No attendance is recorded last year',
  )
})

test('a probation that was made longer than a year is told as well', async () => {
  company.add({ name: 'Jamal Uddin', role: 'member', startDate: '2025-10-01', probationEnd: '2026-12-20' })
  // The pattern wants Jamal, who ends on 20 December, above Shathi, who ends on the 30th, so it
  // checks the order too.
  expect((await trySkill(company, 'ayesha', 'probation_ends'))?.text).toMatch(/Jamal Uddin(.|\n)*Shathi Roy/)
})

test('departments are compared by how often their people were late', async () => {
  const { rpc } = company.as('ayesha')
  await rpc('time.settings.save', { attendanceOn: true })
  await company.pass({ days: 3 })
  // Two arrivals at 09:30 for the same person are what makes "late 2 times" below.
  for (const day of ['2026-12-02', '2026-12-03'])
    await rpc('time.attendance.edit', company.ids.lipi ?? '', day, '09:30', '18:00', 'Kept on paper')
  const { department = '' } = (await rpc('people.dir')).find(({ id }) => id === company.ids.lipi) ?? {}
  const told = async (text: string) => (await runVexo(company, 'ayesha', text)).reply.text
  expect(await told('which department had the most late arrivals this month')).toContain(
    `:\n- ${department || 'In no department'}: late 2 times, `,
  )
  expect(await told('which department has the most absences today')).toMatch(/^I can't compare departments/)
  // Noon in Bangladesh on a Sunday. The same question that got a refusal just before now gets a
  // comparison.
  company.clock.now = new Date('2026-12-06T06:00:00Z')
  expect(await told('which department has the most absences today')).toMatch(/ Not here so far: .* \d/)
  // Being late with tasks is another matter, so the attendance figures must not answer it.
  expect(await told('which department was late with its tasks most')).not.toContain('late 2 times')
})

test('whoever had their last day is gone, though their leaving checklist is open', async () => {
  company.add({
    ...{ name: 'Rakib Hasan', role: 'member', status: 'Leaving' },
    ...{ startDate: '2020-03-01', lastDay: '2026-11-30' },
  })
  const when = { from: '2026-11-01', to: '2026-11-30', label: 'in November' }
  expect((await trySkill(company, 'ayesha', 'people_moves', { when }))?.text).toContain('Rakib Hasan')
  // Takes the first "N people" out of both replies. The two skills must agree on how many work
  // here while Rakib still has the status Leaving.
  const counted = ['people_mix', 'team_by_department'].map(
    async skill => /\d+ people/.exec((await trySkill(company, 'ayesha', skill))?.text ?? '')?.[0],
  )
  const [mix, team] = await Promise.all(counted)
  expect(mix).toBe(team)
})
