import { monthStart, todayBd } from '../../../model/dates'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { grossPay } from '../../../model/payroll/salary-line'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { allProfiles } from './all-profiles'
import { costAllocation } from './cost-allocation'
import { shownNumbers } from './numbers'
import type { StoredProfile } from './profile-records'
import { usualPay } from './usual-pay'

/** Everybody who is paid, or was in the last years, with their numbers hidden. */
export function seenProfiles(
  call: ReadCall,
  since = monthStart(todayBd(call.now), -YEARS * 12),
): PayProfile[] {
  const { byId } = everyone(call)
  const wasHere = ({ person }: StoredProfile) => {
    const { status, lastDay = '' } = byId.get(person) ?? {}
    return status !== 'Left' || lastDay >= since
  }
  return [...allProfiles(call).values()].filter(wasHere).map(profileView(call))
}

/** For so long, somebody who left is still looked up here. */
const YEARS = 2

export const seenProfile = (call: ReadCall, profile: Rec<StoredProfile>) => profileView(call)(profile)

function profileView(call: ReadCall) {
  const pay = usualPay(call)
  const numbersOf = shownNumbers(call)
  const today = todayBd(call.now)
  const { byId } = everyone(call)
  return (profile: Rec<StoredProfile>): PayProfile => {
    const amounts = pay.on(profile, today)
    const colleague = byId.get(profile.person)
    return {
      id: profile.id,
      person: profile.person,
      name: colleague?.name ?? profile.name,
      amounts,
      comment: profile.comment,
      threshold: profile.threshold,
      invested: profile.invested,
      start: colleague?.startDate.slice(0, 7) || profile.start,
      etds: profile.etds,
      status: colleague?.status === 'Left' ? 'Left' : profile.status,
      psr: profile.psr,
      email: profile.email,
      designation: profile.designation || colleague?.jobTitle || '',
      staffId: profile.staffId,
      ...numbersOf(profile),
      employeePf: profile.employeePf,
      loan: profile.loan,
      total: grossPay({ amounts }),
      dept: costAllocation(call, profile),
      rev: profile.rev,
    }
  }
}
