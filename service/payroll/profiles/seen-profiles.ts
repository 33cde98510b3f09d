import { monthStart, todayBd } from '../../../model/dates'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { grossPay } from '../../../model/payroll/salary-line'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { costAllocation } from './cost-allocation'
import { shownNumbers } from './numbers'
import { Profiles, type StoredProfile } from './profile-records'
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
  return call.records(Profiles).find().filter(wasHere).map(profileView(call))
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
    const a = pay.on(profile, today)
    const colleague = byId.get(profile.person)
    return {
      id: profile.id,
      person: profile.person,
      name: colleague?.name ?? profile.name,
      a,
      cm: profile.cm,
      thr: profile.thr,
      inv: profile.inv,
      start: colleague?.startDate.slice(0, 7) || profile.start,
      etds: profile.etds,
      st: colleague?.status === 'Left' ? 'Left' : profile.st,
      psr: profile.psr,
      email: profile.email,
      desig: profile.desig || colleague?.jobTitle || '',
      sid: profile.sid,
      ...numbersOf(profile),
      pfe: profile.pfe,
      loan: profile.loan,
      total: grossPay({ a }),
      dept: costAllocation(call, profile),
      rev: profile.rev,
    }
  }
}
