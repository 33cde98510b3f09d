import type { ReadCall } from '../kernel/call'
import { Leads } from './leads'

/** What somebody still has to call. */
export const openLeadsOf = (call: ReadCall, owner: string) =>
  call.records(Leads).count({ owner, closed: false })
