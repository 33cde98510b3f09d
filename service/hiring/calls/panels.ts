import type { ChangeCall } from '../../kernel/call'
import { Applications } from '../applications/applications'
import { Calls, type StoredCall } from './calls'
import { Invites } from './invites'

/** Whoever is to meet applicants sees them while that stands, also when they have no other part in the job. */
export function keepPanels(call: ChangeCall, applications: string[]) {
  for (const id of applications) {
    const calls = call.records(Calls).find({ applications: { has: id }, status: 'scheduled' })
    const invite = call.records(Invites).get(id)
    const hosts = invite && !invite.isCancelled ? [invite.by] : []
    call.records(Applications).change(id, {
      panel: [...new Set([...calls.flatMap(({ panel }) => panel), ...hosts])],
    })
  }
}

/** With their first call, Hiring opens to somebody: also in an app that is open by then. */
export function openToPanel(call: ChangeCall, { panel }: StoredCall) {
  for (const id of panel) if (call.records(Calls).count({ panel: { has: id } }) === 1) call.touch('boot', id)
}
