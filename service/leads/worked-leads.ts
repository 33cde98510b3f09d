import type { ReadCall } from '../kernel/call'
import { CallDays, Leads } from './leads'
import { levelOnceReady } from './sight'

/** Those who hand out leads may have none of their own, and sellers may have given theirs away since. */
export const workedLeads = (call: ReadCall, person: string, days: { from: string; to: string }) =>
  ['Manager', 'Assigner'].includes(levelOnceReady(call, person)) ||
  call.records(CallDays).first({ by: person, day: days }) !== undefined ||
  call.records(Leads).first({ owner: person, cameOn: days }) !== undefined
