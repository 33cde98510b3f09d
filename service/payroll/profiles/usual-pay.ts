import type { SplitLine } from '../../../model/grades/split-salary'
import type { PayHead } from '../../../model/payroll/salary-line'
import { paidGradesOn } from '../../grades'
import type { ReadCall } from '../../kernel/call'
import type { StoredProfile } from './profile-records'

/** What a usual month comes to on a day: as their grade pays since its last change, unless somebody set it by hand later. */
export function usualPayOn(call: ReadCall, day: string) {
  const grades = paidGradesOn(call, day)
  return ({ person, a, paySince }: Pick<StoredProfile, 'person' | 'a' | 'paySince'>) => {
    const grade = grades.get(person)
    return grade && grade.effective > paySince ? { ...a, ...headsOf(grade.lines, grade.gross) } : a
  }
}

/** The parts of a graded salary under the heads of the sheet. */
export function headsOf(
  lines: SplitLine[],
  gross: number,
): Pick<Record<PayHead, number>, (typeof HEADS)[number]> {
  const heads = { basic: 0, hra: 0, conv: 0, med: 0, oth: 0 }
  for (const { code, amount } of lines) heads[HEAD_OF[code] ?? 'oth'] += amount
  return lines.length ? heads : { ...heads, basic: gross }
}

const HEADS = ['basic', 'hra', 'conv', 'med', 'oth'] as const
const HEAD_OF: Partial<Record<string, (typeof HEADS)[number]>> = {
  basic: 'basic',
  hra: 'hra',
  medical: 'med',
  conveyance: 'conv',
}
