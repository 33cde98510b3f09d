import type { ChangeCall } from '../../kernel/call'
import { Applications } from '../applications/applications'
import { Calls } from './calls'

/** Whoever is to meet applicants in a call that stands sees them, also when they have no other part in the job. */
export function keepPanels(call: ChangeCall, applications: string[]) {
  for (const id of applications) {
    const calls = call.records(Calls).find({ applications: { has: id }, status: 'scheduled' })
    call.records(Applications).change(id, { panel: [...new Set(calls.flatMap(({ panel }) => panel))] })
  }
}
