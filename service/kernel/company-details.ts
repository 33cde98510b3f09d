import type { CompanyDetails, CompanyOnPaper } from '../../model/company/details'
import type { ChangeCall, ReadCall } from './call'
import { kind } from './store/kind'

export const Details = kind<CompanyDetails>('company', {
  area: 'core',
  history: true,
  opens: ['modules', 'state'],
})

export const DETAILS_ID = 'company'

export const companyDetails = (call: ReadCall) => call.records(Details).need(DETAILS_ID)

/** Changes some of what the company's papers print of it. */
export function saveCompanyPapers(call: ChangeCall, changes: CompanyOnPaper) {
  const { papers } = companyDetails(call)
  call.records(Details).change(DETAILS_ID, { papers: { ...papers, ...changes } })
}
