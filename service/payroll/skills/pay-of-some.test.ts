/*
 * Checks that pay questions about a job, a kind of work or one person count just the people meant.
 * All tests share one company, whose job titles and November sheet are set once before them, and
 * the expected sums follow from that setup. The last test calls the text builder for cuts
 * directly, without the company.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { People } from '../../people'
import { runVexo } from '../../testing'
import { openPayingCompany, type PayingCompany } from '../testing'
import { cutText } from './taken-off'

let company: PayingCompany
beforeAll(async () => {
  company = await openPayingCompany()
  const { rafi, lipi, farhana, tanvir } = company.ids
  // Two titles hold “operator”, Rafi's and Lipi's, so operators come to 2 × 42,000 = 84,000, while
  // “sewing operators” leaves Rafi alone.
  company.inside(call => {
    for (const [id, jobTitle] of [
      [rafi, 'Sewing operator'],
      [lipi, 'Ironing operator'],
      [farhana, 'Sewing supervisor'],
      [tanvir, 'Production manager'],
    ] as const)
      call.records(People).change(id, { jobTitle })
  })
  // Tax stands on one line and a loan on another, so that the cuts add up over two people: 500 +
  // 700 = 1,200. Tanvir has neither.
  await company.save('2026-11', lines =>
    lines.map(line => ({
      ...line,
      tax: line.name.startsWith('Rafi') ? 500 : 0,
      loan: line.name.startsWith('Lipi') ? 700 : 0,
    })),
  )
})
afterAll(() => company.close())

const said = async (text: string) => (await runVexo(company, 'ayesha', text)).reply.text

test.each([
  ['What do the operators cost us a month?', /^2 people earn \*\*৳84,000\*\* in all as operators/],
  ['operatorder mot beton koto?', /^2 people earn .* as operators/],
  ['অপারেটরদের মোট বেতন কত?', /^2 people earn .* as operator/],
  ['অপারেটরদের গড় বেতন কত?', /^2 people earn .* as operator.* \*\*৳42,000\*\* on average/],
  ['operatorder gor beton koto', /^2 people earn .* as operator/],
  ['What do the sewing operators earn?', /^1 person earns .*\n- Rafi Islam: ৳42,000$/],
  ['Total salary of managers and operators', /^3 people earn .* as managers .* and as operators/],
  ['Total salary of managers', /^1 person earns .*\n- Tanvir/],
  ['What does a line cost a month?', /^What a line costs isn’t kept/],
])('“%s” counts those who are called so, and nobody else', async (asked, answer) => {
  expect(await said(asked)).toMatch(answer)
})

test.each([
  [
    'How much was cut from everybody’s pay in November?',
    /^\*\*৳1,200\*\* is cut from the pay of 2 people (.|\n)*\*\*৳500\*\* of tax and \*\*৳700\*\* for a loan/,
  ],
  [
    'How much was cut from Lipi’s pay in November?',
    /^Lipi Akter: \*\*৳700\*\* for a loan or an advance is cut/,
  ],
  ['How much was cut from Tanvir in November?', /^Tanvir.*: \*\*nothing is cut\*\*/],
  ['লিপির নভেম্বরের বেতন থেকে ৭০০ টাকা কেন কাটা হলো?', /Lipi Akter: \*\*৳700\*\* for a loan or an advance is cut/],
  ['tanvir er beton rafi r cheye koto beshi', /^Tanvir Ahmed and Rafi Islam: the same, \*\*৳42,000/],
  ['who earns more, Rafi or Tanvir?', /^Rafi Islam and Tanvir Ahmed: the same, \*\*৳42,000/],
])('“%s” is answered with that, and not with the whole sheet', async (asked, answer) => {
  expect(await said(asked)).toMatch(answer)
})

// The sheet does hold tax and a loan, so an answer that took them for lateness would show an
// amount. With the `s` flag, the lookahead finds a ৳ on later lines too.
test.each([
  'november e late er jonno kar kar beton kata hoise',
  'নভেম্বরে দেরির জন্য কার কার বেতন কাটা হয়েছে?',
  'who lost pay for being late in november',
])('“%s” is answered with neither tax nor loans', async asked => {
  expect(await said(asked)).toMatch(/^Nobody's pay is cut for being late in November 2026(?!.*৳)/s)
})

// The second question names neither pay nor month: both have to come from the thread. Sewing is in
// the job titles of Rafi and Farhana, hence two people.
test.each(['and just sewing?', 'ar sewing er?'])('“%s” after all salaries is of those alone', async text => {
  const { thread } = await runVexo(company, 'ayesha', 'how much did we pay in salaries for november?')
  const { reply } = await runVexo(company, 'ayesha', { thread, text })
  expect(reply.text).toMatch(/^2 people earn .* in sewing .*in November 2026/)
})

// 84 of tax and 416 for attendance make 500. Asked about days away alone, with none cut, the same
// line gives nothing, as its tax isn't counted then.
test('days away are cut from pay as tax and loans are', () => {
  const attendance = { days: 1, cut: 416, absent: 1, unpaid: 0, half: 0, late: 0 }
  const line = { tax: 84, employeePf: 0, loan: 0, attendance }
  expect(cutText(line)).toBe('**৳500** is cut: **৳84** of tax and **৳416** for days away or late')
  expect(cutText({ ...line, attendance: { ...attendance, cut: 0 } }, ['away'])).toMatch(/^\*\*nothing is cut/)
})
