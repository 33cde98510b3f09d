import type { Traits } from '../traits'
import type { DesignerOptions, IncentiveScheme, SchemeBody, SchemeRow } from './scheme'
import type {
  BySchemeId,
  IncentiveInput,
  IncentiveMonth,
  IncentiveQuestion,
  IncentiveStatement,
  SchemeNames,
} from './statement'

export interface IncentiveMethods extends SchemeMethods, StatementMethods {
  /** an empty month is the current one */
  'inc.home'(month: string): IncentiveHome
  'inc.eligibility'(): IncentiveEligibility
  /** from a month on that isn't approved */
  'inc.eligibility.set'(person: string, on: boolean, from: string, note: string): IncentiveEligibility
}

export const incentiveTraits = {
  'inc.schemes': 'read',
  'inc.simulate': 'read',
  'inc.statements': 'read',
  'inc.statement': 'read',
  'inc.disputes': 'read',
  'inc.eligibility': 'read',
} as const satisfies Traits<IncentiveMethods>

interface SchemeMethods {
  /** `canEdit` designs schemes; `canPublish` puts them in force */
  'inc.schemes'(): { canEdit: boolean; canPublish: boolean; options?: DesignerOptions }
  'inc.scheme.get'(scheme: string): IncentiveScheme
  /** an empty id makes a new one */
  'inc.scheme.save'(scheme: string, body: SchemeBody, rev?: number): { id: string; rev: number }
  /** throws the changes away that aren't published */
  'inc.scheme.discard'(scheme: string): void
  /** only what was never published */
  'inc.scheme.delete'(scheme: string): void
  'inc.scheme.publish'(scheme: string, from: string, note: string, rev?: number): void
  /** the first month without it */
  'inc.scheme.retire'(scheme: string, from: string): void
  'inc.scheme.unretire'(scheme: string): void
  /** stores nothing; `month` is the one whose real sales show what would change */
  'inc.simulate'(scheme: string, body: SchemeBody, inputs: SimInputs, month: string): SimResult
}

/** People are ids. */
interface StatementMethods {
  'inc.statements'(month: string): IncentiveMonth
  /** with the total that was on the screen: where it is another by now, that is looked at first */
  'inc.approve'(month: string, total?: number): IncentiveMonth
  'inc.reopen'(month: string, reason: string): IncentiveMonth
  'inc.paid'(month: string, person: string, reference: string): IncentiveMonth
  'inc.unpaid'(month: string, person: string, reason: string): IncentiveMonth
  'inc.payWithSalary'(month: string, on: boolean): IncentiveMonth
  'inc.statement'(month: string, person: string): IncentiveStatement
  'inc.entry.save'(entry: NewEntry): IncentiveStatement
  'inc.entry.remove'(entry: string): IncentiveStatement
  /** about a line, as the screen words it, or empty for the whole statement */
  'inc.dispute.raise'(month: string, person: string, line: string, question: string): IncentiveStatement
  'inc.disputes'(status: 'open' | 'answered' | 'all'): { canResolve: boolean; questions: IncentiveQuestion[] }
  /** with a correction for the next month that isn't approved, or null */
  'inc.dispute.resolve'(question: string, reply: { answer: string; adjustment: number | null }): void
}

export type NewEntry = { month: string; name: string; note: string } & (
  | { kind: IncentiveInput['kind']; scheme: string; part: string; value: number }
  | { kind: 'adjustment'; amount: number }
)

export interface SimInputs {
  deals: { plan: string; annual: boolean; count: number }[]
  /** by the rule's id */
  scores: Record<string, number>
  events: Record<string, number>
  keepMonths: number
}

export interface SimResult {
  first: { total: number; lines: { text: string; amount: number }[] }
  yearTotal: number
  year: { month: string; total: number }[]
  impact?: {
    month: string
    before: number
    after: number
    people: { id: string; name: string; before: number; after: number }[]
  }
}

export interface IncentiveHome {
  /** designs schemes: sees everybody */
  canEdit: boolean
  canResolve: boolean
  /** the reader's id */
  me: string
  meEligible: boolean
  locked: boolean
  total: number
  byScheme: BySchemeId
  /** of all scheme ids in the answer */
  names: SchemeNames
  /** who earned most comes first */
  people: { id: string; name: string; total: number; byScheme: BySchemeId }[]
  /** six months up to the chosen one, oldest first; people by id */
  trend: { month: string; total: number; people: Record<string, number> }[]
  /** names of everybody in `trend` */
  trendNames: Record<string, string>
  schemes: SchemeRow[]
  /** ids of those in force by which the reader earns */
  yours: string[]
  toApprove: string
  openQuestions: number
  lateQuestions: number
  /** names of those with paying customers who aren't switched on */
  unpaidSellers: string[]
}

export interface IncentiveEligibility {
  /** the current one: changes start in it at the earliest */
  month: string
  canChange: boolean
  people: EarnerRow[]
}

export interface EarnerRow {
  id: string
  name: string
  you: boolean
  role: string
  fn: string
  /** paying ones that they sold */
  customers: number
  eligible: boolean
  since: string
  next?: { on: boolean; from: string } | undefined
  history: { on: boolean; from: string; by: string; note: string }[]
}
