import { RpcError, rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useLingering } from '../../ui/use-lingering'
import { useLeads } from './leads-data'

/** Any lead that the reader may see: open ones are at hand, closed ones and customers are read. */
export function useLead(id: string) {
  const { byId } = useLeads()
  const { data, failure, error, reload } = useLoaded(() => rpc('leads.lead.get', id), [id], {
    seenAs: `leads.lead.${id}`,
  })
  const isGone = !id || (failure instanceof RpcError && failure.code === 'notfound')
  // one that was just closed leaves those at hand, maybe before it could be read
  const known = useLingering(byId(id) ?? data)
  return { lead: isGone ? byId(id) : known, isGone, error, reload }
}
