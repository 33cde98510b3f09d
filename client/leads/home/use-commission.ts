import type { DateRange } from '../../core/date-ranges'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

/** What sellers earned in a period, as far as the reader may see it; that of another stands until it is there. */
export function useCommission(range: DateRange) {
  const { from, to } = range
  const { data, error } = useLoaded(
    async () => ({ shown: range, commission: await rpc('leads.commission', { from, to }) }),
    [from, to],
    { seenAs: `home.commission.${from}.${to}` },
  )
  return { commission: data?.commission, shown: data?.shown ?? range, error }
}
