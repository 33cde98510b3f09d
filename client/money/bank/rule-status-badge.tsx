import { CONFIRMED, type SortingRule } from '../../../model/money/bank-rule'
import { Badge } from '../../ui/badge'

export function RuleStatusBadge({ status, confirmations }: Pick<SortingRule, 'status' | 'confirmations'>) {
  if (status === 'paused') return <Badge>Paused</Badge>
  if (status === 'live') return <Badge tone="good">Posts by itself</Badge>
  if (status === 'ready') return <Badge tone="info">Ready to post by itself</Badge>
  return (
    <Badge tone="violet">
      Learning {Math.min(confirmations, CONFIRMED)} of {CONFIRMED}
    </Badge>
  )
}
