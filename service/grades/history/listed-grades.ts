/*
 * Builds a lookup from a person to the grade shown in their row: current grades, ladders and the
 * caller's rights are fetched once, and each row is answered from them.
 */
import { levelTitle } from '../../../model/grades/levels'
import type { ListedGrade } from '../../../model/grades/person-grade'
import type { ReadCall } from '../../kernel/call'
import { ladders } from '../frameworks/frameworks'
import { gradeRightsOver } from '../rights'
import { gradesNow } from './entries'

/** People's grades for their rows in lists, as far as the caller may know them. */
export function listedGrades(call: ReadCall) {
  const grades = gradesNow(call)
  const { levels } = ladders(call)
  const rightsOver = gradeRightsOver(call)
  return (person: string): ListedGrade | undefined => {
    const found = levels.get(grades.get(person)?.level ?? '')
    // Without the right to see it, a grade looks the same as none.
    if (!found || !rightsOver(person).see) return undefined
    const { level, track, rank, of, tone } = found
    return { level: level.code, title: levelTitle(level), track: track.name, rank, of, tone }
  }
}
