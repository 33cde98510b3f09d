/*
 * Draws one bar chart per level and one per person from the same usage, each with a table of its
 * figures. The costs flag turns both from counting questions to counting dollars, in title, table
 * and bars alike. Column headings and row cells are built apart, so a change to one needs the same
 * change in the other.
 */
import type { VexoUsage } from '../../../model/assistant/settings'
import { plural } from '../../../model/words'
import { rangeLabel } from '../../core/date-ranges'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { formatUsd } from './formats'
import { LEVEL_LABELS } from './levels'
import { nobodyText } from './usage-texts'
import type { UsageView } from './use-vexo-settings'

/**
 * The view has to be the one that the usage was loaded for, as its dates are printed under the
 * title.
 */
export interface UsageChartProps {
  usage: VexoUsage
  view: UsageView
  /** bars show spend, else questions */
  costs: boolean
}

/**
 * Beside each bar stands a second figure: questions where the bar shows spend, people where it
 * shows questions.
 */
export function LevelsChart({ usage: { roles }, view, costs }: UsageChartProps) {
  return (
    <ChartCard
      title={costs ? 'Spend by level' : 'Questions by level'}
      desc={rangeLabel(view.dates)}
      table={{
        cols: ['Level', ...(costs ? ['Spend ($)'] : []), 'Questions', 'People'],
        rows: roles.map(({ role, usd, calls, people }) => [
          LEVEL_LABELS[role],
          ...(costs ? [usd.toFixed(3)] : []),
          calls,
          people,
        ]),
      }}
    >
      <BarList
        max={highest(roles, costs)}
        rows={roles.map(row => ({
          key: row.role,
          label: LEVEL_LABELS[row.role],
          ...barOf(row, costs),
          aside: costs ? plural(row.calls, 'question') : plural(row.people, 'person', 'people'),
        }))}
      />
    </ChartCard>
  )
}

/**
 * The bars stop at 12 people while the table lists all that are given. Nothing is sorted here, so
 * "most first" relies on the order of the list. Somebody with no questions gets an empty cell per
 * question instead of a division by zero; $0.30 over 4 questions gives 0.0750.
 */
export function PeopleChart({ usage: { people }, view, costs }: UsageChartProps) {
  return (
    <ChartCard
      title={costs ? 'Who spends what' : 'Who asks most'}
      desc={`${rangeLabel(view.dates)}, most first`}
      table={{
        cols: ['Person', 'Level', ...(costs ? COST_COLUMNS : ['Questions'])],
        rows: people.map(({ name, role, usd, calls, tokens }) => [
          ...[name, role],
          ...(costs ? [usd.toFixed(3), calls, calls ? (usd / calls).toFixed(4) : '', tokens] : [calls]),
        ]),
      }}
    >
      <BarList
        max={highest(people, costs)}
        emptyText={nobodyText(view)}
        rows={people.slice(0, 12).map(row => ({
          key: row.id,
          label: row.name,
          sub: LEVEL_LABELS[row.role] ?? row.role,
          ...barOf(row, costs),
          ...(costs && {
            aside: `${plural(row.calls, 'question')}${row.calls ? ` · ${formatUsd(row.usd / row.calls)} each` : ''}`,
          }),
        }))}
      />
    </ChartCard>
  )
}

/**
 * Has to match, in number and order, the four cells that PeopleChart adds to a row when costs is
 * on.
 */
const COST_COLUMNS = ['Spend ($)', 'Questions', 'Per question ($)', 'Tokens']

interface Used {
  usd: number
  calls: number
}

const barOf = ({ usd, calls }: Used, costs: boolean) =>
  costs ? { value: usd, display: formatUsd(usd) } : { value: calls }

/** Fills a bar, also where all of it is less than a dollar. */
const highest = (rows: Used[], costs: boolean) =>
  Math.max(...rows.map(({ usd, calls }) => (costs ? usd : calls))) || 1
