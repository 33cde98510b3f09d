import type { Lead } from '../../../model/leads/lead'
import { useLeads } from '../data/leads-data'

/** Who works a lead; that nobody does stands out. */
export function OwnerName({ lead: { owner } }: { lead: Lead }) {
  const { me } = useLeads()
  if (!owner) return <span className="text-bad">No owner</span>
  return me.team.find(({ id }) => id === owner)?.name ?? 'Former seller'
}
