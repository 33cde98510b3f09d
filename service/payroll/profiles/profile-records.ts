import type { GradedHeads } from '../../../model/payroll/graded-pay'
import type { CostChoice, PayProfile } from '../../../model/payroll/pay-profile'
import { PAY_HEAD_KEYS, type PayHead } from '../../../model/payroll/salary-line'
import { kind } from '../../kernel/store/kind'
import type { Sealed } from '../../kernel/store/seal'

/** What they are paid, and what is kept back of it: less tax is more pay. */
export const PAY_PARTS = [
  ...PAY_HEAD_KEYS,
  ...(['employeePf', 'loan', 'taxGroup', 'threshold', 'invested'] as const),
] as const

export type PayPart = (typeof PAY_PARTS)[number]

/** What somebody is usually paid; the id is their payroll number. */
export interface StoredProfile {
  /** the colleague they are, or empty */
  person: string
  /** of somebody typed in: the colleague who an owner said they are, and as whom they are paid from their first day on */
  sameAs?: string | undefined
  /** how often they had worked here and left before: they were typed in since, and until they came back */
  staysBefore?: number | undefined
  /** colleagues of whom somebody said that they are others, however alike */
  notThese?: string[] | undefined
  name: string
  tin: Sealed | null
  /** its end, which everybody with access sees */
  tinShown: string
  amounts: Record<PayHead, number>
  /** the moment at which somebody set it by hand: what is decided on their grade later takes its place */
  paySince: string
  /** earlier months owe nothing that was decided before: in earlier versions, pay set by hand took its place too */
  owesSince?: string
  /** into which parts somebody divided what their grade pays: it holds while that comes to the same */
  divided?: { at: string; heads: GradedHeads } | undefined
  /** the moment at which their first pay was set by hand */
  firstPayAt?: string | undefined
  /** who last changed each part by hand */
  setBy?: Partial<Record<PayPart, { by: string; at: string }>> | undefined
  comment: string
  taxGroup: PayProfile['taxGroup']
  /** free of tax where no group fits; else empty */
  threshold: string
  /** by how much that was more than everybody's: it rises with it, as do the amounts of the groups */
  aboveGeneral?: number | undefined
  invested: string
  start: string
  etds: boolean
  /** as somebody set it; of colleagues, People tells when they left */
  status: 'Active' | 'Left'
  psr: string[]
  email: string
  designation: string
  staffId: string
  bank: string
  account: Sealed | null
  accountShown: string
  employeePf: number
  loan: number
  /** when a 0 was typed for it, before what is kept back now */
  loanZeros?: string[]
  cost: CostChoice
}

export const Profiles = kind<StoredProfile>('pay_profile', {
  area: 'payroll',
  history: true,
  columns: ['person', 'status'],
  indexes: [['person'], ['status']],
  about: 'person',
  outlives: true,
  personal: ['name', 'tin', 'tinShown', 'email', 'bank', 'account', 'accountShown'],
  upgrades: [
    ({ a, cm, thr, inv, pfe, st, desig, sid, acct, acctShown, ...profile }) => ({
      ...profile,
      ...{ amounts: a, comment: cm, threshold: thr, invested: inv, employeePf: pfe, status: st },
      ...{ designation: desig, staffId: sid, account: acct, accountShown: acctShown },
    }),
    ({ paySet, ...profile }) => ({
      ...profile,
      ...(paySet && { setBy: Object.fromEntries(PAY_PARTS.map(part => [part, paySet])) }),
    }),
    profile => ({ ...profile, taxGroup: profile.threshold ? 'own' : 'general' }),
    profile => ({ ...profile, ...(profile.paySince && { owesSince: profile.paySince }) }),
  ],
})
