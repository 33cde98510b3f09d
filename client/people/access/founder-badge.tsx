/*
 * A small crown badge that marks the founder, with a tooltip explaining the protection.
 */
import { Crown } from 'lucide-react'
import { Badge } from '../../ui/badge'

export const FounderBadge = () => (
  <span title="The founder: nobody else can demote, switch off or remove them">
    <Badge tone="warn" className="h-5 px-1.5">
      <Crown aria-hidden="true" />
      Founder
    </Badge>
  </span>
)
