/*
 * Sends whole salary sheets through the save call of a test company and checks what comes back or
 * is refused. Each test gets a company of its own, closed afterwards, so no month saved in one is
 * there in another. The cases cover bulk pasting, impossible amounts, a sheet's age and what
 * carries over to the next month.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PAY_HEADS, type PayHead } from '../../../model/payroll/salary-line'
import type { SheetLineDraft } from '../../../model/payroll/salary-month'
import type { Sent } from '../../../model/payroll/short-names'
import { openTestCompany, type TestCompany } from '../../testing'

const MONTH = '2026-11'
let company: TestCompany
beforeEach(() => {
  company = openTestCompany()
})
afterEach(() => company.close())

const NOTHING = Object.fromEntries(Object.keys(PAY_HEADS).map(head => [head, 0])) as Record<PayHead, number>
/**
 * With no id, the TIN is all that can link a line to somebody already on file.
 */
const typedIn = (name: string, tin: string): Sent<SheetLineDraft> => ({
  ...{ id: '', name, tin, a: { ...NOTHING, basic: 15_000 }, tax: 0, cm: '', thr: '', inv: '', start: '' },
  ...{ pfe: 0, loan: 0, bs: {}, rev: 0 },
})

/**
 * Run 0 says that the page saw no saved run, so a month that already has one is refused.
 */
const saveFirst = (month: string, lines: Sent<SheetLineDraft>[]) =>
  company.as('ayesha').rpc('legacy:apiPaySave', month, { run: 0, lines, off: [], make: false })

test('two thousand people are pasted at once, and known by their TIN the next time', async () => {
  const lines = Array.from({ length: 2000 }, (_, at) => typedIn(`Worker ${at}`, String(5e11 + at)))
  const began = process.cpuUsage()
  await saveFirst('2026-10', lines)
  const { emps } = await saveFirst(MONTH, lines)
  // opening every number for every line takes half a minute
  const { user, system } = process.cpuUsage(began)
  // Microseconds become milliseconds here: both saves together get ten seconds of CPU time, and
  // waiting doesn't count.
  expect((user + system) / 1000).toBeLessThan(10_000)
  // Had the second save not matched the TINs, 2,000 more would be listed.
  expect(emps).toHaveLength(2001)
  await expect(saveFirst('2026-09', [lines[0], lines[0]] as Sent<SheetLineDraft>[])).rejects.toThrow('twice')
})

// 1e308 is still a finite number, so a check for finiteness alone would let it through.
test.each(['9'.repeat(40), 1e308, -1, 'five'])('%s is no amount to pay', async basic => {
  const line = typedIn('Worker', '500000000001')
  await expect(saveFirst(MONTH, [{ ...line, a: { ...NOTHING, basic } }])).rejects.toThrow('is not an amount')
})

test('a sheet is saved as old as it is, but no older than a month', async () => {
  const save = (filledAt: string) =>
    company.as('ayesha').rpc('legacy:apiPaySave', MONTH, {
      ...{ run: 0, filledAt, lines: [typedIn('Worker', '500000000001')], off: [], make: false },
    })
  // This refusal must leave no run behind, or the next save, again with run 0, would be refused
  // too.
  await expect(save('2001-01-01T00:00:00.000Z')).rejects.toThrow('open for more than a month')
  await save('2026-11-20T04:00:00.000Z')
})

test('who is typed into a month isn’t paid its bonus again with the next', async () => {
  const typed = typedIn('Karim Mia', '')
  const { lines } = await saveFirst(MONTH, [
    { ...typed, a: { ...typed.a, bonus: 9_000 }, bs: { fest: 9_000 } },
  ])
  const next = await company.as('ayesha').rpc('legacy:apiPayLoad', '2026-12')
  expect([...lines, ...next.lines].map(({ a }) => [a.basic, a.bonus])).toEqual([
    [15_000, 9_000],
    [15_000, 0],
  ])
})
