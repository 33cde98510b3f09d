import { daysBetween, todayBd } from '../../model/dates'
import { hasStarted } from '../../model/people/person'
import type { ChangeCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { refuse } from '../kernel/refusal'
import { everyone } from './everyone'

/** Anybody can found a company, and what it mails to strangers comes in our name. */
export function checkMayMailOutside(call: ChangeCall, people = 1) {
  const joined = everyone(call).list.filter(hasStarted).length
  const days = daysBetween(companyDetails(call).since, todayBd(call.now))
  const isKnown = joined >= 5 && days >= 14
  const most = isKnown ? 2000 : 30 + 10 * joined
  const { accounts } = call.office
  const key = `invitations ${call.company.number}`
  const counted = Array.from({ length: people }, () =>
    accounts.allows(key, most, { minutes: 1440 }, call.now),
  )
  if (counted.every(Boolean)) return
  // none of them is mailed, so fewer still may be
  for (const _one of counted) accounts.discount(key)
  refuse(
    `That's more than ${most} emails to people outside within a day, which is as many as we send for a company. Go on tomorrow${isKnown ? '' : ', or when more people have joined'}.`,
    'wait',
  )
}
