/*
 * Badge for a statement's status; whatever isn't Paid or Approved reads Open.
 */
import { Badge } from '../../ui/badge'

export function PayStatusBadge({ status }: { status: string }) {
  if (status === 'Paid') return <Badge tone="good">Paid</Badge>
  return status === 'Approved' ? <Badge tone="info">Approved</Badge> : <Badge>Open</Badge>
}
