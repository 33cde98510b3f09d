import type { NewPlace } from '../../model/money/place'
import type { SwitchOn } from '../../model/money/setup'
import type { TestCompany } from '../testing'

/** The owner switches Money on, for a company that sells services and is registered for VAT. */
export const openBooks = (company: Pick<TestCompany, 'as'>, answers: Partial<SwitchOn> = {}) =>
  company.as('ayesha').rpc('acc.setup.switchOn', {
    ...{ first_from: '2026-07-01', first_to: '2027-06-30', books_from: '2026-07-01', fy_start: 7 },
    ...{ sells: ['services'], vat_status: 'registered', first_year: 'no', start: 'new' },
    ...answers,
  })

const ACCOUNT = { kind: 'bank', name: 'City Bank', bank: '', last4: '', currency: 'BDT' } as const

/** Where money lies: an account of the company's own, unless told otherwise. */
export async function addPlace(company: Pick<TestCompany, 'as'>, place: Partial<NewPlace> = {}) {
  const { id } = await company
    .as('ayesha')
    .rpc('acc.place.add', { ...ACCOUNT, holder_person_id: '', ...place })
  return id
}
