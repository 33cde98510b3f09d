import type { GradeCheck } from '../grades/grade-check'
import type { LinkedPay } from '../grades/linked-pay'
import type { SplitLine } from '../grades/split-salary'
import { sumOf } from '../numbers'
import { type PayHead, typedTaka } from './salary-line'

/** What somebody's grade pays them, and into which parts. */
export interface PayrollGradeLine {
  level: string
  splitName: string
  gross: number
  lines: SplitLine[]
  linked: LinkedPay
  checks: GradeCheck[]
}

/** For how many months, at most, the next salary sheet puts right what a change of pay that is dated back comes to. */
export const MONTHS_PUT_RIGHT = 12

/** The parts of a graded salary under the heads of the sheet. */
export function headsOf(lines: SplitLine[], gross: number): GradedHeads {
  const heads = { basic: 0, hra: 0, conv: 0, med: 0, oth: 0 }
  for (const { code, amount } of lines) heads[HEAD_OF[code] ?? 'oth'] += amount
  return lines.length ? heads : { ...heads, basic: gross }
}

export const GRADED_HEADS = ['basic', 'hra', 'conv', 'med', 'oth'] as const
export type GradedHeads<Amount = number> = Pick<Record<PayHead, Amount>, (typeof GRADED_HEADS)[number]>

export const gradedHeads = ({ basic, hra, conv, med, oth }: GradedHeads): GradedHeads => ({
  ...{ basic, hra, conv, med, oth },
})

/** What somebody earns in a month like any other, whatever its parts are. */
export const usualSum = (amounts: GradedHeads<string | number>) =>
  sumOf(GRADED_HEADS, head => typedTaka(amounts[head]))

const HEAD_OF: Partial<Record<string, (typeof GRADED_HEADS)[number]>> = {
  basic: 'basic',
  hra: 'hra',
  medical: 'med',
  conveyance: 'conv',
}
