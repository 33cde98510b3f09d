import type { OwnDay } from '../../../model/leads/figures'
import { callsTarget } from '../../journeys'
import type { ReadCall } from '../../kernel/call'
import { CallDays, Leads } from '../leads'
import { salesSetup } from '../setup/sales-setup'
import { nowOf } from '../work/change-lead'

/** The caller's leads that are to be worked today, late ones too, as Today tells them. */
export const countDueToday = (call: ReadCall) =>
  call.seen(Leads).count({
    ...{ owner: call.me.id, closed: false },
    doBy: { from: '1', to: `${nowOf(call).slice(0, 10)}T23:59:59` },
  })

/** How many calls the caller made today, and how many they are to make. */
export function ownDay(call: ReadCall): OwnDay {
  const today = nowOf(call).slice(0, 10)
  const grown = callsTarget(call, call.me.id)
  return {
    target: grown?.started ? grown.target : salesSetup.get(call).rules.callsPerDay,
    ...(grown?.started && { ramp: { liveWeek: grown.liveWeek, base: grown.base } }),
    doneToday: call.records(CallDays).get(`${today} ${call.me.id}`)?.calls ?? 0,
  }
}
