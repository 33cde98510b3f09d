import { todayBd } from '../../../model/dates'
import type { CostAllocation } from '../../../model/payroll/pay-profile'
import { netPay } from '../../../model/payroll/salary-line'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { refuseUnseen } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { amountsOn } from '../documents/sent-slips'
import { allProfiles } from '../profiles/all-profiles'
import { costAllocation } from '../profiles/cost-allocation'
import { knownAs, nameOnPay, paidAs } from '../profiles/paid-as'
import type { StoredProfile } from '../profiles/profile-records'
import { payrollSettings, Settings } from '../settings'
import { asApproved, heldOf } from './held-before'
import type { StoredLine, StoredRun } from './month-records'
import { paidInAll } from './overpaid'

/**
 * Fixes what each person takes home, who bears it, and where it goes. In a month that was opened again, whoever had
 * nothing put right keeps what was fixed before.
 */
export function fixedLine(
  call: ReadCall,
  run: StoredRun,
  { gratuity: _gratuity, opened, ...line }: Rec<StoredLine>,
  day: string,
): Rec<StoredLine> {
  const profile = allProfiles(call).get(line.profile) ?? refuseUnseen()
  const { alloc } = costAllocation(call, profile, day)
  const before = opened ?? line.before
  const net = netPay(line)
  const paid = heldOf(run, before)
  const fixed =
    before?.says === saysNow(call, line, { profile, alloc, day })
      ? { ...before.fixed, paid }
      : {
          ...{ name: nameOnPay(call, profile), net, alloc, paidAs: paidAs(call, profile, day) },
          ...{ gratuity: gratuityOf(call, line), fixedOn: todayBd(call.now) },
          paid: paidInAll(call, line, { paid, net }),
        }
  return { ...line, ...(before && { before }), ...fixed }
}

/** A line with what its month needs to know of it once it is open again, for an approval with this version. */
export function openedLine(
  call: ReadCall,
  run: StoredRun,
  line: Rec<StoredLine>,
  { day, isPaidOut }: { day: string; isPaidOut: boolean },
): Rec<StoredLine> {
  const profile = allProfiles(call).get(line.profile) ?? refuseUnseen()
  const says = saysNow(call, line, { profile, alloc: costAllocation(call, profile, day).alloc, day })
  return { ...line, opened: { version: run.version, isPaidOut, says, ...asApproved(run, line) } }
}

/** What of the company's contribution goes to the gratuity fund: as said of this line, as approved, or as usual. */
export const gratuityOf = (
  call: ReadCall,
  { amounts, fundSplit, gratuity }: Pick<StoredLine, 'fundSplit' | 'gratuity'> & { amounts: { pf: number } },
) => fundSplit?.gf ?? gratuity ?? (paysGratuity(call) ? amounts.pf : 0)

/** Asked for each line of thousands. */
const paysGratuity = keptWhile([Settings], call => payrollSettings.get(call).fund === 'gf')

/** All that somebody may put right while a month is open: a profile that had changed before isn't among it. */
const saysNow = (
  call: ReadCall,
  line: StoredLine,
  { profile, alloc, day }: { profile: StoredProfile; alloc: CostAllocation['alloc']; day: string },
) => JSON.stringify([amountsOn(line), knownAs(call, profile, day), alloc])
