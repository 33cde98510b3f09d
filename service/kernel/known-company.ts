import { daysBetween, todayBd } from '../../model/dates'
import type { ReadCall } from './call'
import { companyDetails } from './company-details'

/** Whether people have joined it and stayed: anybody can found a company, but few wait two weeks to write to strangers. */
export const isKnownCompany = (call: ReadCall) =>
  daysBetween(companyDetails(call).since, todayBd(call.now)) >= 14 && call.modules.members.joined(call) >= 5
