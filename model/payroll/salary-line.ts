import { digitsOnly, latinDigits } from '../bangla-digits'
import { sumOf } from '../numbers'

/** One person's pay for one month; amounts as typed until they are saved. */
export interface SalaryLine {
  /** the person's; empty for somebody who isn't tied to anyone yet */
  id: string
  /** as it goes to the tax return */
  name: string
  /** 12 digits, or hidden behind "•" */
  tin: string
  amounts: Record<PayHead, Typed>
  /** withheld */
  tax: Typed
  /** their remark in the eTDS file */
  comment: string
  /** their own income free of tax; empty means the general one */
  threshold: Typed
  /** invested, for the rebate */
  invested: Typed
  /** the month they joined, within the income year; else empty */
  start: string
  /** the own provident fund contribution withheld */
  employeePf: Typed
  /** the loan repayment withheld */
  loan: Typed
  /** what the bonus is made of */
  bonusSplit: Partial<Record<BonusKind, Typed>>
}

type Typed = string | number

/** In the order of the sheet; what doesn't reach the person in cash is income all the same. */
export const PAY_HEADS = {
  basic: { label: 'Basic pay', etds: 'Basic Pay', cash: true },
  bonus: {
    label: 'Bonus, arrear, leave, overtime',
    etds: 'Bonus, Arrear, Advance, Leave, Overtime',
    cash: true,
  },
  hra: { label: 'House rent', etds: 'House Rent Allowance', cash: true },
  conv: { label: 'Conveyance', etds: 'Conveyance Allowance', cash: true },
  med: { label: 'Medical', etds: 'Medical Allowance', cash: true },
  oth: { label: 'Other allowances', etds: 'Other Allowances', cash: true },
  nacc: {
    label: 'Accommodation (non-cash)',
    etds: 'Value of Non-cash Benefits: Accommodation',
    cash: false,
  },
  nconv: { label: 'Conveyance (non-cash)', etds: 'Value of Non-cash Benefits: Conveyance', cash: false },
  noth: { label: 'Other non-cash benefits', etds: 'Value of Non-cash Benefits: Other', cash: false },
  pf: { label: 'Employer PF contribution', etds: "Employer's Contribution to RPF/GF/PF", cash: false },
  np: { label: 'Others (non-perquisite)', etds: 'Others (Non-perquisite)', cash: true },
} as const
export type PayHead = keyof typeof PAY_HEADS

const HEADS = Object.entries(PAY_HEADS) as [PayHead, (typeof PAY_HEADS)[PayHead]][]
export const PAY_HEAD_KEYS = HEADS.map(([head]) => head)

export const ofEachHead = <Value>(get: (head: PayHead) => Value) =>
  Object.fromEntries(PAY_HEAD_KEYS.map(head => [head, get(head)])) as Record<PayHead, Value>

export const BONUS_KINDS = {
  fest: { label: 'Festival bonus', hint: 'Eid, Puja or another festival bonus' },
  perf: { label: 'Performance bonus', hint: 'A bonus for results' },
  comm: { label: 'Commission', hint: 'Sales commission paid with salary' },
  other: {
    label: 'Arrear, leave pay or overtime',
    hint: 'Pay owed from earlier, leave encashment or overtime',
  },
  adv: { label: 'Salary advance', hint: 'Money paid ahead of salary, to be recovered later' },
} as const
export type BonusKind = keyof typeof BONUS_KINDS

/** "৳ 1,20,000" is 120000 and nothing is 0; what is no amount is not a number. */
export function parseAmount(typed: Typed) {
  if (typeof typed === 'number') return typed
  const text = latinDigits(typed).replaceAll(/[,৳\s]/g, '')
  return /^[+-]?(\d+\.?\d*|\.\d+)?$/.test(text) && !/^[+-]$/.test(text) ? Number(text) : Number.NaN
}

/** In whole taka; what can't be read counts as nothing. */
export const typedTaka = (typed: Typed) => Math.round(parseAmount(typed)) || 0

/** Everything that is income from salary, in cash or not. */
export const grossPay = ({ amounts }: Pick<SalaryLine, 'amounts'>) =>
  sumOf(HEADS, ([head]) => typedTaka(amounts[head]))

export const cashPay = ({ amounts }: Pick<SalaryLine, 'amounts'>) =>
  sumOf(HEADS, ([head, { cash }]) => (cash ? typedTaka(amounts[head]) : 0))

/** Part of the bonus, and income only with the pay that it is kept back from. */
export const advanceIn = ({ amounts, bonusSplit }: Pick<SalaryLine, 'amounts' | 'bonusSplit'>) =>
  Math.max(0, Math.min(typedTaka(amounts.bonus), typedTaka(bonusSplit.adv ?? 0)))

/** What somebody is taxed on: with commission that they have already, which is no part of the line's pay. */
export const incomeIn = (line: Pick<SalaryLine, 'amounts' | 'bonusSplit'> & PaidApart) =>
  grossPay(line) - advanceIn(line) + apartIn(line)

/** The bonus that an eTDS file tells of: without an advance, and with commission that they have already. */
export const declaredBonus = (line: Parameters<typeof incomeIn>[0]) =>
  typedTaka(line.amounts.bonus) + incomeIn(line) - grossPay(line)

export interface PaidApart {
  paidApart?: { amount: number } | undefined
}

export const apartIn = ({ paidApart }: PaidApart) => paidApart?.amount ?? 0

/** What reaches the person. */
export const netPay = (line: Pick<SalaryLine, 'amounts' | 'tax' | 'employeePf' | 'loan'>) =>
  cashPay(line) - withheld(line)

const withheld = ({ tax, employeePf, loan }: Pick<SalaryLine, 'tax' | 'employeePf' | 'loan'>) =>
  sumOf([tax, employeePf, loan], typedTaka)

/** The first thing wrong with a line, or nothing; what goes into an eTDS file also needs a TIN and an amount. */
export function checkSalaryLine(
  line: Pick<SalaryLine, 'name' | 'tin' | 'amounts' | 'tax' | 'employeePf' | 'loan'> & PaidApart,
  { strict = false } = {},
) {
  if (!line.name.trim()) return 'Add the name.'
  const digits = digitsOnly(line.tin).length
  if (!isMasked(line.tin)) {
    if (digits && digits !== 12) return `TIN has ${digits} digits, needs 12.`
    if (strict && !digits) return 'Add the 12-digit TIN (everyone is declared in eTDS, at 0 if no TDS).'
  }
  for (const [head, { label }] of HEADS) {
    const amount = parseAmount(line.amounts[head])
    if (Number.isNaN(amount)) return `${label} is not a number.`
    if (amount < 0) return `${label} is negative.`
  }
  if (!isAmount(line.tax)) return 'Tax deducted is not a number.'
  const gross = grossPay(line)
  if (strict && !gross && !apartIn(line)) return 'Every amount is 0.'
  if (typedTaka(line.tax) > gross) return 'Tax is more than the pay.'
  if (!isAmount(line.employeePf) || !isAmount(line.loan)) return 'A deduction is not a number.'
  if (withheld(line) > cashPay(line)) return 'Tax and deductions are more than the cash pay.'
  return ''
}

const isAmount = (typed: Typed) => parseAmount(typed) >= 0

export const isMasked = (text: string) => text.trim().startsWith('•')

/** As it is sent and shown: hidden, or its digits. */
export const tinForSave = (tin: string) => (isMasked(tin) ? tin.trim() : digitsOnly(tin))
