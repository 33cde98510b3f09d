/*
 * Measures how often the assistant misreads or doesn't know the questions of a text file, and
 * checks the sayings that it learns from. Both tests share one company, filled before they run,
 * and both take the questions from heldBack: the first runs them, the second makes sure that none
 * is among the sayings, or the measured shares would prove little.
 */
import { readFileSync } from 'node:fs'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { readSayings } from './assistant'
import { openBooks } from './money/testing'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from './testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  const { rpc } = company.as('ayesha')
  for (const name of ['Jamuna Stores', 'Nakshi Bazar', 'Nordic Knit AB', 'Konabari Estates'])
    await rpc('acc.party.add', { name, role: 'customer' })
  await rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
})
afterAll(() => company.close())

interface Question {
  who: string
  text: string
  means: string[]
}

/** Under the name of who asks, each behind what it may mean. */
function heldBack() {
  const questions: Question[] = []
  let who = ''
  // A line such as “# ayesha” sets who asks until the next such line, and “a b: text” gives a
  // question that may mean a or b. Lines of any other form are skipped silently.
  for (const line of readFileSync('service/held-back.txt', 'utf8').split('\n')) {
    who = /^# (\w+)$/.exec(line)?.[1] ?? who
    const [, means, text] = /^([a-z_ ]+): (.+)$/.exec(line) ?? []
    if (means && text) questions.push({ who, text, means: means.split(' ') })
  }
  return questions
}

// each question is a whole run
test('what was never learned from is hardly ever misread', { timeout: 600_000 }, async () => {
  const questions = heldBack()
  const unknown: string[] = []
  const misread: string[] = []
  const surelyWrong: string[] = []
  for (const { who, text, means } of questions) {
    const run = await runVexo(company, who, text)
    const reached = answeredBy(company, run)
    const others = reached.filter(name => !means.includes(name))
    // where either may be meant, it shows both
    const isEither = run.reply.text.startsWith("I'm not sure which")
    const isSure = !/^(?:I'm not sure|This is the nearest)/.test(run.reply.text)
    if (others.length && isSure) surelyWrong.push(`${text}: ${reached}`)
    // Where both are shown, one name beside the meaning is allowed: reaching a and b where only a
    // was meant is no misreading, but two wrong names are.
    if (others.length > (isEither ? 1 : 0)) misread.push(`${text}: ${reached}`)
    else if (!reached.length && !means.includes('nothing')) unknown.push(text)
  }
  // The share must stay below the limit: 2 of 200 make 0.01 and fail. Without any questions 0 / 0
  // is NaN, which fails as well.
  expect(misread.length / questions.length, misread.join('\n')).toBeLessThan(MISREAD)
  expect(surelyWrong.length / questions.length, surelyWrong.join('\n')).toBeLessThan(SURELY_WRONG)
  expect(unknown.length / questions.length, unknown.join('\n')).toBeLessThan(UNKNOWN)
})

/** To be misunderstood is worse than to be asked again, and worst where nothing says that the answer is only the nearest. */
const [MISREAD, SURELY_WRONG, UNKNOWN] = [0.01, 0.004, 0.12]

test('sayings stand once, under skills that there are, and none of them was held back', () => {
  const sayings = readSayings('service')
  const names = company.inside(call => call.modules.skills.map(({ name }) => name))
  expect([...sayings.keys()].filter(name => !names.includes(name))).toEqual(['nothing'])
  const learned = new Set<string>()
  // The size is read before the line is added, so an unchanged size marks a repeat. The filter
  // also fills the set that the last check reads.
  const twice = [...sayings.values()].flat().filter(line => learned.size === learned.add(line).size)
  expect(twice).toEqual([])
  expect(heldBack().filter(({ text }) => learned.has(text.toLowerCase()))).toEqual([])
})
