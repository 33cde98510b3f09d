/*
 * Draws the use of the assistant as two ranked bar charts, by company and by person, each with a
 * table of the same figures. With `costs` the bars measure dollars, otherwise questions, and both
 * the bars and their maximum have to follow that same choice. Rows are drawn in the order in which
 * the report lists them; nothing is sorted here.
 */
import { plural } from '../../../model/words'
import { formatUsd } from '../../assistant'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import type { OpsChartProps } from './ops-tiles'

/**
 * Limits the bars only. The tables list every row, and the maximum is taken over every row too.
 */
const MOST_BARS = 15

/**
 * With costs, the bar shows dollars, so the number of questions moves into the text beside it;
 * without costs the bar itself is that number. The space in "3 people" is made non-breaking, so
 * the count isn't parted from its word.
 */
export function CompaniesChart({ report: { companies }, span, costs }: OpsChartProps) {
  return (
    <ChartCard
      title="By company"
      desc={`${span}, most first`}
      table={{
        cols: ['Company', 'Spend ($)', 'Questions', 'People', 'Errors'],
        rows: companies.map(({ name, usd, calls, people, errors }) => [
          ...[name, usd.toFixed(3)],
          ...[calls, people, errors],
        ]),
      }}
    >
      <BarList
        emptyText="No company used Vexo in these days."
        max={highest(companies.map(({ usd, calls }) => (costs ? usd : calls)))}
        rows={companies.slice(0, MOST_BARS).map(({ id, name, usd, calls, people }) => ({
          ...{ key: id, label: name, ...barOf(usd, calls, costs) },
          aside: `${costs ? `${plural(calls, 'question')} · ` : ''}${plural(people, 'person', 'people').replace(' ', '\u00a0')}`,
        }))}
      />
    </ChartCard>
  )
}

/**
 * The average is worked out only where there are questions: somebody with model calls but no
 * question gets an empty cell and no "each", not a division by zero.
 */
export function PeopleChart({ report: { people }, span, scope, costs }: OpsChartProps) {
  return (
    <ChartCard
      title="By person"
      desc={`${span}, ${scope}, most first`}
      table={{
        cols: [
          ...['Person', 'Company', 'Level', 'Spend ($)', 'Questions', 'Per question ($)'],
          ...['Calls of a model', 'Tokens'],
        ],
        rows: people.map(({ name, company, role, usd, questions, calls, tokens }) => [
          ...[name, company, role, usd.toFixed(3), questions],
          ...[questions ? (usd / questions).toFixed(4) : '', calls, tokens],
        ]),
      }}
    >
      <BarList
        emptyText="Nobody used Vexo in these days."
        max={highest(people.map(({ usd, questions }) => (costs ? usd : questions)))}
        rows={people.slice(0, MOST_BARS).map(({ id, name, company, usd, questions }) => ({
          ...{ key: id, label: name, sub: company, ...barOf(usd, questions, costs) },
          ...(costs && {
            aside: `${plural(questions, 'question')}${questions ? ` · ${formatUsd(usd / questions)} each` : ''}`,
          }),
        }))}
      />
    </ChartCard>
  )
}

/**
 * Without costs there is no `display`, just the bare count as the value.
 */
const barOf = (usd: number, questions: number, costs: boolean) =>
  costs ? { value: usd, display: formatUsd(usd) } : { value: questions }

/** Fills a bar, also where all of it is less than a dollar. */
const highest = (values: number[]) => Math.max(0, ...values) || 1
