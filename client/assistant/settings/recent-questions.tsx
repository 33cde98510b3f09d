/*
 * Lists questions in a card, with the first ten on screen and all of them in the card's table.
 * Rows are neither filtered nor sorted here, so the description has to fit what the caller passes.
 * With the company flag on, list and table also name the company.
 */
import type { RecentQuestion } from '../../../model/assistant/settings'
import { plural } from '../../../model/words'
import { ChartCard } from '../../ui/charts/chart-card'
import { mergeClasses } from '../../ui/merge-classes'
import { formatUsd, formatWhen } from './formats'

interface RecentQuestionsProps {
  /**
   * Expected newest first, since the list cuts off after ten.
   */
  rows: RecentQuestion[]
  /** names the company of each */
  company?: boolean
  /**
   * Needed when the rows cover other dates than the default text says.
   */
  desc?: string
}

/**
 * The table rounds to whole seconds, so 1499 ms reads 1 and 400 ms reads 0. A row without a
 * company still gets an empty cell under that heading, or the cells after it would shift by one
 * column.
 */
export function RecentQuestions({
  rows,
  company = false,
  desc = 'Last 14 days, newest first',
}: RecentQuestionsProps) {
  return (
    <ChartCard
      title="Recent questions"
      desc={desc}
      table={{
        cols: ['When', 'Person', ...(company ? ['Company'] : []), 'Kind', 'Spend ($)', 'Steps', 'Seconds'],
        rows: rows.map(row => [
          ...[formatWhen(row.at), row.name, ...(company ? [row.company ?? ''] : []), row.kind],
          ...[row.usd.toFixed(4), row.calls, Math.round(row.ms / 1000)],
        ]),
      }}
    >
      {rows.length ? (
        <ul className="text-sm">
          {rows.slice(0, 10).map(row => (
            <li
              key={row.id}
              className="flex items-center gap-3 border-line border-t py-2 first:border-t-0 first:pt-0"
            >
              <span className="min-w-0 grow">
                <span className="block truncate">
                  <b className="font-semibold">{row.name}</b>
                  {company && row.company && <span className="text-faint"> · {row.company}</span>}
                </span>
                <span className="num block text-muted text-xs">
                  {formatWhen(row.at)} ·{' '}
                  {row.kind === 'explain' ? 'chart overview' : plural(row.calls, 'step')}
                </span>
              </span>
              <span className={mergeClasses('num', weightOf(row.usd))}>{formatUsd(row.usd)}</span>
            </li>
          ))}
        </ul>
      ) : (
        <p className="py-6 text-center text-compact text-faint">No questions in the last 14 days.</p>
      )}
    </ChartCard>
  )
}

/** What costs more stands out. */
const weightOf = (usd: number) => (usd >= 0.05 ? 'font-semibold' : usd >= 0.02 ? 'font-medium' : 'text-muted')
