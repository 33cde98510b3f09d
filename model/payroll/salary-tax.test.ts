/*
 * Checks the salary tax calculation from a whole year's tax down to what one month withholds, then
 * the checks and amounts of a salary line that feed it. Expected figures are literals worked out
 * by hand, so a change in a year's rules shows up as a changed number. The rules for two income
 * years are looked up once and shared by the tests, and a small builder makes the salary lines.
 * Later tests cover how a year's rules are found and how a company's edits are laid over them.
 */
import { expect, test } from 'vitest'
import { checkSalaryLine, netPay, PAY_HEADS, parseAmount, type SalaryLine } from './salary-line'
import { monthTdsFromYear, taxableAfterExemption, type YearIncome, yearSalaryTax } from './salary-tax'
import { fyStartMonth, suggestMonthTds, type YearSoFar } from './suggest-month-tds'
import { taxRulesFor, taxRulesForYear } from './tax-rules'

const of25 = taxRulesForYear('2025-26')
const of26 = taxRulesForYear('2026-27')

// each worked out on paper first, from the year's thresholds and slabs
test.each<[string, YearIncome, number, number]>([
  ['80,000 a month', { gross: 960_000 }, 24_000, 24_000],
  ['with 1,00,000 invested', { gross: 960_000, invest: 100_000 }, 9_000, 14_000],
  ['50,000 a month: the minimum, then exactly on the threshold', { gross: 600_000 }, 5_000, 0],
  ['the same outside the cities', { gross: 600_000, area: 'elsewhere' }, 3_000, 0],
  ['40,000 a month stays free', { gross: 480_000 }, 0, 0],
  ['1,50,000 a month, above the most that is exempt', { gross: 1_800_000 }, 112_500, 130_000],
  ['a woman, or somebody over 65', { gross: 960_000, threshold: 400_000 }, 19_000, 24_000],
  ['a freedom fighter', { gross: 960_000, threshold: 500_000 }, 9_000, 14_000],
  ['6,00,000 a month, into the highest slab', { gross: 7_200_000 }, 1_575_000, 1_620_000],
  ['an investment that leaves only the minimum', { gross: 700_000, invest: 400_000 }, 5_000, 5_000],
  ['less than nothing', { gross: -1, invest: -5 }, 0, 0],
])('a year of %s', (_, income, in25, in26) => {
  // Compared to two decimals because `yearSalaryTax` rounds nothing and a third of the pay rarely
  // comes out even.
  expect(yearSalaryTax(income, of25).tax).toBeCloseTo(in25, 2)
  // The 6,00,000 row gives 0 here because the minimum tax needs taxable income strictly above the
  // threshold, not equal to it.
  expect(yearSalaryTax(income, of26).tax).toBeCloseTo(in26, 2)
})

/**
 * Leaving out `a`, or passing undefined, gives 80,000 basic, while `{}` gives a line without any
 * pay. `more` is spread last and replaces whole fields.
 */
const line = (
  a: Partial<SalaryLine['amounts']> = { basic: 80_000 },
  more: Partial<SalaryLine> = {},
): SalaryLine => ({
  id: 'p1',
  name: 'Nadia Islam',
  tin: '1234 5678 9012',
  amounts: { ...NO_PAY, ...a },
  tax: 0,
  comment: 'Paid',
  threshold: '',
  invested: '',
  start: '',
  employeePf: 0,
  loan: 0,
  bonusSplit: {},
  ...more,
})
/**
 * Must be set before the first table below calls `line`, which reads it when called.
 */
const NO_PAY = Object.fromEntries(Object.keys(PAY_HEADS).map(head => [head, 0])) as SalaryLine['amounts']

// `m` is what remains of the year's tax, spread over the `left` payments. For October, 2,40,000
// paid and nine months of 80,000 make 9,60,000, taxed at 24,000; less 6,000 withheld, 18,000 over
// 9 is 2,000.
test.each<[string, string, SalaryLine, YearSoFar | undefined, { m: number; y: number; left: number }]>([
  ['July', '2025-07', line(), undefined, { m: 2_000, y: 24_000, left: 12 }],
  ['October', '2025-10', line(), { n: 3, total: 240_000, tax: 6_000 }, { m: 2_000, y: 24_000, left: 9 }],
  [
    'October of somebody who came in September',
    '2025-10',
    line(undefined, { start: '2025-09' }),
    { n: 1, total: 80_000, tax: 0 },
    { m: 1_481, y: 13_333, left: 9 },
  ],
  [
    'March of somebody who comes then',
    '2026-03',
    line(undefined, { start: '2026-03' }),
    undefined,
    { m: 0, y: 0, left: 4 },
  ],
  ['October without any sheet before', '2025-10', line(), undefined, { m: 2_667, y: 24_000, left: 9 }],
  [
    // 9,60,000 and 80,000 once: 53,333 more are taxable, at 10%
    'a bonus in October, which counts once',
    '2025-10',
    line({ basic: 80_000, bonus: '80,000' }),
    { n: 3, total: 240_000, tax: 6_000 },
    { m: 2_593, y: 29_333, left: 9 },
  ],
  [
    'an advance in October, which is taxed with the pay that it is kept back from',
    '2025-10',
    line({ basic: 80_000, bonus: '80,000' }, { bonusSplit: { adv: '80,000' } }),
    { n: 3, total: 240_000, tax: 6_000 },
    { m: 2_000, y: 24_000, left: 9 },
  ],
  [
    'June takes the rest',
    '2026-06',
    line(),
    { n: 11, total: 880_000, tax: 20_000 },
    { m: 4_000, y: 24_000, left: 1 },
  ],
  [
    // 4,80,000 in all: nothing of it is taxable
    'who leaves in December',
    '2025-12',
    line(),
    { n: 5, total: 400_000, tax: 10_000, until: '2025-12' },
    { m: 0, y: 0, left: 1 },
  ],
  [
    'too much was withheld',
    '2026-06',
    line(),
    { n: 11, total: 880_000, tax: 30_000 },
    { m: 0, y: 24_000, left: 1 },
  ],
])('the tax of %s', (_, month, salary, soFar, expected) => {
  const yearStart = fyStartMonth(month)
  expect(yearStart).toBe('2025-07')
  expect(suggestMonthTds(salary, { month, yearStart, soFar }, taxRulesFor(month))).toMatchObject(expected)
})

test('never more is withheld than the month pays', () => {
  // No payments left counts as one, so the whole 24,000 would fall due now; the pay of 1,500 caps
  // it while the year's figure stays.
  const income = { gross: 960_000, paid: 0, left: 0, pay: 1_500 }
  expect(monthTdsFromYear(income, of25)).toEqual({ month: 1_500, year: 24_000 })
})

test('a slip shows what is taxable of one month, with a twelfth of the most that is exempt', () => {
  // A third of 80,000 is 26,667, below the monthly cap of 41,667, so 53,333 is taxable. A third of
  // 2,00,000 would exceed the cap, so only 41,667 comes off.
  expect([80_000, 200_000].map(gross => taxableAfterExemption(gross, of25, 1))).toEqual([53_333, 158_333])
})

// 60,000 a month leaves 4,80,000 taxable: 30,000 above what is free in 2027-28, where the minimum is more than 10% of it
test.each([
  ['2026-27', 720_000, 8_000],
  ['2027-28', 720_000, 5_000],
  ['2028-29', 960_000, 19_000],
  ['2029-30', 720_000, 0],
  // 3,05,00,000 taxable: 6,90,000 and 30% of 2,63,50,000 up to three crore, then 35%
  ['2027-28', 31_000_000, 8_770_000],
])('in %s a year of %i is taxed with %i', (fy, gross, tax) => {
  const rules = taxRulesForYear(fy)
  expect(yearSalaryTax({ gross }, rules).tax).toBeCloseTo(tax, 2)
  // An undefined `assumed` means the year has rules of its own and borrowed none.
  expect([rules.assumed, rules.sources.length]).toEqual([undefined, 3])
})

test('a year without rules goes by the last that has some, and takes what the company changed', () => {
  expect(taxRulesFor('2030-08')).toMatchObject({
    fy: '2030-31',
    from: '2030-07-01',
    to: '2031-06-30',
    assumed: true,
  })
  expect(taxRulesFor('2030-08').thresholds).toEqual(taxRulesForYear('2029-30').thresholds)
  // Borrowing works backwards too: 2024-25 gets the slabs of 2025-26.
  expect(taxRulesFor('2024-12')).toMatchObject({ fy: '2024-25', slabs: of25.slabs, assumed: true })

  const edit = { fy: '2025-26', thresholds: { ...of25.thresholds, general: 360_000 }, slabs: [] }
  // Without `editedAt` an edit is ignored, even though its threshold differs.
  expect(taxRulesFor('2026-06', [edit])).toEqual(of25)
  const edited = taxRulesFor('2026-06', [
    { ...edit, editedAt: '2025-12-01T10:00:00+06:00', editedBy: 'Ayesha' },
  ])
  // The edit's empty `slabs` leaves the year's own slabs in place.
  expect(edited).toMatchObject({ thresholds: { general: 360_000 }, slabs: of25.slabs, editedBy: 'Ayesha' })
  // Writing to an edited result must not reach the next lookup without edits.
  edited.thresholds.general = 1
  expect(taxRulesFor('2026-06')).toEqual(of25)
})

// Checks run in a fixed order and the first problem wins. In the last row the employer's 3,000
// lifts the gross to 48,000, so 47,000 tax passes that check but exceeds the 45,000 cash.
test.each<[string, SalaryLine, boolean]>([
  ['', line(), true],
  ['Add the name.', line({}, { name: ' ' }), false],
  ['TIN has 4 digits, needs 12.', line({}, { tin: '12-34' }), false],
  ['', line({}, { tin: '•••• 9012' }), false],
  ['', line(undefined, { tin: '' }), false],
  [
    'Add the 12-digit TIN (everyone is declared in eTDS, at 0 if no TDS).',
    line(undefined, { tin: '' }),
    true,
  ],
  ['House rent is not a number.', line({ hra: '12x' }), false],
  ['Medical is negative.', line({ med: '-1' }), false],
  ['Every amount is 0.', line({}), true],
  ['Tax is more than the pay.', line({ basic: 10 }, { tax: 11 }), false],
  ['A deduction is not a number.', line(undefined, { loan: 'some' }), false],
  [
    'Tax and deductions are more than the cash pay.',
    line({ basic: 30_000, hra: 15_000, pf: 3_000 }, { tax: 47_000 }),
    false,
  ],
])('a line says "%s"', (problem, salary, strict) => expect(checkSalaryLine(salary, { strict })).toBe(problem))

test('amounts read as people type them', () => {
  expect(['৳ 1,20,000', '', '১২০.৫', '-5', '.5'].map(parseAmount)).toEqual([120_000, 0, 120.5, -5, 0.5])
  // `Number` alone would accept "0x10" and "1e9"; the pattern in `parseAmount` turns them away
  // first.
  expect(['12x', '1.2.3', '0x10', '-', '1e9'].map(parseAmount)).toEqual(Array(5).fill(Number.NaN))
  // The employer's `pf` isn't cash: 30,000 less 500, 1,500 and 1,000 leaves 27,000.
  expect(netPay(line({ basic: '30,000', pf: 3_000 }, { tax: 500, employeePf: 1_500, loan: '1,000' }))).toBe(
    27_000,
  )
})
