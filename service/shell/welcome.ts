import { firstName } from '../../model/names'
import type { WelcomeInfo } from '../../model/shell/methods'
import { type ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import type { OuterCall } from '../kernel/outer-call'
import { findPrivateKey, makeOutsideLink } from '../kernel/private-keys'

/** A link that greets somebody hired by name. It only greets: they sign in with their address like everyone. */
export const welcomeLink = (call: ChangeCall, { name, email }: { name: string; email: string }) =>
  makeOutsideLink(call, 'welcome', email, { data: name })

/** Nothing for a link that is unknown or too old. */
export function welcomeOf({ office, now }: OuterCall, key: string): WelcomeInfo {
  const company = office.companies.ofToken(key)
  const found = company && findPrivateKey<string>({ company, now }, 'welcome', key)
  if (!found) return {}
  const { name } = companyDetails(new ReadCall(company, office, now))
  return { first: firstName(found.data), company: name, hint: masked(found.subject) }
}

/** Enough to know one's own address by: "r•••@gmail.com". */
const masked = (email: string) => email.replace(/^(.)[^@]*/, '$1•••')
