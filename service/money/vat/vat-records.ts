import type { VatDetails, VatExemption, VatProfile } from '../../../model/money/vat'
import type { ReadCall } from '../../kernel/call'
import { companyDetails, vatStanding } from '../../kernel/company-details'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'
import { booksOf } from '../books'

const PERSONAL = ['cp_name', 'cp_address', 'cp_nid', 'note'] as const

/** What somebody filled in for an entry, under its id. */
export const EntryVatDetails = kind<VatDetails>('acc_vat_details', {
  area: 'money',
  history: true,
  personal: [...PERSONAL],
})

/** A purchase that isn't in the books. */
export const VatPurchases = kind<
  VatDetails & { month: string; voided: { by: string; at: string; why: string } | null }
>('acc_vat_purchase', {
  area: 'money',
  history: true,
  columns: ['month'],
  indexes: [['month']],
  personal: [...PERSONAL],
})

export interface Exemptions extends Pick<VatProfile, 'exemption'> {
  /** by what the company was exempt earlier, as it was said */
  exemptBefore?: VatExemption[]
}

interface StoredProfile extends Exemptions, Pick<VatProfile, 'kind'> {
  /** the day on which somebody said the exemption first */
  exemptSince?: string
  /** what the company did before, each until a month */
  earlier?: { kind: VatProfile['kind']; to: string }[]
}

export const VatProfiles = kind<StoredProfile>('acc_vat_profile', { area: 'money', history: true })

export const storedProfile = single<StoredProfile>(VatProfiles, 'profile', {
  ...{ kind: 'service', exemption: null },
})

export function vatProfile(call: ReadCall): VatProfile {
  const { rev, kind, exemption } = storedProfile.get(call)
  const { bin = '' } = companyDetails(call).papers ?? {}
  const { sells } = booksOf.get(call)
  const sellsGoods = sells.includes('goods') || sells.includes('cod')
  // until somebody says otherwise, it follows from how the books were set up
  return { status: vatStanding(call), kind: rev ? kind : sellsGoods ? 'mixed' : 'service', exemption, bin }
}

/** What the company did in a month, which decides on the registers that it has. */
export const vatKindIn = (call: ReadCall, month: string) =>
  storedProfile.get(call).earlier?.find(({ to }) => month <= to)?.kind ?? vatProfile(call).kind
