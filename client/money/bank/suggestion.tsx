/*
 * Shows how sure a suggestion is as a badge with a matching colour.
 */
import type { BankSuggestion } from '../../../model/money/bank-review'
import { translate } from '../../core/strings'
import { Badge } from '../../ui/badge'
import type { Tone } from '../../ui/tones'

/**
 * The Record type makes a confidence level without a tone fail to compile.
 */
const LOOKS: Record<BankSuggestion['confidence'], Tone> = { sure: 'good', likely: 'info', guess: 'neutral' }

export const ConfidenceBadge = ({ confidence }: Pick<BankSuggestion, 'confidence'>) => (
  <Badge tone={LOOKS[confidence]}>{translate(`money.bank.${confidence}`)}</Badge>
)
