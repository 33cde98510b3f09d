import type { BulkChange, NewTask } from '../../../model/compliance/methods'
import type { ComplianceRequest } from '../../../model/compliance/request'
import type { RuleDraft } from '../../../model/compliance/rule'
import type { Suggestion } from '../../../model/compliance/suggestion'

/** The forms that open over any page of Compliance, each with what it begins with. */
export type ComplianceOverlay =
  | { kind: 'add'; task: NewTask }
  | { kind: 'rule'; rule: RuleDraft }
  | { kind: 'ask'; task: string; addTo?: ComplianceRequest }
  | { kind: 'bulk'; what: keyof UnionToAll<BulkChange>; ids: string[]; done(): void }
  | { kind: 'appr'; suggestion: Suggestion }

type UnionToAll<Union> = (Union extends unknown ? (one: Union) => void : never) extends (
  all: infer All,
) => void
  ? All
  : never

export const emptyTask = (cat: string): NewTask => ({ rid: '', t: '', cat, owner: '', due: '', details: '' })
