import { hoursText } from '../hours-words'

type Pair = [recent: number | null, before: number | null]

/** How the last three months compare with the three before; nothing without both. */
export function trendText([recent, before]: Pair, unit: 'points' | 'minutes') {
  if (recent === null || before === null) return undefined
  const change = recent - before
  if (Math.abs(change) < 0.5) return 'steady on the 3 months before'
  const amount = unit === 'points' ? `${Math.abs(Math.round(change))} pts` : hoursText(Math.abs(change))
  return `${change > 0 ? 'up' : 'down'} ${amount} on the 3 months before`
}
