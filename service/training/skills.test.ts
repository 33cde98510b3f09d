import { afterAll, beforeAll, expect, test } from 'vitest'
import { newCourse } from '../../model/training/course'
import { openStaffedCompany, type StaffedCompany, trySkill } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  const lesson = { id: 'one', t: 'Needles' }
  const block = {
    id: 'read',
    lesson: 'one',
    type: 'reading' as const,
    data: { t: 'Count the pieces', minutes: 1 },
  }
  const course = { ...newCourse(), title: 'Needle safety', summary: 'Counts the pieces', lessons: [lesson] }
  const saved = await rpc('training.course.save', course, [block], true, false, false)
  const { rafi, lipi } = company.ids
  await rpc('training.assign', { courseId: saved.course.id, due: '2026-12-20', pids: [rafi, lipi] })
})
afterAll(() => company.close())

test.each([
  ['rafi', 'courses_mine', {}, /^\*\*1 course\*\* to finish:\n.*Needle safety.*not begun, due Sun 20 Dec/],
  ['nila', 'courses_mine', {}, /^You were given no course yet/],
  [
    'ayesha',
    'courses_standing',
    { course: 'needle training' },
    /^0 of 2 people passed.*\n- Lipi Akter: not begun\n- Rafi/,
  ],
  ['tanvir', 'courses_standing', {}, /^0 of 1 person passed.*\n- Rafi Islam: not begun$/],
] as const)('%s asks for %s', async (who, skill, values, expected) => {
  expect((await trySkill(company, who, skill, values))?.text).toMatch(expected)
})

test('a course that nobody knows is asked for', async () => {
  await expect(trySkill(company, 'ayesha', 'courses_standing', { course: 'swimming' })).rejects.toThrow(
    /Which one/,
  )
})
