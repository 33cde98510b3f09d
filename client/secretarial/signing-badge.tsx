import type { BookPaper } from '../../model/secretarial/book'
import { Badge } from '../ui/badge'

/** How far a paper is that is out for signature. */
export function SigningBadge({ status, left }: NonNullable<BookPaper['signing']>) {
  if (status === 'declined') return <Badge tone="bad">Declined</Badge>
  if (!left.length) return <Badge tone="violet">Filing</Badge>
  return <Badge tone="violet">Awaiting {left.length === 1 ? left[0] : `${left.length} signatures`}</Badge>
}
