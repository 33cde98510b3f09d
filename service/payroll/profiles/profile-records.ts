import type { CostChoice } from '../../../model/payroll/pay-profile'
import type { PayHead } from '../../../model/payroll/salary-line'
import { kind } from '../../kernel/store/kind'
import type { Sealed } from '../../kernel/store/seal'

/** What somebody is usually paid; the id is their payroll number. */
export interface StoredProfile {
  /** the colleague they are, or empty */
  person: string
  name: string
  tin: Sealed | null
  /** its end, which everybody with access sees */
  tinShown: string
  a: Record<PayHead, number>
  /** the moment at which somebody set it by hand: what is decided on their grade later takes its place */
  paySince: string
  /** the moment at which their first pay was set by hand */
  firstPayAt?: string | undefined
  /** who last changed any part of it by hand, or what is kept back */
  paySet?: { by: string; at: string } | undefined
  cm: string
  thr: string
  inv: string
  start: string
  etds: boolean
  /** as somebody set it; of colleagues, People tells when they left */
  st: 'Active' | 'Left'
  psr: string[]
  email: string
  desig: string
  sid: string
  bank: string
  acct: Sealed | null
  acctShown: string
  pfe: number
  loan: number
  cost: CostChoice
}

export const Profiles = kind<StoredProfile>('pay_profile', {
  area: 'payroll',
  history: true,
  columns: ['person', 'st'],
  indexes: [['person'], ['st']],
  about: 'person',
  outlives: true,
  personal: ['name', 'tin', 'tinShown', 'email', 'bank', 'acct', 'acctShown'],
})
