import { todayBd } from '../../../model/dates'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { grossPay } from '../../../model/payroll/salary-line'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { costAllocation } from './cost-allocation'
import { Profiles, type StoredProfile } from './profile-records'
import { usualPayOn } from './usual-pay'

/** Everybody who is paid, or was, with their numbers hidden. */
export function seenProfiles(call: ReadCall): PayProfile[] {
  const view = profileView(call)
  return call.records(Profiles).find().map(view)
}

export const seenProfile = (call: ReadCall, profile: Rec<StoredProfile>) => profileView(call)(profile)

function profileView(call: ReadCall) {
  const payOn = usualPayOn(call, todayBd(call.now))
  const { byId } = everyone(call)
  return (profile: Rec<StoredProfile>): PayProfile => {
    const a = payOn(profile)
    const colleague = byId.get(profile.person)
    return {
      id: profile.id,
      person: profile.person,
      name: colleague?.name ?? profile.name,
      tin: profile.tinShown,
      a,
      cm: profile.cm,
      thr: profile.thr,
      inv: profile.inv,
      start: profile.start,
      etds: profile.etds,
      st: profile.st,
      psr: profile.psr,
      email: profile.email,
      desig: profile.desig || colleague?.jobTitle || '',
      sid: profile.sid,
      bank: profile.bank,
      acct: profile.acctShown,
      pfe: profile.pfe,
      loan: profile.loan,
      total: grossPay({ a }),
      dept: costAllocation(call, profile),
      rev: profile.rev,
    }
  }
}
