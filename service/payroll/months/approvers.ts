import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { Profiles } from '../profiles/profile-records'
import { withSalaries } from '../rights'
import { Runs, type StoredRun } from './month-records'

/**
 * Whoever had no hand in a month approves it. Where everybody with access had one, an owner does: nobody else decides on
 * their own pay.
 */
export function approversOf(call: ReadCall, { preparedBy }: StoredRun) {
  const all = withSalaries(call)
  const isOwner = (id: string) => everyone(call).byId.get(id)?.role === 'owner'
  const others = all.filter(id => !preparedBy.includes(id) && (isOwner(id) || !hasRaisedThemselves(call, id)))
  return others.length ? others : all.filter(isOwner)
}

/** Nobody else has approved a month yet with the usual pay that they set for themselves. */
function hasRaisedThemselves(call: ReadCall, person: string) {
  const { paySet } = call.records(Profiles).first({ person }) ?? {}
  if (paySet?.by !== person) return false
  return !call
    .records(Runs)
    .find({ month: { from: paySet.at.slice(0, 4) } })
    .some(({ approved, filledAt }) => approved && approved.by !== person && filledAt > paySet.at)
}
