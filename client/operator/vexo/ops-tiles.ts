/*
 * Turns the totals of a report into the row of figures above the charts, and declares the props
 * that the charts share. Without costs only the number of questions is left. The web research tile
 * comes in only when the report says that the web is searched.
 */
import type { VexoOpsReport } from '../../../model/operator/vexo'
import { pluralWord } from '../../../model/words'
import { formatTokens, formatUsd } from '../../assistant'
import type { StatTile } from '../../ui/charts/stat-tiles'
import type { OpsView } from './use-vexo-ops'

/** What the charts of one view share. */
export interface OpsChartProps {
  report: VexoOpsReport
  /** "This month" */
  span: string
  /** "all companies" */
  scope: string
  /** a model answers: without one nothing is spent */
  costs: boolean
  /** a month, all companies together, as it is typed */
  mostSearches: number
}

/**
 * An empty company means all of them. A chosen company that the report doesn't list is called "one
 * company".
 */
export const scopeOf = ({ all }: VexoOpsReport, { company }: OpsView) =>
  company ? (all.find(({ id }) => id === company)?.name ?? 'one company') : 'all companies'

export function opsTiles({ report, span, scope, costs, mostSearches }: OpsChartProps): StatTile[] {
  // These totals belong to the dates in view, which `span` names. `report.thisMonth` is separate,
  // as the limit on searches is counted by the month whatever dates are chosen.
  const { usd, questions, calls, companies, people, input, output, fallbacks, errors, searches } =
    report.month
  // Built ahead because it is the only tile without costs and the second one with them.
  const asked: StatTile = {
    label: 'Questions',
    value: questions.toLocaleString(),
    sub: `${counted(companies, 'company', 'companies')} · ${counted(people, 'person', 'people')}`,
  }
  if (!costs) return [asked]
  // Averages need at least one question. With $90, 9 questions and 18 calls, a question costs $10
  // and takes "2.0 calls of a model each"; with none, the tile shows a dash. Errors turn to the
  // warning tone from 21 on, not at 20.
  return [
    { label: `Spent · ${span}`.toLowerCase(), value: formatUsd(usd), sub: scope },
    asked,
    {
      label: 'Per question',
      value: questions ? formatUsd(usd / questions) : '–',
      sub: questions ? `${(calls / questions).toFixed(1)} calls of a model each` : 'no questions yet',
      info: "What one question costs on average, at the providers' list prices. One question can take several calls of a model.",
    },
    {
      label: 'Tokens',
      value: formatTokens(input + output),
      sub: `${formatTokens(input)} in · ${formatTokens(output)} out`,
    },
    ...(report.searchesWeb
      ? [
          {
            label: 'Web research',
            value: searches.toLocaleString(),
            sub: `${report.thisMonth.searches.toLocaleString()} of ${mostSearches.toLocaleString()} this month`,
            info: 'What models looked up on the web. Vexo stops at the limit below.',
          },
        ]
      : []),
    {
      label: 'Fell back',
      value: fallbacks.toLocaleString(),
      sub: 'to the backup model',
      info: 'The main model was busy or down, so Vexo used the backup.',
    },
    {
      label: 'Errors',
      value: errors.toLocaleString(),
      sub: 'model calls that failed',
      ...(errors > 20 && { tone: 'warn' }),
    },
  ]
}

/**
 * The number is grouped as the reader's locale does it, and the word is chosen from the plain
 * count.
 */
const counted = (count: number, one: string, many: string) =>
  `${count.toLocaleString()} ${pluralWord(count, one, many)}`
