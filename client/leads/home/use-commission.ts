import type { DateRange } from '../../core/date-ranges'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

/** What sellers earned in some days, as far as the reader may see it. */
export const useCommission = ({ from, to }: DateRange) =>
  useLoaded(() => rpc('leads.commission', { from, to }), [from, to], {
    seenAs: `home.commission.${from}.${to}`,
  })
