import type { Role } from '../../../model/access'
import { kind } from '../../kernel/store/kind'
import type { ModelCall } from '../engine/engine'

/** One question or other use, with what it cost; kept by `keepUse`, which adds it to the sums below. */
export interface VexoUse {
  personId: string
  /** their level at that moment */
  role: Role
  at: string
  /** in Dhaka */
  day: string
  thread: string
  use: 'chat' | 'explain' | 'sort' | 'read' | 'write'
  /** each call of a model, in their order */
  calls: ModelCall[]
  usd: number
  ms: number
  failed: boolean
}

export const Uses = kind<VexoUse>('vexo_use', {
  area: null,
  about: 'personId',
  outlives: true,
  columns: ['personId', 'role', 'at', 'thread'],
  indexes: [['personId', 'at'], ['role', 'at'], ['at'], ['thread']],
})

/** What somebody used on a day, once more in its month, and ever: ten years of thousands would take long to add up. */
export interface UseSum {
  span: 'day' | 'month' | 'ever'
  /** the day or the month, or empty */
  period: string
  personId: string
  role: Role
  usd: number
  questions: number
  /** conversations that began */
  threads: number
  errors: number
  fallbacks: number
  input: number
  output: number
}

export const SUMMED = ['usd', 'questions', 'threads', 'errors', 'fallbacks', 'input', 'output'] as const

export const UseSums = kind<UseSum>('vexo_use_sum', {
  area: null,
  about: 'personId',
  outlives: true,
  columns: ['span', 'period', 'personId', 'role', ...SUMMED],
  // the first holds all that is added up as well: a third of the time of reading each record
  indexes: [
    ['span', 'period', 'personId', 'role', ...SUMMED],
    ['personId', 'span', 'period'],
  ],
})

/** What a model did on a day for one kind of use. */
export interface ModelSum {
  /** in Dhaka */
  month: string
  /** in UTC, as providers bill */
  day: string
  model: string
  use: VexoUse['use']
  usd: number
  /** those it answered */
  questions: number
  calls: number
  input: number
  output: number
  cached: number
  /** of all calls together */
  ms: number
  fallbacks: number
  errors: number
}

export const ModelSums = kind<ModelSum>('vexo_model_sum', {
  area: null,
  columns: ['month', 'day'],
  indexes: [['month'], ['day']],
})
