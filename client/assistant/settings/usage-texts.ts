/*
 * Puts usage figures into the tiles and phrases of the settings page. Totals of the picked dates
 * are kept apart from the standing against the allowance, which runs by calendar month whatever is
 * picked.
 */
import type { VexoSettingsAnswer } from '../../../model/assistant/settings'
import { percentOf } from '../../../model/numbers'
import { lowerFirst, plural } from '../../../model/words'
import { type DateRange, rangeLabel } from '../../core/date-ranges'
import type { StatTile } from '../../ui/charts/stat-tiles'
import { formatUsd } from './formats'
import { isFirstView, type UsageView } from './use-vexo-settings'

/** "this month" */
export const spanText = (dates: DateRange) => lowerFirst(rangeLabel(dates))

/**
 * With costs there are four tiles, spend first; without, three and no dollars. usage.month is the
 * total of the view, which need not be a month.
 */
export function usageTiles({ usage, company }: VexoSettingsAnswer, view: UsageView, costs: boolean) {
  const { usd, questions, threads, people, errors, fallbacks } = usage.month
  const span = spanText(view.dates)
  // With no questions there is no average to work out, so conversations are counted instead.
  const asked: StatTile = {
    label: 'Questions asked',
    value: questions.toLocaleString(),
    sub:
      costs && questions ? `${formatUsd(usd / questions)} each on average` : plural(threads, 'conversation'),
    ...(costs && {
      info: 'One question can take Vexo several steps (looking things up, then answering). Cost is counted per question.',
    }),
  }
  const users: StatTile = { label: 'People using Vexo', value: people.toLocaleString(), sub: span }
  if (!costs) return [asked, users, { label: 'Problems', value: `${errors} failed`, sub: span }]

  // Where the answer has no separate figure for this month, the view's total stands in.
  const spentNow = usage.thisMonth?.usd ?? usd
  // Capped, so $30 against $20 reads 100%. The tone below turns to warn at 70 and bad at 90: $18
  // of $20 is already bad.
  const share = Math.min(100, percentOf(spentNow, company.capUsd))
  const allowance = `${company.capUsd ? `of ${formatUsd(company.capUsd)} allowance` : 'no allowance set'} · ${share}%`
  const last = usage.lastMonth?.usd ?? 0
  const isFirst = isFirstView(view)
  const spent: StatTile = {
    label: isFirst ? 'Spent this month' : `Spent · ${span}`,
    value: formatUsd(usd),
    sub: isFirst
      ? `${allowance}${last > 0 ? ` · last month ${formatUsd(last)}` : ''}`
      : `this month ${formatUsd(spentNow)} ${allowance}`,
    info: isFirst
      ? "At the model's list price, in US dollars."
      : "At the model's list price, in US dollars, for the dates, level and person picked above. The allowance runs by calendar month.",
    ...(share >= 70 && { tone: share >= 90 ? 'bad' : 'warn' }),
  }
  const problems: StatTile = {
    label: 'Problems',
    value: `${errors} failed`,
    sub: `${fallbacks} switched to the backup model`,
    info: 'When the main model is busy, Vexo switches to a lighter one so work carries on.',
  }
  return [spent, asked, users, problems]
}

/**
 * Today and yesterday read without "in"; other spans get it.
 */
export function nobodyText({ dates }: UsageView) {
  const span = spanText(dates)
  if (dates.preset === 'all') return 'Nobody used Vexo yet.'
  return `Nobody used Vexo ${['today', 'yesterday'].includes(dates.preset) ? span : `in ${span}`}.`
}
