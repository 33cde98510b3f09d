import type { Lead } from '../../../model/leads/lead'
import { HeatBadge } from './heat-badge'

/** As the rows and cards of leads begin: a flame beside the name says that an open one is hot. */
export const LeadName = ({ lead: { name, heat, closed } }: { lead: Lead }) => (
  <p className="flex items-center gap-2">
    <span data-vexo-outside="" className="truncate font-medium">
      {name}
    </span>
    {!closed && heat === 'Hot' && <HeatBadge heat={heat} label={false} />}
  </p>
)
