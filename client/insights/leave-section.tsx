/*
 * Lays out approved leave as tiles, two charts and two lists of coming dates, all read from one
 * insights object. The charts share the order of leave.types: each byType array is matched to it
 * by position, which keeps names, colours and figures together. Clicks lead on to the calendar,
 * the leave page or a profile, depending on what was picked. Both lists are drawn by ComingUpList,
 * which gets its entries already worded by the section.
 */
import { monthYear, shortDay } from '../../model/dates'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { shortNumber, sumOf } from '../../model/numbers'
import { plural } from '../../model/words'
import { useApp } from '../core/app-context'
import { colorVar } from '../core/palette'
import { BarList } from '../ui/charts/bar-list'
import { ChartCard } from '../ui/charts/chart-card'
import { Pickable } from '../ui/charts/pickable'
import { ChartGrid, ChartSection } from '../ui/charts/report-layout'
import { StackedBars } from '../ui/charts/stacked-bars'
import { StatTiles } from '../ui/charts/stat-tiles'
import { monthTick } from './months'

/** Approved leave by kind, and what to plan for. */
export function LeaveSection({ insights }: { insights: PeopleInsights }) {
  const { go } = useApp()
  // A liability of null leaves the tile for unused earned leave out altogether, while 0 still gets
  // one. Rounding comes before the number is shortened, so 12.6 goes into shortNumber as 13.
  const { kpis, leave, coming } = insights
  // The figures in byType carry no name of their own: byType[0] belongs to types[0], byType[1] to
  // types[1]. Sorting or filtering types alone would put figures under the wrong kind of leave, in
  // both charts and both tables.
  const { types, byMonth, byTeam } = leave
  const toLeave = () => go('time.leave')
  // Column headings for both tables. They must keep the order of types, because each row spreads
  // byType right after its month or team.
  const names = types.map(({ name }) => name)
  return (
    <ChartSection
      id="i-leave"
      title="Leave"
      info="Approved leave by kind. Colours match each kind of leave everywhere in VexoKX."
    >
      <StatTiles
        items={[
          { label: 'On leave today', value: kpis.onLeaveToday, onClick: () => go('time.calendar') },
          {
            label: 'Leave waiting',
            value: kpis.pendingLeave,
            tone: kpis.pendingLeave ? 'warn' : undefined,
            // Opens the leave page with the pending status, to match what the tile counts. The
            // charts use toLeave, which passes no status.
            onClick: () => go('time.leave', { status: 'pending' }),
          },
          ...(kpis.liability === null
            ? []
            : [
                {
                  label: 'Unused earned leave',
                  value: `${shortNumber(Math.round(kpis.liability))} days`,
                  info: 'Leave that carries over (like earned leave) people still have: time off, or encashment, the company owes.',
                },
              ]),
        ]}
      />
      <ChartGrid>
        <ChartCard
          title="Days of leave each month"
          table={{
            cols: ['Month', ...names],
            rows: byMonth.map(({ month, byType }) => [monthYear(month), ...byType]),
          }}
        >
          <StackedBars
            height={240}
            labels={byMonth.map(({ month }) => monthTick(month))}
            emptyText="No leave taken in this period."
            onPick={toLeave}
            series={types.map(({ name, color }, place) => ({
              name,
              color: colorVar(color),
              values: byMonth.map(({ byType }) => byType[place]),
            }))}
          />
        </ChartCard>
        <ChartCard
          title="Leave by team"
          desc="Always the last 12 months"
          table={{ cols: ['Team', ...names], rows: byTeam.map(({ team, byType }) => [team, ...byType]) }}
        >
          <BarList
            emptyText="No leave taken yet."
            segments={types.map(({ name, color }) => ({ name, color: colorVar(color) }))}
            rows={byTeam.map(({ team, byType }) => ({
              key: team,
              label: team,
              value: byType,
              display: `${shortNumber(sumOf(byType))} d`,
              onClick: toLeave,
            }))}
          />
        </ChartCard>
      </ChartGrid>
      <ChartGrid>
        <ComingUpList
          title="Probation ending in 30 days"
          empty="Nobody's probation ends soon."
          entries={coming.probation.map(entry => ({ ...entry, line: entry.team }))}
          onOpen={id => go('people.profile', { id })}
        />
        <ComingUpList
          title="Work anniversaries in 30 days"
          empty="No anniversaries in the next 30 days."
          entries={coming.anniversaries.map(entry => ({
            ...entry,
            line: `${plural(entry.years, 'year')} · ${entry.team}`,
          }))}
        />
      </ChartGrid>
    </ChartSection>
  )
}

/**
 * What one list needs, whatever the dates in it are about. The caller prepares the second line of
 * text, so probation can show just the team and anniversaries the years and the team.
 */
interface ComingUpListProps {
  title: string
  empty: string
  /**
   * personId is the React key of the row, so a person may stand in a list only once. The order
   * given is the order shown.
   */
  entries: { personId: string; name: string; line: string; day: string }[]
  /**
   * Gets the personId of the picked row. The anniversaries leave it out, and their rows then have
   * no click handler.
   */
  onOpen?(person: string): void
}

/**
 * Shows the empty text when there are no entries; the list element below it is rendered either
 * way, then without rows. The handler is wrapped only if onOpen exists, so that Pickable receives
 * undefined rather than a function that does nothing.
 */
function ComingUpList({ title, empty, entries, onOpen }: ComingUpListProps) {
  return (
    <ChartCard title={title}>
      {entries.length === 0 && <p className="text-muted text-sm">{empty}</p>}
      <ul className="divide-y divide-line">
        {entries.map(({ personId, name, line, day }) => (
          <li key={personId} className="text-sm">
            <Pickable
              onClick={onOpen && (() => onOpen(personId))}
              className="flex w-full items-center justify-between gap-4 py-2"
            >
              <span className="min-w-0">
                <span className="block truncate font-medium">{name}</span>
                <span className="block truncate text-compact text-muted">{line}</span>
              </span>
              <span className="num shrink-0 text-muted">{shortDay(day, true)}</span>
            </Pickable>
          </li>
        ))}
      </ul>
    </ChartCard>
  )
}
