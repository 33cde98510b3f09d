import { companyOf } from '../kernel/ids'
import type { OuterCall } from '../kernel/outer-call'
import { memberCaller } from '../kernel/receive'
import { refuse } from '../kernel/refusal'

/** Whose session stands beside a call from outside; always their own, never the person they view the app as. */
export function callerOf({ office, token, now }: OuterCall) {
  const company = office.companies.get(companyOf(token) ?? 0) ?? refuse('Please sign in.', 'auth')
  const caller = memberCaller(office, company, now, { t: token })
  if (caller.way !== 'member') return refuse('Please sign in.', 'auth')
  return { person: caller.person, company: company.number }
}
