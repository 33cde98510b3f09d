import type { ReadCall } from '../kernel/call'
import { whoMay } from './access/who-may'
import { everyone } from './everyone'

/** What most changes ask first: who is there, and who of them answers for others. */
export function readAll(call: ReadCall) {
  everyone(call)
  for (const least of ['manager', 'admin'] as const) whoMay(call, 'time.leave.decide', least)
}
