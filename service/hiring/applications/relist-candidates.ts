import type { ChangeCall } from '../../kernel/call'
import { keepCandidate, noteApplied } from '../../kernel/candidates'
import { Applications } from './applications'

/** Candidates are known above all companies: where that was lost, and under the ids of a service that the company moved to. */
export function relistCandidates(call: ChangeCall) {
  const { office, company } = call
  const all = call.records(Applications).pick({}, ['candidate', 'email', 'name', 'phone'])
  for (const [id, candidate, email, name, phone] of all) {
    if (!candidate || !email) continue
    const known = keepCandidate(office, { id: candidate, email, name, phone })
    noteApplied(office, known, company.number)
    if (known !== candidate) call.records(Applications).change(id, { candidate: known })
  }
}
