import type { CompanyState } from '../../model/company/details'
import type { ReadCall } from './call'
import type { Company } from './company'
import type { Office } from './office'
import { findPrivateKey } from './private-keys'
import { refuse } from './refusal'
import { supportContact } from './support-contact'

/** What people do in a company that may not work: learn why, also from their AI apps, sign out, and have their own account deleted. */
const ALWAYS = ['boot', 'auth.out', 'account.delete.info', 'account.delete.request', '/mcp']

/** Refuses whatever is done in a company that whoever runs VexoKX hasn't opened yet, or has closed. */
export function checkCompanyOpen({ state }: Company, method: string) {
  // what is paused stays theirs
  const isOwn = state === 'suspended' && method === 'export.all'
  if (state !== 'active' && !isOwn && !ALWAYS.includes(method)) refuse(WHY[state], 'closed')
}

/** For whoever would sign in to one. */
export const refuseClosed = ({ settings }: Office): never =>
  refuse(`${WHY.closed} If you don’t know why, write to ${supportContact(settings)}.`, 'closed')

/** It waits for approval, or is paused: what is good there does nothing only for now. */
export const isOnHold = ({ state }: Company) => state === 'pending' || state === 'suspended'

/**
 * Whether a good key from outside does nothing only for now: programs take most other answers for the end of it, and a
 * short pause would cut them off for good.
 */
export function isPaused(
  { office, now }: Pick<ReadCall, 'office' | 'now'>,
  { purposes, key }: { purposes: string[]; key: string },
) {
  const company = office.companies.ofToken(key)
  if (!company || !isOnHold(company)) return false
  return purposes.some(purpose => findPrivateKey({ company, now }, purpose, key))
}

export const PAUSED = 'VexoKX is paused for this company. Try again later.'

const WHY: Record<Exclude<CompanyState, 'active'>, string> = {
  pending: 'Your company is still being reviewed. You get an email when it’s ready.',
  suspended: 'VexoKX is paused for your company. Nothing is deleted.',
  closed: 'Your company’s VexoKX is closed.',
}
