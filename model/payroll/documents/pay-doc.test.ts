/*
 * Runs payDocPages on one employee's pay and looks for sentences and figures in what comes back.
 * Cases start from INPUT, mostly through write, which swaps in another order, other months or
 * another profile, and textOf turns the paper into plain lines to search. INPUT is shared, so
 * changes are spread into new objects and never made in place. The last test checks the challan
 * functions by themselves.
 */
import { expect, test } from 'vitest'
import type { LetterCompany } from '../../letters/letter'
import type { Block, Paper } from '../../papers/paper'
import type { PayDocOrder } from '../pay-documents'
import type { PayProfile } from '../pay-profile'
import type { Challan, PayRow } from '../pay-year'
import { PAY_HEADS } from '../salary-line'
import { taxRulesForYear } from '../tax-rules'
import { checkChallans, cleanChallan } from './challans'
import { payDocPages } from './pay-doc'
import type { PayDocInput } from './pay-doc-input'

/**
 * Sets each head of PAY_HEADS to 0 first, so that sums over heads meet no missing amount; the cast
 * is needed because Object.fromEntries forgets the keys.
 */
const amounts = (some: Partial<PayRow['amounts']>) =>
  ({ ...Object.fromEntries(Object.keys(PAY_HEADS).map(head => [head, 0])), ...some }) as PayRow['amounts']

/**
 * The total of 60,000 is basic, rent and PF together and does not follow some, so a case where the
 * total counts sets its own.
 */
const row = (m: string, tax: number, some: Partial<PayRow['amounts']> = {}): PayRow => ({
  ...{ id: 'EMP-0007', m, name: 'Rahima Begum', tin: '', tax, employeePf: 1000, loan: 0 },
  ...{ total: 60_000, amounts: amounts({ basic: 40_000, hra: 15_000, pf: 5000, ...some }) },
})

/**
 * Only July's tax has a challan. September's 700 has none and August deducted nothing, so exactly
 * one deposit is open.
 */
const INPUT: PayDocInput = {
  order: {
    kind: 'slip',
    id: 'EMP-0007',
    per: '2026-09',
    paid: '2026-10-01',
    date: '2026-10-02',
    seal: true,
    to: '',
    pur: '',
  },
  profile: {
    ...{
      id: 'EMP-0007',
      name: 'Rahima Begum',
      tin: '123456789012',
      designation: 'Accountant',
      staffId: '',
      start: '2024-03',
    },
    ...{
      bank: 'City Bank, Tongi',
      account: '1501234567',
      status: 'Active',
      amounts: amounts({ basic: 40_000, hra: 15_000 }),
    },
  } as PayProfile,
  rows: [row('2026-07', 500), row('2026-08', 0), { ...row('2026-09', 700), loan: 300 }],
  unapproved: [],
  challans: { '2026-07': { no: 'C-1', date: '2026-08-10' } },
  company: {
    name: 'Padma Garments',
    legalName: 'Padma Garments Ltd.',
    address: 'Gazipur',
    reg: 'C-1',
    tin: '99',
    phone: '',
    email: 'hr@padma.example',
    website: '',
    logo: '',
  } as LetterCompany,
  rules: taxRulesForYear('2026-27'),
  letterhead: undefined,
  signers: { a: { name: 'Ayesha Rahman', role: 'Managing Director' }, b: { name: '', role: '' } },
  images: { sigA: '', sigB: '', seal: '' },
}

/**
 * The order is merged last, over that of INPUT, so changes to it belong in the first argument. A
 * refusal comes back in the same shape, its reason as the text.
 */
const write = (order: Partial<PayDocOrder>, more: Partial<PayDocInput> = {}) => {
  const pages = payDocPages({ ...INPUT, ...more, order: { ...INPUT.order, ...order } })
  return 'problem' in pages
    ? { text: pages.problem, name: '', draft: false }
    : { ...pages, text: textOf(pages.paper) }
}

/** All words of a paper, a block or a cell a line. */
function textOf({ blocks }: Pick<Paper, 'blocks'>): string {
  // Groups, columns and cells go back through textOf, and a bar joins the cells of a row, hence
  // "Gross pay | 55,000". Rules give an empty string, which the filter drops. Letterhead and
  // watermark are areas, not blocks, and are not read.
  const inside = (block: Block): string => {
    if (block.kind === 'text') return block.runs.map(({ text }) => text).join('')
    if (block.kind === 'group') return textOf(block)
    if (block.kind === 'columns') return block.columns.map(textOf).join('\n')
    if (block.kind === 'table') return block.rows.map(({ cells }) => cells.map(textOf).join(' | ')).join('\n')
    return ''
  }
  return blocks.map(inside).filter(Boolean).join('\n')
}

test('a slip adds up: cash pay less what was kept back, this month and since July', () => {
  // September has 55,000 in cash; tax 700, PF 1,000 and loan 300 leave 53,000. Since July it is
  // 1,65,000 less 1,200 of tax, 3,000 of PF and the 300.
  const { text, name } = write({})
  expect(name).toBe('Pay slip - Rahima Begum - Sep 2026')
  for (const line of [
    'Gross pay | 55,000',
    'Total deductions | 2,000',
    'Taka fifty-three thousand only',
    'Net pay | 53,000 | 1,60,500',
    // a third of 60,000 and of 1,80,000 is free
    'Taxable income (after the one-third exemption) | 40,000 | 1,20,000',
    'Employer contribution to PF | 5,000',
  ])
    expect(text).toContain(line)
  // one person signs for both
  expect(text.match(/Ayesha Rahman/g)).toHaveLength(2)
  // August has no tax in either case; only July's 500, absent from the first and present in the
  // second, changes the reason given.
  const [untaxed, taxedBefore] = [
    write({ per: '2026-08' }, { rows: [row('2026-08', 0)] }),
    write({ per: '2026-08' }),
  ]
  expect(untaxed.text).toContain('No income tax was deducted this month: the estimated income')
  expect(taxedBefore.text).toContain('No income tax was deducted this month: what earlier months deducted')
  expect(write({ per: '2026-10' }).text).toBe(
    'No salary is saved for Rahima Begum in October 2026. Save that month first.',
  )
})

test('a signed slip adds up no month that can still change, and says so', () => {
  // Without August the year to date is July's 53,500 and September's 53,000, together 1,06,500.
  const { text, draft } = write({}, { unapproved: ['2026-08'] })
  for (const words of ['Net pay | 53,000 | 1,06,500', 'isn’t approved yet are left out'])
    expect(text).toContain(words)
  expect(draft).toBe(false)
})

test('a high salary’s first slip says why its year to date has less taxable income than the month', () => {
  const july = row('2026-07', 0, { basic: 180_000, pf: 0 })
  const slipOf = (total: number) =>
    JSON.stringify(
      payDocPages({ ...INPUT, order: { ...INPUT.order, per: '2026-07' }, rows: [{ ...july, total }] }),
    )
  // a twelfth of 5,00,000 is free in a month, and a third of it all in the year
  for (const figure of ['1,58,333', '1,33,333', 'a twelfth of it']) expect(slipOf(200_000)).toContain(figure)
  // At 1,25,000 a third of the pay and a twelfth of 5,00,000 are both 41,667, so month and year
  // agree and nothing needs explaining.
  expect(slipOf(125_000)).not.toContain('a twelfth of it')
})

test('a slip counts no advance as taxable: the pay that it is kept back from is', () => {
  // The total holds the 60,000 advance. Without it 80,000 is left, of which two thirds are 53,333;
  // with a single row the year shows the same.
  const paid = { ...row('2026-09', 2000, { basic: 80_000, hra: 0, bonus: 60_000, pf: 0 }), total: 140_000 }
  const { text } = write({}, { rows: [{ ...paid, advance: 60_000 }] })
  expect(text).toContain('53,333 | 53,333')
})

/** On paper: 42,000 of July, which came to 22,000 in the end; 20,000 of June's and July's too much went off August's. */
test('what had been paid too much counts once in the year to date, and is called no loan', () => {
  const month = (m: string, basic: number, more = {}) => ({
    ...row(m, 0),
    ...{ employeePf: 0, amounts: amounts({ basic }), ...more },
  })
  // The nets are 22,000, 19,000 and 42,000, together 83,000. July's row already lacks the 20,000
  // that August kept back, so that is added again: 1,03,000. June's 3,000 belongs to the year
  // before and stays off.
  const rows = [
    month('2026-07', 22_000),
    month('2026-08', 42_000, { loan: 23_000, overpaid: { '2026-06': 3000, '2026-07': 20_000 } }),
    month('2026-09', 42_000),
  ]
  // 22,000 and 42,000 twice, without the 3,000 of last year's that this one gave back
  expect(write({}, { rows }).text).toContain('Net pay | 42,000 | 1,03,000')
  const august = write({ per: '2026-08' }, { rows }).text
  expect(august).toContain('Loan repayment | –\nPaid too much for June 2026 and July 2026 | 23,000')
})

test('no slip says that somebody was paid less than nothing', () => {
  // Cash of 3,000 less 3,001 falls one taka short; the second case, at exactly 0, still gets its
  // slip.
  const lastDays = { ...row('2026-09', 0, { basic: 3000, hra: 0 }), employeePf: 0, loan: 3001 }
  expect(write({}, { rows: [lastDays] }).text).toContain('more than the cash pay')
  expect(write({}, { rows: [{ ...lastDays, loan: 3000 }] }).text).toContain('Net pay | 0')
})

test('a certificate is an unsigned draft until every deposit is recorded', () => {
  const draft = write({ kind: 'cert', per: '2026-07' })
  expect(draft).toMatchObject({ draft: 'deposits', name: expect.stringMatching(/^DRAFT /) })
  for (const words of [
    'The deposit for 1 month is not yet recorded',
    'Unsigned draft',
    'July 2026 to September 2026',
  ])
    expect(draft.text).toContain(words)
  // A number without a date leaves the deposit open, so the same challan is tried with an empty
  // date first.
  const depositedOn = (date: string) => {
    const challans: Record<string, Challan> = { ...INPUT.challans, '2026-09': { no: 'C-2', date } }
    return write({ kind: 'cert', per: '2026-07' }, { challans })
  }
  expect(depositedOn('').draft).toBe('deposits')
  const final = depositedOn('2026-10-10')
  expect(final.draft).toBe(false)
  expect(final.text).toContain('Total tax deducted and deposited')
  expect(write({ kind: 'cert', per: '2026-07' }, { rows: [row('2026-07', 0)] }).draft).toBe(false)
})

test('a certificate counts an advance with the pay that it is kept back from, and not by itself', () => {
  // Totals of 80,000 and 60,000 make 1,40,000; less the advance it is 1,20,000. The advance was
  // the whole bonus, so no bonus line is left.
  const advanced = { ...row('2026-07', 2000, { bonus: 20_000 }), total: 80_000, advance: 20_000 }
  const { text } = write({ kind: 'cert', per: '2026-07' }, { rows: [advanced, row('2026-08', 2000)] })
  expect(text).toContain('salary advance of BDT 20,000')
  expect(text).toContain('1,20,000')
  for (const twice of ['80,000 |', '1,40,000', 'Bonus']) expect(text).not.toContain(twice)
  expect(write({ kind: 'cert', per: '2026-07' }).text).not.toContain('advance')
})

test('an employment certificate tells the usual pay, and nothing of who has left', () => {
  const { text } = write({ kind: 'emp', pur: 'a visa application' })
  expect(text).toContain('BDT 55,000 (Taka fifty-five thousand only)')
  expect(text).toContain('at the request of Rahima Begum for a visa application')
  expect(write({ kind: 'emp' }, { profile: { ...INPUT.profile, status: 'Left' } }).text).toContain(
    'marked as left',
  )
  // Both sources have to be empty: with rows left, the newest approved month would supply the
  // amounts.
  expect(
    write({ kind: 'emp' }, { profile: { ...INPUT.profile, amounts: amounts({}) }, rows: [] }).text,
  ).toContain('Add ')
})

test('a deposit can lie neither before its month nor ahead', () => {
  expect(cleanChallan({ no: ' A 1 \n\nB;  C ', date: 'soon' })).toEqual({ no: 'A 1, B, C', date: '' })
  const check = (no: string, date: string) => checkChallans([{ m: '2026-09', no, date }], '2026-10-15')
  expect(check('1', '2026-10-15')).toBe('')
  expect(check('1', '2026-08-31')).toContain('before that month')
  expect(check('1', '2026-10-16')).toContain('in the future')
  // With an empty date neither date check applies, so the check of the number is reached.
  expect(check('<b>', '')).toContain('not allowed')
})
