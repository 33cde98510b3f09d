/*
 * Turns the status of a rule into a coloured badge, and counts confirmations only while the rule
 * is still learning.
 */
import { CONFIRMED, type SortingRule } from '../../../model/money/bank-rule'
import { translate } from '../../core/strings'
import { Badge } from '../../ui/badge'

export function RuleStatusBadge({ status, confirmations }: Pick<SortingRule, 'status' | 'confirmations'>) {
  if (status === 'paused') return <Badge>{translate('money.bank.rule.paused')}</Badge>
  if (status === 'live') return <Badge tone="good">{translate('money.bank.rule.live')}</Badge>
  if (status === 'ready') return <Badge tone="info">{translate('money.bank.rule.ready')}</Badge>
  // Whatever status is left counts as learning. The count stops at CONFIRMED, however many
  // confirmations there are.
  return (
    <Badge tone="violet">
      {translate('money.bank.rule.learning', { c: Math.min(confirmations, CONFIRMED) })}
    </Badge>
  )
}
