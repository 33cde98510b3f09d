import { provedOperator } from '../kernel/operators'
import type { OuterCall } from '../kernel/outer-call'
import { memberCaller } from '../kernel/receive'
import { refuseStranger } from '../kernel/refusal'

/** Whose session stands beside a call from outside; always their own, never the person they view the app as. */
export function callerOf({ office, token, now }: OuterCall) {
  const company = office.companies.ofToken(token) ?? refuseStranger()
  const { person, session } = memberCaller(office, company, now, { t: token })
  return { person, session, company: company.number, proved: provedOperator(company, session) }
}
