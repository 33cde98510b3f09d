import { IN_HIRING } from '../../model/hiring/rights'
import type { BootPart } from '../../model/shell/boot'
import type { ReadCall } from '../kernel/call'
import { hasRight } from '../kernel/rights'
import { Calls } from './calls/calls'
import { Invites } from './calls/invites'
import { Jobs, runsHiring } from './jobs/jobs'

/** What of hiring the app opens for the caller; nothing for whoever has no part in it. */
export function hiringOpenTo(call: ReadCall): BootPart {
  if (!hasRight(call, IN_HIRING)) return {}
  const canCreate = runsHiring(call)
  const canManage = canCreate || call.seen(Jobs).count() > 0
  const panel = call.records(Calls).count({ panel: { has: call.me.id } }) > 0
  if (canManage || panel) return { hiring: { canCreate, canManage, panel } }
  const hosts = call.records(Invites).count({ by: call.me.id, isCancelled: false }) > 0
  return hosts ? { hiring: { canCreate, canManage, panel, hosts } } : {}
}
