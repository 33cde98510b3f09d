import type { CompanyState } from '../../model/company/details'
import type { Company } from './company'
import { refuse } from './refusal'

/** What people do in a company that may not work: learn why, sign out, and have their own account deleted. */
const ALWAYS = ['boot', 'auth.out', 'account.delete.info', 'account.delete.request']

/** Refuses whatever is done in a company that whoever runs VexoKX hasn't opened yet, or has closed. */
export function checkCompanyOpen({ state }: Company, method: string) {
  if (state !== 'active' && !ALWAYS.includes(method)) refuse(WHY[state], 'closed')
}

/** For whoever would sign in to one. */
export const refuseClosed = () => refuse(WHY.closed, 'closed')

const WHY: Record<Exclude<CompanyState, 'active'>, string> = {
  pending: 'Your company is still being reviewed. You get an email when it’s ready.',
  suspended: 'VexoKX is paused for your company. Nothing is deleted.',
  closed: 'Your company’s VexoKX is closed.',
}
