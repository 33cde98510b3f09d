/*
 * Draws the people on each grade level as bars, with a table beside them. Whether pay appears is
 * decided once, in seesPay, and the table's column, the description and the bar texts keep to it.
 */
import { codeAndTitle } from '../../model/grades/levels'
import type { GradeInsights } from '../../model/insights/people-insights'
import { useApp } from '../core/app-context'
import { gradeColour, levelStrength } from '../grades'
import { BarList } from '../ui/charts/bar-list'
import { ChartCard } from '../ui/charts/chart-card'

/** How many are on each level, and for whoever sees pay, where it lies in the bands. */
export function GradesChart({ grades }: { grades: GradeInsights }) {
  const { go } = useApp()
  const { framework, ungraded, compa, levels } = grades
  // Undefined means the viewer gets no pay figures, so the pay column is left out. Null still
  // counts as seeing pay: the column stays, but the sentence about midpoints is dropped.
  const seesPay = compa !== undefined
  return (
    <ChartCard
      title="By grade"
      desc={[
        framework + (ungraded ? `, ${ungraded} without a grade` : ''),
        compa != null && `Pay sits at ${compa}% of band midpoints`,
      ]
        .filter(Boolean)
        .join('. ')}
      table={{
        cols: ['Level', 'Track', 'People', ...(seesPay ? ['Pay vs midpoint (%)'] : [])],
        rows: levels.map(level => [
          codeAndTitle(level.level, level.title),
          level.track,
          level.people,
          ...(seesPay ? [level.compa ?? ''] : []),
        ]),
      }}
    >
      <BarList
        rows={levels.map(level => ({
          key: level.level,
          label: codeAndTitle(level.level, level.title),
          value: level.people,
          display: level.people + (seesPay && level.compa != null ? `, ${level.compa}% of mid` : ''),
          color: gradeColour(level.tone, Math.min(1, levelStrength(level.rank, level.of) + 0.2)),
          // The same page opens from any bar; the level isn't passed along.
          onClick: () => go('people.grades'),
        }))}
      />
    </ChartCard>
  )
}
