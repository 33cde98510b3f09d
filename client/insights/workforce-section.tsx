/*
 * Draws the make-up of the workforce: headcount over time, joining and leaving, then teams, tenure
 * and the mix of employment types and genders. Everything is read from one insights object, and
 * the monthly headcount array feeds both the line and its table. The lists of counted groups go
 * through two helpers, tableOf for the card's table and Mix for a share bar. Grades come last and
 * only if somebody has one.
 */
import { monthYear } from '../../model/dates'
import type { Counted, PeopleInsights } from '../../model/insights/people-insights'
import { useApp } from '../core/app-context'
import { BarList } from '../ui/charts/bar-list'
import { ChartCard } from '../ui/charts/chart-card'
import { ordinalColor, seriesColor } from '../ui/charts/colors'
import { LineChart } from '../ui/charts/line-chart'
import { ChartGrid, ChartSection } from '../ui/charts/report-layout'
import { ShareBar } from '../ui/charts/share-bar'
import { changeText } from './findings'
import { GradesChart } from './grades-chart'
import { JoinLeaveChart } from './join-leave-chart'
import { monthTick } from './months'

/** Who works here, how it changed, and how long people stay. */
export function WorkforceSection({ insights }: { insights: PeopleInsights }) {
  const { go } = useApp()
  // Two headcounts are in play: the array with one entry for each month, and kpis.headcount, a
  // single figure that changeText gets beside it. The number of months appears only in the
  // description. Tenure must keep its order, because ordinalColor picks each shade from the place
  // in the list and the list's length. Grades can be missing or have nobody graded, and both cases
  // leave the chart out.
  const { headcount, months, kpis, byTeam, tenure, byType, byGender, grades } = insights
  return (
    <ChartSection
      id="i-workforce"
      title="Workforce"
      info="Who works here, how it changed, and how long people stay."
    >
      <ChartGrid>
        <ChartCard
          title="Headcount"
          desc={`${changeText(headcount, kpis.headcount)} over ${months} months`}
          table={{
            cols: ['Month', 'People', 'Joined', 'Left'],
            rows: headcount.map(month => [monthYear(month.month), month.headcount, month.joined, month.left]),
          }}
        >
          <LineChart
            area
            height={240}
            labels={headcount.map(({ month }) => monthTick(month))}
            series={[
              { name: 'People', color: seriesColor(0), values: headcount.map(month => month.headcount) },
            ]}
          />
        </ChartCard>
        <JoinLeaveChart insights={insights} />
      </ChartGrid>
      <ChartGrid cols={3}>
        <ChartCard title="By team" table={tableOf('Team', byTeam)}>
          <BarList
            rows={byTeam.map(({ label, count }) => ({
              key: label,
              label,
              value: count,
              // Each bar leads to the directory as a whole, without its team.
              onClick: () => go('people.directory'),
            }))}
          />
        </ChartCard>
        <ChartCard title="Time with the company" table={tableOf('Tenure', tenure)}>
          <BarList
            rows={tenure.map(({ label, count }, place) => ({
              key: label,
              label,
              value: count,
              color: ordinalColor(tenure.length, place),
            }))}
          />
        </ChartCard>
        <ChartCard
          title="Mix"
          desc="Employment type and gender"
          table={{
            // everybody is in both, so each adds up by itself
            cols: ['Group', 'Employment type', 'Gender'],
            rows: [
              ...byType.map(({ label, count }) => [label, count, '']),
              ...byGender.map(({ label, count }) => [label, '', count]),
            ],
          }}
        >
          <div className="grid gap-6">
            <Mix title="Employment type" counts={byType} />
            <Mix title="Gender" counts={byGender} />
            {!byType.length && !byGender.length && <p className="text-muted text-sm">Nothing to show yet.</p>}
          </div>
        </ChartCard>
      </ChartGrid>
      {grades && grades.graded > 0 && <GradesChart grades={grades} />}
    </ChartSection>
  )
}

/**
 * Turns counted groups into the two columns a card's table takes, in the order given. For example,
 * the name "Team" with a group Sales of 7 gives the headings Team and People and the row Sales, 7.
 */
const tableOf = (name: string, counts: Counted[]) => ({
  cols: [name, 'People'],
  rows: counts.map(({ label, count }) => [label, count]),
})

/**
 * One share bar under a small heading. The label is also the key of its segment, so labels within
 * one list must differ. Colours go by position and start again at the first in each bar, so the
 * same colour in the two bars doesn't link their groups.
 */
function Mix({ title, counts }: { title: string; counts: Counted[] }) {
  // An empty list leaves out its heading as well. If both lists are empty, the card shows its own
  // "Nothing to show yet." in their place.
  if (!counts.length) return null
  return (
    <div>
      <h3 className="mb-2 font-medium text-compact">{title}</h3>
      <ShareBar
        segs={counts.map(({ label, count }, place) => ({
          key: label,
          label,
          count,
          color: seriesColor(place),
        }))}
      />
    </div>
  )
}
