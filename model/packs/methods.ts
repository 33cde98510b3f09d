import type { Traits } from '../traits'
import type { IndustryPackDetail, IndustryPackList } from './pack'

export interface PackMethods {
  'packs.list'(): IndustryPackList
  'packs.get'(pack: string): IndustryPackDetail
  /** adds what is missing; what the company set itself stays */
  'packs.apply'(pack: string, options: Record<string, never>): PackApplyResult
  /** takes back what nobody used */
  'packs.remove'(pack: string): PackRemoveResult
}

export const packTraits = {} as const satisfies Traits<PackMethods>

export interface PackApplyResult {
  /** how many filings are new among the suggestions, and how many were switched on in the filing rules */
  compliance: { added: number; switchedOn: number }
  /** whether Leads was set up */
  sales: boolean
  /** where one was made */
  journey?: { steps: number }
}

export interface PackRemoveResult {
  /** how many were taken back */
  suggestions: number
  /** how many filing rules that it had switched on are off again */
  switchedOff: number
  /** whether it was deleted */
  journey: boolean
}
