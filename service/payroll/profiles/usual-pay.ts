import { headsOf } from '../../../model/payroll/graded-pay'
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
