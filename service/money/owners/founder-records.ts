import type { FounderKind, FounderTerms } from '../../../model/money/founder'
import type { Poisha } from '../../../model/poisha'
import { kind } from '../../kernel/store/kind'

/** Money put in by one person under one set of terms; what was received are entries with its id as their source. */
export interface Instrument {
  kind: FounderKind
  party: string
  account: string
  terms: FounderTerms
  answered: boolean
  removed: boolean
}

export const Instruments = kind<Instrument>('acc_instrument', {
  area: 'money',
  history: true,
  columns: ['party'],
  indexes: [['party']],
})

/** The balance a director agreed to in writing, as the company would owe it. */
export const DirectorFigures = kind<{
  party: string
  asOf: string
  amount: Poisha
  source: string
  by: string
}>('acc_director_figure', {
  area: 'money',
  history: true,
  columns: ['party', 'asOf'],
  indexes: [['party', 'asOf'], ['asOf']],
})
