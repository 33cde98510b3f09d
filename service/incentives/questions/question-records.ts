import type { IncentiveQuestion } from '../../../model/incentives/statement'
import { kind } from '../../kernel/store/kind'
import type { EarnedLine } from '../earn/earned-line'
import { statementsSeen } from '../sight'

type Asked = 'person' | 'month' | 'raisedAt' | 'status' | 'question' | 'answer'

export interface StoredQuestion extends Pick<IncentiveQuestion, Asked | 'adjustment' | 'adjustMonth'> {
  /** the line that it is about, with its customer by id; null for the whole statement */
  about: Pick<EarnedLine, 'partLabel' | 'lead' | 'amount'> | null
  /** a person's id */
  resolvedBy: string
}

export const Questions = kind<StoredQuestion>('incentive_question', {
  area: 'incentives',
  seenBy: statementsSeen,
  scoped: true,
  about: 'person',
  columns: ['person', 'month', 'status', 'raisedAt'],
  indexes: [
    ['status', 'raisedAt'],
    ['person', 'month'],
    ['month', 'status', 'person'],
  ],
})
