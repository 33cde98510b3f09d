/*
 * Turns an expiry date and its validity into a badge or muted text. Without a date nothing shows,
 * and a validity other than "expired" or "soon" reads as "Valid to".
 */
import { shortDate } from '../../../model/dates'
import type { DocumentItem } from '../../../model/documents/hub'
import { Badge } from '../../ui/badge'

export function ValidityBadge({ expires, validity }: Pick<DocumentItem, 'expires' | 'validity'>) {
  if (!expires) return null
  const day = shortDate(expires)
  if (validity === 'expired') return <Badge tone="bad">Expired {day}</Badge>
  if (validity === 'soon') return <Badge tone="warn">Expires {day}</Badge>
  return <span className="text-muted">Valid to {day}</span>
}
