import { daysBetween, todayBd } from '../../model/dates'
import { hasStarted } from '../../model/people/person'
import type { ChangeCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { refuse } from '../kernel/refusal'
import { everyone } from './everyone'

/** Anybody can found a company, and what it mails to strangers comes in our name. */
export function checkMayMailOutside(call: ChangeCall) {
  const joined = everyone(call).list.filter(hasStarted).length
  const days = daysBetween(companyDetails(call).since, todayBd(call.now))
  const isKnown = joined >= 5 && days >= 14
  const most = isKnown ? 2000 : 30 + 10 * joined
  const { accounts } = call.office
  if (!accounts.allows(`invitations ${call.company.number}`, most, { minutes: 1440 }, call.now))
    refuse(
      `That's ${most} emails to people outside within a day, as many as we send for a company. Go on tomorrow${isKnown ? '' : ', or when more people have joined'}.`,
      'wait',
    )
}
