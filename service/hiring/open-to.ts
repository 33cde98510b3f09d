import { IN_HIRING } from '../../model/hiring/rights'
import type { BootPart } from '../../model/shell/boot'
import type { ReadCall } from '../kernel/call'
import { hasRight } from '../kernel/rights'
import { Calls } from './calls/calls'
import { Jobs, runsHiring } from './jobs/jobs'

/** What of hiring the app opens for the caller; nothing for whoever has no part in it. */
export function hiringOpenTo(call: ReadCall): BootPart {
  if (!hasRight(call, IN_HIRING)) return {}
  const canCreate = runsHiring(call)
  const canManage = canCreate || call.seen(Jobs).count() > 0
  const panel = call.records(Calls).count({ panel: { has: call.me.id } }) > 0
  return canManage || panel ? { hiring: { canCreate, canManage, panel } } : {}
}
