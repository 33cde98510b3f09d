/** One rule of a scheme; amounts in whole taka, shares in per cent. */
export type RulePart = { [Kind in RuleKind]: RuleOf<Kind> }[RuleKind]

export type RuleOf<Kind extends RuleKind> = Common & { kind: Kind } & RuleFields[Kind]

export type RuleKind = keyof RuleFields

interface Common {
  /** stays through later versions: by it they are compared, and pay is traced back */
  id: string
  /** as statements call the rule */
  label: string
  /** most and least paid to a person in a month; null, 0 or absent for none */
  cap?: number | null | undefined
  floor?: number | null | undefined
}

export interface RuleFields {
  /** a share of each payment, by product */
  plan_rate: {
    rates: Record<string, number>
    timing: 'every' | 'first' | 'months'
    months: number
    cancel?: CancelRule | undefined
  }
  /** empty `plans` are all products */
  flat_deal: { amount: number; plans: string[]; cancel?: CancelRule | undefined }
  tiered: {
    measure: 'customers' | 'revenue'
    target: number
    mode: 'marginal' | 'retro'
    tiers: TierBand[]
    cancel?: CancelRule | undefined
  }
  target_bonus: {
    measure: 'customers' | 'revenue' | 'kpi'
    target: number
    amount: number
    /** per cent of the target from which a matching share is paid; null for all or nothing */
    prorataFrom: number | null
    period: 'month' | 'quarter'
    kpiName: string
    lowerIsBetter?: boolean | undefined
  }
  /** a contest: for each new customer, or once there are `minCount` */
  spif: {
    from: string
    to: string
    plans: string[]
    amount: number
    each: boolean
    minCount: number
    cancel?: CancelRule | undefined
  }
  /** nothing below `threshold` per cent of the target, at most `maxPct` per cent of the amount */
  kpi: {
    name: string
    target: number
    threshold: number
    maxPct: number
    amount: number
    lowerIsBetter: boolean
  }
  per_event: { name: string; amount: number }
  pool: {
    source: 'fixed' | 'revenue'
    amount: number
    percent: number
    split: 'equal' | 'contribution'
  }
  /** paid in `month`, and only to those still here on `stayUntil` */
  one_off: { amount: number; month: string; stayUntil: string }
}

export interface CancelRule {
  mode: 'keep' | 'clawback'
  /** counted from the first payment; 0 while `keep` */
  days: number
}

export interface TierBand {
  /** per cent of the target; the first begins at 0 */
  from: number
  /** taka for each customer in the band, or per cent of the sales in it */
  rate: number
}

/** In the order of the menu; `sales` marks those that count sales. */
export const RULE_KINDS = {
  plan_rate: { label: 'Commission by product', hint: 'A % of each sale, set per product', sales: true },
  flat_deal: { label: 'Flat per deal', hint: 'Fixed taka for each new customer', sales: true },
  tiered: { label: 'Tiered accelerator', hint: 'Higher rates as they pass their target', sales: true },
  target_bonus: { label: 'Target bonus', hint: 'A fixed bonus for hitting a target', sales: false },
  spif: { label: 'Contest', hint: 'A short, dated push', sales: true },
  kpi: { label: 'KPI bonus', hint: 'Paid on a score: quality, CSAT, response time', sales: false },
  per_event: { label: 'Per event', hint: 'Paid for each milestone, referral or event', sales: false },
  pool: { label: 'Team pool', hint: 'One pot shared by the team', sales: false },
  one_off: { label: 'One-off bonus', hint: 'Joining or retention bonus', sales: false },
} as const satisfies Record<RuleKind, { label: string; hint: string; sales: boolean }>

/** Rules that pay by a score somebody enters each month. */
export const isScored = (part: RulePart) =>
  part.kind === 'kpi' || (part.kind === 'target_bonus' && part.measure === 'kpi')
