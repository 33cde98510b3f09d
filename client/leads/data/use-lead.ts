import { RpcError, rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useLeads } from './leads-data'

/** Any lead that the reader may see: open ones are at hand, closed ones and customers are read. */
export function useLead(id: string) {
  const { byId } = useLeads()
  const { data, failure, error, reload } = useLoaded(() => rpc('leads.lead.get', id), [id], {
    seenAs: `leads.lead.${id}`,
  })
  const isGone = failure instanceof RpcError && ['notfound', 'input'].includes(failure.code)
  return { lead: byId(id) ?? (isGone ? undefined : data), isGone, error, reload }
}
