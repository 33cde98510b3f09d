import type { Lead } from '../../../../model/leads/lead'
import { useLeads } from '../../data/leads-data'

/** Also of somebody who no longer sells. */
export function useOwnerName({ owner }: Lead) {
  const { me } = useLeads()
  if (!owner) return ''
  return me.team.find(({ id }) => id === owner)?.name ?? 'Somebody who left the team'
}
