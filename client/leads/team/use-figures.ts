import { type DateRange, previousRange } from '../../core/date-ranges'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

/**
 * How sales went in a period, of one person or of all whom the reader sees. Figures of another period stand until these
 * are there: `shown` is theirs.
 */
export function useFigures(range: DateRange, person?: string) {
  const { from, to, preset } = range
  const earlier = previousRange(range)
  const asked = {
    ...{ from, to },
    ...(person && { person }),
    // nothing lies before all time
    ...(preset !== 'all' && { before: { from: earlier.from, to: earlier.to } }),
  }
  const key = JSON.stringify(asked)
  const { data, error, reload } = useLoaded(
    async () => ({ shown: range, figures: await rpc('leads.figures.get', asked) }),
    [key],
    { seenAs: `leads.figures.${key}` },
  )
  return { figures: data?.figures, shown: data?.shown ?? range, error, reload }
}
