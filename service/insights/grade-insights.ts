/*
 * Counts people by the level of their grade in the current framework, and sets their pay against
 * the middle of the bands. The same helper gives that ratio for everybody graded and for a single
 * level. Without a framework there are no insights.
 */
import { levelTitle, rangeOf } from '../../model/grades/levels'
import { groupBy } from '../../model/group-by'
import type { GradeInsights } from '../../model/insights/people-insights'
import { percentOf, sumOf } from '../../model/numbers'
import { currentFramework, gradesNow, isGradeAdmin, ladders } from '../grades'
import type { ReadCall } from '../kernel/call'

interface Paid {
  /** on the basis of their level's band */
  pay: number
  /**
   * The middle of the same band, in the same terms as pay
   */
  midpoint: number
}

/** People by level; how their pay stands to the middle of the bands is told to those who see pay. */
export function gradeInsights(call: ReadCall, people: readonly { id: string }[]): GradeInsights | undefined {
  const framework = currentFramework(call)
  if (!framework) return undefined
  const grades = gradesNow(call)
  const { levels } = ladders(call)
  const graded = people.flatMap(({ id }) => grades.get(id) ?? [])
  const paid = (list: typeof graded) =>
    list.flatMap((grade): Paid | [] => {
      const { pay } = levels.get(grade.level)?.level ?? {}
      // The band names the basis it is meant for, and the pay compared has to be the one on that
      // basis.
      const amount = pay && grade[pay.basis]
      const { min, max } = pay ? rangeOf(pay) : { min: null, max: null }
      // Without a middle of its own, a band from 20,000 to 30,000 has 25,000; if either end is
      // missing, the person is left out of the ratio.
      const midpoint = pay?.mid ?? (min && max && (min + max) / 2)
      return amount && midpoint ? { pay: amount, midpoint } : []
    })
  // A ratio of sums, not a mean of ratios: pay of 18,000 and 33,000 against 20,000 and 30,000
  // gives 102. Without the right to see pay the field is absent; null means that no pay could be
  // compared.
  const compa = (list: typeof graded) => {
    if (!isGradeAdmin(call)) return {}
    const known = paid(list)
    return {
      compa: known.length
        ? percentOf(
            sumOf(known, one => one.pay),
            sumOf(known, one => one.midpoint),
          )
        : null,
    }
  }
  return {
    framework: framework.name,
    graded: graded.length,
    ungraded: people.length - graded.length,
    ...compa(graded),
    levels: [...groupBy(graded, ({ level }) => level)]
      .flatMap(([id, list]) => {
        const found = levels.get(id)
        if (!found) return []
        const { level, track, rank, of, tone } = found
        const place = { track: track.name, tone, rank, of }
        return { level: level.code, title: levelTitle(level), ...place, people: list.length, ...compa(list) }
      })
      .sort((one, other) => one.tone - other.tone || other.rank - one.rank),
  }
}
