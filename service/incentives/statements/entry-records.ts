import type { IncentiveEntry } from '../../../model/incentives/statement'
import { kind } from '../../kernel/store/kind'
import { statementsSeen } from '../sight'

/** A score, a count of events or a correction that somebody recorded for a month. */
export interface StoredEntry extends Pick<IncentiveEntry, 'kind' | 'scheme' | 'part' | 'value' | 'note'> {
  month: string
  person: string
  /** a person's id */
  by: string
  at: string
  /** the question with whose answer a correction came; else empty */
  question: string
}

export const Entries = kind<StoredEntry>('incentive_entry', {
  area: 'incentives',
  seenBy: statementsSeen,
  scoped: true,
  about: 'person',
  outlives: true,
  personal: ['note'],
  history: true,
  columns: ['month', 'person'],
  indexes: [['month', 'person'], ['person']],
})

/** An amount that no rule paid. */
export const CORRECTION = { kind: 'adjustment', scheme: '', part: '' } as const
