/*
 * Checks both sides of telling leave from days at work: the rewording of a single message, and
 * whole conversations in which someone says they come after asking for leave. All cases share one
 * company, opened once and closed at the end; those with two messages pass the thread on.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'
import { withoutDaysAtWork } from './comes-then'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const meant = (text: string) => company.inside(call => withoutDaysAtWork(call, text))

// A leading “na” or “no,” answers what came before: it is kept in the wish but denies no day.
test.each([
  ['na robibar ashbo, shombar ashbo na', 'na I need leave on shombar'],
  ['রবিবার আসতে পারব, সোমবার পারব না', 'I need leave on সোমবার'],
  ['no, i can come on sunday but not on monday', 'no, I need leave on monday'],
  ['i am off monday not sunday', 'I need leave on monday'],
  ['ami kal ashbo na, porshu ashbo', 'I need leave on kal'],
  ['i dont come on sunday', 'I need leave on sunday'],
])('“%s” asks for leave on the days off alone', (text, wish) => {
  expect(meant(text)).toBe(wish)
})

test('whoever is back on a day of a month has leave from a day of the same', async () => {
  // The 14 has no month of its own and takes December from the day of return, which is itself no
  // leave: hence the 19th as the last day.
  const { events } = await runVexo(company, 'lipi', 'i come back on 20 december, casual leave from 14')
  const args = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  expect(args).toContainEqual({ k: 'Days', v: '14 Dec – 19 Dec' })
})

// Each of these fails one condition: other words beside the days, no denial, a first day with
// neither coming nor leave said of it, a question, a habit, or hours instead of a second day.
test.each([
  'tell nusrat i come on sunday, not monday',
  'robibar ashbo, shombar ashbo',
  'robibar na, shombar ashbo na',
  'i come on sunday, not monday?',
  'i dont come on fridays',
  'i can come at 9 on sunday, not at 8',
])('“%s” stays as it was said', text => {
  expect(meant(text)).toBe(text)
})

test.each([
  ['i am sick today, wont come', 'i will come tomorrow', 'You come then'],
  ['আমি আজ আসব না, শরীর খারাপ', 'কাল আসব', 'You come then'],
  ['casual leave from 8 to 10 december', "i'll come on the 10th", '8 Dec – 9 Dec'],
  ['casual leave on 8 december', 'ami 8 tarikh e ashte parbo', 'say “no”'],
  // all between is leave as well
  ['kal ashte parbo na, jor', 'robibar theke ashbo', '2 Dec – 5 Dec'],
])('after “%s”, “%s” asks for leave on no day on which they come', async (wish, text, told) => {
  // The first wish is never confirmed here, so the second message meets it while it still waits.
  const { thread } = await runVexo(company, 'rafi', wish)
  const { reply, events } = await runVexo(company, 'rafi', { text, thread })
  const days = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : [])).map(({ v }) => v)
  // Reply and card values are joined, since some cases show in the words and others in the days.
  expect([reply.text, ...days].join(' ')).toContain(told)
})
