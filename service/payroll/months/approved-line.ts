import type { CostAllocation } from '../../../model/payroll/pay-profile'
import { netPay } from '../../../model/payroll/salary-line'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { amountsOn } from '../documents/sent-slips'
import { costAllocation } from '../profiles/cost-allocation'
import { knownAs, nameOnPay, paidAs } from '../profiles/paid-as'
import { Profiles, type StoredProfile } from '../profiles/profile-records'
import { payrollSettings } from '../settings'
import { Lines, type StoredLine } from './month-records'

/**
 * Fixes what each person takes home, who bears it, and where it goes. In a month that was opened again, whoever had
 * nothing put right keeps what was fixed before.
 */
export function fixedLine(
  call: ReadCall,
  { gratuity: _gratuity, ...line }: Rec<StoredLine>,
  day: string,
): Rec<StoredLine> {
  const profile = call.records(Profiles).need(line.profile)
  const { alloc } = costAllocation(call, profile, day)
  const { before } = line
  const fixed =
    before?.says === saysNow(call, line, { profile, alloc, day })
      ? before.fixed
      : {
          ...{ name: nameOnPay(call, profile), net: netPay(line), alloc, paidAs: paidAs(call, profile, day) },
          gratuity: gratuityOf(call, line),
        }
  return { ...line, ...fixed }
}

export function openLine(
  call: ChangeCall,
  { net, alloc, paidAs, gratuity, before: _before, ...line }: Rec<StoredLine>,
  day: string,
) {
  const profile = call.records(Profiles).need(line.profile)
  const says = saysNow(call, line, { profile, alloc: costAllocation(call, profile, day).alloc, day })
  call.records(Lines).save({ ...line, before: { says, fixed: { net, alloc, paidAs, gratuity } } })
}

/** What of the company's contribution goes to the gratuity fund: as said of this line, as approved, or as usual. */
export const gratuityOf = (call: ReadCall, { amounts, fundSplit, gratuity }: StoredLine) =>
  fundSplit?.gf ?? gratuity ?? (payrollSettings.get(call).fund === 'gf' ? amounts.pf : 0)

/** All that somebody may put right while a month is open: a profile that had changed before isn't among it. */
const saysNow = (
  call: ReadCall,
  line: StoredLine,
  { profile, alloc, day }: { profile: StoredProfile; alloc: CostAllocation['alloc']; day: string },
) => JSON.stringify([amountsOn(line), knownAs(call, profile, day), alloc])
