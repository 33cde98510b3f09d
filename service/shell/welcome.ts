import { firstName } from '../../model/names'
import type { WelcomeInfo } from '../../model/shell/methods'
import { ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import type { OuterCall } from '../kernel/outer-call'
import { findPrivateKey } from '../kernel/private-keys'

/** Nothing for a link that is unknown or too old. */
export function welcomeOf({ office, now }: OuterCall, key: string): WelcomeInfo {
  const company = office.companies.ofLink(key)
  const found = company && findPrivateKey<string>({ company, now }, 'welcome', key)
  if (!found) return {}
  const { name } = companyDetails(new ReadCall(company, office, now))
  return { first: firstName(found.data), company: name, hint: masked(found.subject) }
}

/** Enough to know one's own address by: "r•••@gmail.com". */
const masked = (email: string) => email.replace(/^(.)[^@]*/, '$1•••')
