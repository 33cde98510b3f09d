/*
 * Asks Vexo about leave in a staffed test company and checks the words of its answers. beforeAll
 * opens the company once and has ayesha request one day of sick leave for Rafi and one of casual
 * leave for Lipi, both on 10 November 2026. The tests share that company, so totals such as two
 * days hold only while no test adds or withdraws leave. Words such as “last month” and “next year”
 * count on a company clock that stands in December 2026.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  // She reports to tanvir as a plain member, and asks below as somebody who sees that a colleague
  // was away but not why.
  company.add({ name: 'Moriom Akter', role: 'member', managerId: company.ids.tanvir })
  const { rpc } = company.as('ayesha')
  const { types } = await rpc('time.boot')
  const off = { start: '2026-11-10', end: '2026-11-10', half: 'none', reason: '' } as const
  // A kind is found by its name in what time.boot returns. A name that isn't there would send an
  // empty typeId.
  for (const [personId, kind] of [
    [company.ids.rafi, 'Sick leave'],
    [company.ids.lipi, 'Casual leave'],
  ] as const)
    await rpc('time.leave.request', {
      ...{ ...off, personId },
      typeId: types.find(({ name }) => name === kind)?.id ?? '',
    })
})
afterAll(() => company.close())

const [SICK, ON_CASUAL] = ['Rafi Islam', 'Lipi Akter']
test.each([
  ['who was sick in November?', SICK],
  ['who was ill last month?', SICK],
  ['november e ke ke osustho chilo?', SICK],
  ['নভেম্বরে কারা অসুস্থ ছিল?', SICK],
  ['who took casual leave in November?', ON_CASUAL],
  ['november e ke ke casual leave niyeche?', ON_CASUAL],
])('“%s” is %s alone', async (text, who) => {
  const { reply } = await runVexo(company, 'ayesha', { text })
  expect(reply.text).toContain(who)
  // Without this check, an answer that lists all leave and ignores the kind would pass as well.
  expect(reply.text).not.toContain(who === SICK ? ON_CASUAL : SICK)
})

test('which department has most on leave is told before who they are', async () => {
  const { reply } = await runVexo(
    company,
    'ayesha',
    'which department had the most people on leave on 10 November?',
  )
  expect(reply.text).toMatch(/^By department, the most first: .*\n2 people on leave/)
})

test('leave without one kind is added up without it, and whoever took most is told of that time', async () => {
  const { reply, thread } = await runVexo(company, 'ayesha', 'how many leave days were taken in November?')
  expect(reply.text).toMatch(/^\*\*2 days\*\*/)
  // It goes on in the same thread, so “without sick leave” still means the days in November: 2 − 1
  // = 1.
  const then = async (text: string) => (await runVexo(company, 'ayesha', { thread, text })).reply.text
  expect(await then('without sick leave')).toMatch(/^\*\*1 day\*\* .* without sick leave in November/)
  // These start without a thread. A name that nobody has is reported, and the full 2 days are told
  // instead of a wrong total.
  for (const [without, told] of [
    ['without Rafi', /\*\*1 day\*\* .* without Rafi Islam in November 2026.*\n- Casual leave: 1 day$/],
    ['without Zorina', /I can’t leave “Zorina” out here\..*\n\n\*\*2 days\*\*/],
  ] as const)
    expect(
      (await runVexo(company, 'ayesha', `how many leave days were taken in November ${without}?`)).reply.text,
    ).toMatch(told)
  // Sick leave is still left out in this thread, which is why Lipi is the one person counted.
  expect(await then('who took the most')).toMatch(
    /in November 2026 by \*\*1 person.*\n- .*Lipi Akter.*: 1 day$/,
  )
})

test('who sees that a colleague was away, but not why, is told so', async () => {
  const { reply } = await runVexo(company, 'moriom', { text: 'who was sick in November?' })
  expect(reply.text).toMatch(/^You can’t see why 1 colleague was away in November 2026/)
  expect(reply.text).not.toContain(SICK)
})

test.each([
  ['how much leave did I take this year?', /^You, on leave this year:\n- .*sick leave, 1 day/],
  ['how many days of sick leave did I take in November?', /^You, on sick leave in November/],
  ['how many leave days will I have next year?', /in 2027, as it stands now:\n- \*\*Casual leave/],
  ['agami bochor ami koto din chuti pabo?', /in 2027, as it stands now:/],
  ['how many leave days do I have this year?', /this year:\n- \*\*Casual leave/],
])('“%s” is about their own', async (text, told) => {
  expect((await runVexo(company, 'rafi', { text })).reply.text).toMatch(told)
})

test('nobody is told that 0 people came on a day from which only leave is known', async () => {
  expect((await trySkill(company, 'ayesha', 'attendance_in', { day: '2026-11-10' }))?.text).toMatch(
    /^No check-ins on Tue 10 Nov(.*\n)+On leave:\n(- .*\n)*- .*Rafi Islam/,
  )
})
