import type { VatStanding } from '../../../model/company/details'
import { answeredVat } from '../../compliance'
import type { ChangeCall } from '../../kernel/call'
import { DETAILS_ID, Details, saveVatStanding } from '../../kernel/company-details'
import { BooksKind } from '../books'

/** What the books kept by themselves. */
type KnownToMoney = 'registered' | 'enlisted' | 'not_registered' | undefined

/** Money and Compliance each knew how the company stands with the VAT office, before its details did. */
export function shareVatStanding(call: ChangeCall) {
  const details = call.records(Details).get(DETAILS_ID)
  if (!details || details.vat) return
  const [books] = call.records(BooksKind).find() as { vat_status?: KnownToMoney }[]
  for (const standing of joinedStandings(books?.vat_status, answeredVat(call)))
    saveVatStanding(call, standing)
}

/** Where Compliance alone had it registered, sales have VAT in them from now on, or since the day on its papers. */
export function joinedStandings(money: KnownToMoney, compliance: boolean | undefined): VatStanding[] {
  if (money === 'registered' || money === 'enlisted') return [money]
  return [
    ...(money ? ['none' as const] : []),
    ...(compliance === undefined ? [] : [compliance ? ('registered' as const) : ('none' as const)]),
  ]
}
