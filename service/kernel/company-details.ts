import type { CompanyDetails } from '../../model/company/details'
import type { ReadCall } from './call'
import { kind } from './store/kind'

export const Details = kind<CompanyDetails>('company', {
  area: 'core',
  history: true,
  opens: ['modules', 'state'],
})

export const DETAILS_ID = 'company'

export const companyDetails = (call: ReadCall) => call.records(Details).need(DETAILS_ID)
