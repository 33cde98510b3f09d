import { setImmediate } from 'node:timers/promises'
import type { ReadCall } from '../kernel/call'
import { whoMay } from './access/who-may'
import { everyone, readEveryoneAhead } from './everyone'

/** What most changes ask first: who is there, and who of them answers for others. Others save in between. */
export async function readAll(call: ReadCall) {
  await readEveryoneAhead(call)
  call.company.db.snapshot(() => everyone(call))
  for (const least of ['manager', 'admin'] as const) {
    await setImmediate()
    call.company.db.snapshot(() => whoMay(call, 'time.leave.decide', least))
  }
}
