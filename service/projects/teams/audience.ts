/*
 * Turns the departments of a team's audience from names into ids for storing and back for showing,
 * refusing an unknown name on the way in and leaving out an id without a name on the way out.
 */
import type { TeamAudience } from '../../../model/projects/work'
import { normText } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { departmentNames } from '../../people'

/** Screens name departments; records hold their ids, so that a new name changes nothing. */
export function departmentId(call: ReadCall, name: string) {
  // An empty name means no department, which is a valid choice and not an unknown one.
  if (!name) return ''
  const [id] = [...departmentNames(call)].find(([, known]) => normText(known) === normText(name)) ?? []
  return id ?? refuse(`There is no department called ${name}.`, 'notfound')
}

export const storedAudience = (call: ReadCall, see: TeamAudience): TeamAudience => ({
  ...see,
  depts: see.depts.map(name => departmentId(call, name)),
})

export const shownAudience = (see: TeamAudience, names: ReadonlyMap<string, string>): TeamAudience => ({
  ...see,
  depts: see.depts.flatMap(id => names.get(id) ?? []),
})

/**
 * One object shared by its users: spread it into a new one to change a field.
 */
export const ITS_MEMBERS: TeamAudience = { mode: 'members', depts: [], roles: [], profiles: [], people: [] }
