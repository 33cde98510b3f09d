import { Badge } from '../../ui/badge'
import { HEALTH } from '../lib/names'

/** What its latest update says; anything unknown reads as none. */
export function HealthBadge({ health }: { health: string }) {
  const { name, tone } = HEALTH[health as keyof typeof HEALTH] ?? HEALTH['']
  return <Badge tone={tone}>{name}</Badge>
}
