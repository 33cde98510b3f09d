import type { BulkChange, NewTask } from '../../../model/compliance/methods'
import type { ComplianceRequest } from '../../../model/compliance/request'
import type { RuleDraft } from '../../../model/compliance/rule'
import type { Suggestion, SuggestionApproval } from '../../../model/compliance/suggestion'

/** The forms that open over any page of Compliance, each with what it begins with. */
export type ComplianceOverlay =
  | { kind: 'add'; task: NewTask }
  | { kind: 'rule'; rule: RuleDraft }
  | { kind: 'ask'; task: string; addTo?: ComplianceRequest; begins?: AskBeginning }
  | { kind: 'bulk'; what: keyof UnionToAll<BulkChange>; ids: string[]; done(): void }
  | { kind: 'appr'; suggestion: Suggestion }
  | { kind: 'days'; suggestions: Suggestion[]; others: number; onSaid(days: DueDays): void }

/** When suggestions fall due, by their ids. */
export type DueDays = Record<string, Pick<SuggestionApproval, 'repeats' | 'rule'>>

/** What a request says already when its form opens, and to whom it goes. */
export interface AskBeginning {
  ask: string
  detail: string
  people: string[]
}

type UnionToAll<Union> = (Union extends unknown ? (one: Union) => void : never) extends (
  all: infer All,
) => void
  ? All
  : never

export const emptyTask = (cat: string): NewTask => ({ rid: '', t: '', cat, owner: '', due: '', details: '' })
