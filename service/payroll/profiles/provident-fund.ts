import type { ReadCall } from '../../kernel/call'
import { payrollSettings } from '../settings'
import { Profiles } from './profile-records'

/** What sheets keep back of a usual month, and what the company adds: they go by the profile, whatever a grade gives. */
export function providentFund(call: ReadCall, person: string) {
  const profile = call.records(Profiles).first({ person })
  const isGratuity = payrollSettings.get(call).fund === 'gf'
  return profile && { own: profile.employeePf, company: isGratuity ? 0 : profile.amounts.pf }
}
