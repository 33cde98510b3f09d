/*
 * Adds, renames and retires the statuses of a team, all of which live in the `states` list of its
 * record, so each change writes that list anew. A removed status stays in the list with `into`
 * naming its successor, which is how `stateNow` leads items that still hold the old id to a
 * current one. Both functions pass `needManagedTeam` before they write.
 */
import type { StateSave } from '../../../model/projects/methods'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { needManagedTeam } from './save-team'
import { statesOf, Teams, teams } from './teams'

export function saveState(call: ChangeCall, { id, teamId, name, cat }: StateSave) {
  const { states } = needManagedTeam(call, teamId)
  // A removed status doesn't count as found, so renaming one is refused as gone; without an id a
  // new status is added.
  const before = states.find(state => state.id === id && !state.into)
  if (id && !before) refuse('This status is gone. Open the team again.', 'notfound')
  if (before && before.cat !== cat)
    refuse('A status stays in its category. Add a new one, then remove this one.')
  // Removed statuses count too, so positions 0, 1 and 3 give 4; the -1 lets an empty list begin at
  // 0.
  const position = Math.max(-1, ...states.map(state => state.position)) + 1
  call.records(Teams).change(teamId, {
    states: before
      ? states.map(state => (state === before ? { ...state, name } : state))
      : [...states, { id: randomText(), name, cat, position }],
  })
}

/** Its items are in the next status of the same sort from then on; their history keeps its name. */
export function deleteState(call: ChangeCall, id: string): { movedTo: string } {
  const owner = [...teams(call).values()].find(({ states }) => states.some(state => state.id === id))
  const team = needManagedTeam(call, owner?.id ?? '')
  const alike = statesOf(team).filter(({ cat }) => cat === team.states.find(state => state.id === id)?.cat)
  const place = alike.findIndex(state => state.id === id)
  if (place < 0) return refuse('This status is gone already.', 'notfound')
  // The next in order takes over, or the one before if the last is removed: of A, B and C, B leads
  // to C, and C to B.
  const next = alike[place + 1] ?? alike[place - 1]
  if (!next)
    return refuse('Every team needs a status of each category. Rename this one, or add another first.')
  call.records(Teams).change(team.id, {
    states: team.states.map(state => (state.id === id ? { ...state, into: next.id } : state)),
    renewed: call.seq(),
  })
  return { movedTo: next.name }
}
