/*
 * Turns a month's usage into one card per model and three charts. The list of models is filtered
 * once and passed on with colorOf, so a model keeps its colour on its card and in the charts that
 * colour by model. Each chart also hands its figures to ChartCard as table rows, with four
 * decimals for money.
 */
import type { ModelSpend, ModelUsage } from '../../../model/assistant/settings'
import { sumOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { seriesColor } from '../../ui/charts/colors'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { EmptyState } from '../../ui/states'
import { axisUsd, formatUsdFine } from './formats'
import { ModelCard } from './model-card'
import { modelLabel } from './model-label'
import { USAGE_KINDS, usageKindLabel } from './usage-kinds'

interface ModelCostsProps {
  data: ModelUsage
  /** the company's own models, or those of all companies */
  scope: 'company' | 'all'
}

export function ModelCosts({ data, scope }: ModelCostsProps) {
  // A model in use stays even at 0, so its card is there before its first spend; one used just
  // last month stays for the comparison.
  const models = data.models.filter(({ usd, prevUsd, inUse }) => usd > 0 || prevUsd > 0 || inUse)
  // When this is 0, each share is set to 0 instead of dividing by it.
  const total = sumOf(models, ({ usd }) => usd)
  // The colour goes by position in models: the third one gets seriesColor(2). A model that isn't
  // found gives -1, which is raised to 0 and so takes the first colour.
  const colorOf = (model: string) =>
    seriesColor(
      Math.max(
        0,
        models.findIndex(one => one.model === model),
      ),
    )
  const chart = { data, models, colorOf }
  return (
    <section aria-labelledby="model-costs">
      <h3 id="model-costs" className="font-semibold text-base">
        What each model costs
      </h3>
      <p className="mt-1 mb-4 max-w-[75ch] text-muted text-sm">
        {scope === 'company'
          ? 'The AI models that answered your company this month'
          : 'Every model, every company, this month'}
        , at each provider's list price in US dollars. Cost per question counts every call a question needed.
      </p>
      {models.length ? (
        <>
          <div className="grid gap-4 md:grid-cols-2">
            {models.map(one => (
              <ModelCard
                key={one.model}
                spend={one}
                share={total ? one.usd / total : 0}
                color={colorOf(one.model)}
              />
            ))}
          </div>
          <div className="mt-4 grid items-start gap-4 lg:grid-cols-2">
            <SpendPerDay {...chart} />
            <CostPerQuestion {...chart} />
            <SpendByKind {...chart} />
          </div>
        </>
      ) : (
        <EmptyState compact title="No model has been used yet this month" />
      )}
    </section>
  )
}

interface ChartProps {
  data: ModelUsage
  models: ModelSpend[]
  colorOf(model: string): string
}

const DAY = 86_400_000

function SpendPerDay({ data, models, colorOf }: ChartProps) {
  // Thirty UTC dates, oldest first: index 0 lies 29 days back and index 29 is today. They are cut
  // to the form YYYY-MM-DD, which row.day must match exactly to be counted.
  const days = Array.from({ length: 30 }, (_, index) =>
    new Date(Date.now() - (29 - index) * DAY).toISOString().slice(0, 10),
  )
  // Models without any rows get neither a series nor a table column. The others get one value for
  // each of the days, in the same order, because the table rows find them by index.
  const series = models
    .map(({ model }) => ({ model, rows: data.days.filter(row => row.model === model) }))
    .filter(({ rows }) => rows.length)
    .map(({ model, rows }) => ({
      name: modelLabel(model).name,
      color: colorOf(model),
      values: days.map(day =>
        sumOf(
          rows.filter(row => row.day === day),
          ({ usd }) => usd,
        ),
      ),
    }))
  return (
    <ChartCard
      title="Spend per day, by model"
      desc="Last 30 days, US dollars"
      table={{
        cols: ['Day', ...series.map(({ name }) => name)],
        rows: days.map((day, index) => [
          day,
          ...series.map(({ values }) => (values[index] as number).toFixed(4)),
        ]),
      }}
    >
      <StackedBars
        height={210}
        labels={days.map(day => day.slice(5))}
        series={series}
        ticksEvery={5}
        yFormat={axisUsd}
        emptyText="No spend in the last 30 days."
      />
    </ChartCard>
  )
}

function CostPerQuestion({ models, colorOf }: ChartProps) {
  // Leaving out models with no questions keeps the division defined. 1.20 dollars over 40
  // questions gives 0.03, shown as $0.030. The bars take a sorted copy, cheapest first, while the
  // table keeps the order of models.
  const answered = models
    .filter(({ questions }) => questions > 0)
    .map(one => ({ ...one, ...modelLabel(one.model), each: one.usd / one.questions }))
  return (
    <ChartCard
      title="Cost per question"
      desc="This month, lower is cheaper"
      table={{
        cols: ['Model', 'Per question ($)', 'Questions', 'Spend ($)'],
        rows: answered.map(({ name, each, questions, usd }) => [
          ...[name, each.toFixed(4)],
          ...[questions, usd.toFixed(4)],
        ]),
      }}
    >
      <BarList
        layout="stack"
        max={Math.max(...answered.map(({ each }) => each)) || 1}
        emptyText="No questions answered yet this month."
        rows={answered
          .toSorted((one, other) => one.each - other.each)
          .map(({ model, name, maker, each, questions }) => ({
            ...{ key: model, label: name, sub: maker, value: each, color: colorOf(model) },
            display: formatUsdFine(each),
            aside: plural(questions, 'question'),
          }))}
      />
    </ChartCard>
  )
}

/**
 * The place of a key in USAGE_KINDS sets the order of the segments and table columns, and through
 * it the colours.
 */
const KNOWN_KINDS = Object.keys(USAGE_KINDS)

/**
 * Colours stand for kinds here, not models, so colorOf isn't taken.
 */
function SpendByKind({ data, models }: ChartProps) {
  // one without a place in the table comes first
  const kinds = [...new Set(data.kinds.map(({ kind }) => kind))].sort(
    (one, other) => KNOWN_KINDS.indexOf(one) - KNOWN_KINDS.indexOf(other),
  )
  // One amount per kind, in the order of kinds; the segments and table headings line up with it by
  // position, so they must be built from the same list.
  const spentOn = (model: string) =>
    kinds.map(kind =>
      sumOf(
        data.kinds.filter(row => row.model === model && row.kind === kind),
        ({ usd }) => usd,
      ),
    )
  // The bars leave out models with no spend this month, which the table still lists.
  const spending = models.filter(({ usd }) => usd > 0)
  return (
    <ChartCard
      title="What the spend went on"
      desc="This month, by model"
      className="lg:col-span-2"
      table={{
        cols: ['Model', ...kinds.map(usageKindLabel)],
        rows: models.map(({ model }) => [
          modelLabel(model).name,
          ...spentOn(model).map(usd => usd.toFixed(4)),
        ]),
      }}
    >
      <BarList
        max={Math.max(...spending.map(({ usd }) => usd)) || 1}
        segments={kinds.map((kind, index) => ({ name: usageKindLabel(kind), color: seriesColor(index) }))}
        emptyText="Nothing spent yet this month."
        rows={spending.map(({ model, usd }) => ({
          ...{ key: model, label: modelLabel(model).name, value: spentOn(model) },
          display: formatUsdFine(usd),
        }))}
      />
    </ChartCard>
  )
}
