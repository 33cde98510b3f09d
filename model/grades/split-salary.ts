/*
 * Turns one monthly amount into a line for each part. Gross and basic are settled first, because
 * the percentages refer to one or the other; the other parts follow from these two, and a
 * remainder or the largest allowance absorbs what is left. Nothing is kept between calls, and the
 * given split is not changed.
 */
import type { PayBasis, PaySplit, SplitPart, SplitPartCode } from './framework'

/** One part of a month's pay, in whole taka. */
export interface SplitLine {
  code: SplitPartCode
  label: string
  amount: number
}

interface SplitResult {
  lines: SplitLine[]
  gross: number
  basic: number
  /** labels of parts that nobody filled in yet */
  missing: string[]
  /** the parts come to more than the gross */
  over: boolean
}

/** Divides a monthly gross, or builds one up from a basic. */
export function splitSalary(split: PaySplit, given: number | null, basis: PayBasis): SplitResult {
  const amount = Math.max(0, Math.round(given ?? 0))
  const { components } = split
  const missing = components.filter(isMissing).map(({ label }) => label)
  const basicPart = components.find(({ code }) => code === 'basic')
  if (!basicPart) return { lines: [], gross: amount, basic: 0, missing, over: false }

  const others = components.filter(part => part !== basicPart)
  const { gross, basic } = grossAndBasic(basicPart, others, amount, basis)
  // The basic stays first until the final sort, since the rounding step leaves out the first line
  // to keep the basic as it was settled.
  const lines = [{ ...lineHead(basicPart), amount: basic }]
  for (const part of others)
    if (part.rule !== 'remainder') lines.push({ ...lineHead(part), amount: amountOf(part, gross, basic) })

  let sum = lines.reduce((all, line) => all + line.amount, 0)
  let over = false
  const rest = others.find(({ rule }) => rule === 'remainder')
  if (rest) {
    over = gross < sum
    const left = Math.max(0, gross - sum)
    lines.push({ ...lineHead(rest), amount: left })
    sum += left
  } else if (Math.abs(gross - sum) <= components.length) {
    // what rounding left over belongs to the largest allowance
    const largest = lines
      .slice(1)
      .reduce<SplitLine | undefined>(
        (most, line) => (most && most.amount >= line.amount ? most : line),
        undefined,
      )
    // A percentage line is off by half a taka at most, so a gap no larger than the number of parts
    // passes as rounding, while a larger one stays visible. A basic alone has no allowance to
    // correct.
    if (largest) {
      largest.amount += gross - sum
      sum = gross
    }
  }
  const place = ({ code }: SplitLine) => components.findIndex(part => part.code === code)
  // An overrun raises the reported gross: 60,000 fixed against a gross of 50,000 returns 60,000
  // with `over` set.
  return {
    lines: lines.toSorted((one, other) => place(one) - place(other)),
    gross: Math.max(gross, sum),
    basic,
    missing,
    over: over || sum > gross,
  }
}

/**
 * A value of 0 counts as filled in; only null is missing.
 */
const isMissing = ({ rule, value }: SplitPart) => value === null && rule !== 'remainder' && rule !== 'balance'
const lineHead = ({ code, label }: SplitPart) => ({ code, label })

/** The one that is given and the other one, worked out from the parts. */
function grossAndBasic(basicPart: SplitPart, others: SplitPart[], amount: number, basis: PayBasis) {
  const sumOf = (rule: SplitPart['rule']) =>
    others.filter(part => part.rule === rule).reduce((sum, { value }) => sum + (value ?? 0), 0)
  const [ofGross, ofBasic, fixed] = [sumOf('pct_gross') / 100, sumOf('pct_basic') / 100, sumOf('fixed')]
  const { rule, value: own } = basicPart
  const value = own ?? 0
  if (basis === 'gross') {
    // Solves gross = basic + shares + fixed for the basic: 50,000 with 2,000 fixed and a part at
    // 50% of basic gives 48,000 / 1.5 = 32,000.
    const left = Math.max(0, Math.round((amount * (1 - ofGross) - fixed) / (1 + ofBasic)))
    const basic = rule === 'pct_gross' ? Math.round((amount * value) / 100) : rule === 'fixed' ? value : left
    return { gross: amount, basic }
  }
  // A basic of 30,000 at 60% of gross gives 50,000. Otherwise the same equation is solved for the
  // gross, and 0.01 keeps the divisor above zero when the other shares reach 100%.
  const gross =
    rule === 'pct_gross' && value > 0
      ? Math.round((amount * 100) / value)
      : Math.round((amount * (1 + ofBasic) + fixed) / Math.max(0.01, 1 - ofGross))
  return { gross, basic: amount }
}

function amountOf({ rule, value }: SplitPart, gross: number, basic: number) {
  const given = value ?? 0
  if (rule === 'pct_gross') return Math.round((gross * given) / 100)
  return rule === 'pct_basic' ? Math.round((basic * given) / 100) : given
}
