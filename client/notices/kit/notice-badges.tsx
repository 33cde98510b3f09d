/*
 * Draws the small badges that tell a notice's status or its urgency.
 */
import { CircleX, Clock, TriangleAlert } from 'lucide-react'
import { Badge } from '../../ui/badge'
import { noticeStatusLook } from './notice-status'

const ICONS: Record<string, typeof Clock> = { pending: Clock, declined: CircleX }

export function NoticeStatusBadge({ s }: { s: string }) {
  const [label, tone] = noticeStatusLook(s)
  // Statuses without an entry give undefined here, despite the Record type, and show their label
  // alone.
  const Icon = ICONS[s]
  return (
    <Badge tone={tone}>
      {Icon && <Icon aria-hidden="true" />}
      {label}
    </Badge>
  )
}

export const UrgentPill = () => (
  <Badge tone="bad">
    <TriangleAlert aria-hidden="true" />
    Urgent
  </Badge>
)
