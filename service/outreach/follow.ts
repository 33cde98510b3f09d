import type { ChangeCall } from '../kernel/call'
import { reachable } from './people/reachable'
import { Attempts, Runs } from './runs/runs'
import { stopRun } from './runs/stop-run'
import { whyOver } from './runs/why-over'

/** Colleagues took over, or there is nothing left to reach them for: their plans end at once. */
export function followPerson(call: ChangeCall, target: string) {
  for (const run of call.records(Runs).find({ target, status: { in: ['active', 'waiting'] } })) {
    const why = whyOver(call, run, reachable(call, run.audience, target))
    if (why) stopRun(call, run, why)
  }
}

/** What was said with them, and where they were reached, goes with them. */
export function forgetPerson(call: ChangeCall, target: string) {
  followPerson(call, target)
  for (const { id } of call.records(Attempts).find({ target })) {
    call.records(Attempts).change(id, { to: '', summary: '', transcript: [], error: '' })
    call.records(Attempts).forget(id)
  }
}
