import type { RulePart } from './rules'

/** Pay for results: rules for whoever is switched on and whom the scheme is for. Months approved once never change. */
export interface IncentiveScheme {
  id: string
  /** goes back with a save or a publish, which is refused when somebody else changed the scheme since */
  rev: number
  status: SchemeStatus
  /** of the newest published version; 0 before the first */
  version: number
  /** in force this month */
  live?: InForce | undefined
  /** published, to start in a later month */
  upcoming: InForce[]
  /** saved changes that aren't published yet */
  hasDraft: boolean
  /** first month without the scheme */
  retiredFrom?: string | undefined
  /** approved ones, rising: no version may start or stop in or before the last of them */
  lockedMonths: string[]
  /** newest first */
  versions: SchemeVersion[]
  /** the saved draft, else what is published */
  data: SchemeBody
}

export type SchemeStatus = 'Draft' | 'Active' | 'Retired'

export interface InForce {
  version: number
  /** first month; `FROM_THE_START` for a scheme that always was */
  from: string
}

export const FROM_THE_START = '0000-00'

/** As it was published: it never changes afterwards. */
export interface SchemeVersion extends InForce {
  /** name of whoever published it */
  by: string
  note: string
  data: SchemeBody
}

/** What the designer edits. */
export interface SchemeBody {
  name: string
  /** id of the template it started from, or `blank` */
  template: string
  audience: SchemeAudience
  /** all of them pay together */
  parts: RulePart[]
  payout: 'monthly'
  /** all rules in plain words */
  summary: string
  notes?: string | undefined
}

/** Whoever fits one of these; `everyone` stands alone. */
export interface SchemeAudience {
  everyone: boolean
  worksLeads: boolean
  /** names of functions (departments) and teams, ids of roles and people */
  fns: string[]
  teams: string[]
  roles: string[]
  people: string[]
}

export const emptyAudience: SchemeAudience = {
  ...{ everyone: false, worksLeads: false, fns: [], teams: [], roles: [], people: [] },
}

/** A scheme in the lists. */
export interface SchemeRow extends Pick<IncentiveScheme, 'id' | 'status' | 'hasDraft' | 'upcoming'> {
  name: string
  template: string
  /** `summary` and `audience` in words */
  live?: (InForce & { summary: string; audience: string }) | undefined
}

/** What the designer chooses from. */
export interface DesignerOptions {
  thisMonth: string
  prices: ProductPrice[]
  /** ids of products that the simulator offers */
  plans: string[]
  /** `isOff` for those who can't earn yet, and whom the reader may switch on */
  people: { id: string; name: string; fn: string; team: string; role: string; isOff: boolean }[]
  functions: string[]
  teams: string[]
  roles: string[]
}

/** What a scheme in force pays on each product, in per cent by its id; one that was added since has no rate yet. */
export interface SchemeRates {
  scheme: string
  name: string
  rates: Record<string, number>
}

export interface ProductPrice {
  /** the product's id */
  plan: string
  label: string
  /** per cent */
  commission?: number | undefined
  /** taka before VAT: a month, or a year where that is how it's paid */
  monthly?: number | undefined
  once?: number | undefined
}
