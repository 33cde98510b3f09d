import type { IncentiveMonth, MonthOfPerson } from '../../../model/incentives/statement'

/** What is about to be done with a month, or with what one person is paid for it. */
export type MonthStep =
  { kind: 'approve' } | { kind: 'reopen' } | { kind: 'paid' | 'unpaid'; person: MonthOfPerson }

export interface MonthStepProps {
  month: IncentiveMonth
  onClose(): void
  onDone(month: IncentiveMonth): void
}

export interface PaymentStepProps extends MonthStepProps {
  person: MonthOfPerson
}
