import { displayZone } from '../../core/time-zones'

/** US dollars: "$12", "$3.40", "$0.021" */
export const formatUsd = (usd: number) => `$${usd.toFixed(usd >= 10 ? 0 : usd >= 1 ? 2 : 3)}`

/** For what is compared by fractions of a cent. */
export const formatUsdFine = (usd: number) =>
  `$${usd.toFixed(usd >= 100 ? 0 : usd >= 1 ? 2 : usd >= 0.01 ? 3 : 4)}`

/** As a chart's axis says it. */
export const axisUsd = (usd: number) => `$${usd.toFixed(usd < 1 ? 2 : 0)}`

/** "1.2M", "350k", "80" */
export function formatTokens(count: number) {
  if (count >= 1_000_000) return `${(count / 1_000_000).toFixed(1)}M`
  return count >= 1000 ? `${Math.round(count / 1000)}k` : String(count)
}

/** "24 Dec, 11:05" */
export const formatWhen = (moment: string) =>
  new Date(moment).toLocaleString('en-GB', {
    day: 'numeric',
    month: 'short',
    hour: '2-digit',
    minute: '2-digit',
    timeZone: displayZone(),
  })
