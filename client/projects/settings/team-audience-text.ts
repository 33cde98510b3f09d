/*
 * Turns a team's audience into one sentence: a fixed one for everyone, otherwise the members, any
 * custom extras and the owners.
 */
import type { TeamAudience } from '../../../model/projects/work'
import { plural } from '../../../model/words'

const ROLES: Record<string, string> = { admin: 'People admins', manager: 'managers', member: 'members' }

/** "Its members, Sales, managers and owners see it" */
export function teamAudienceText({ mode, depts, roles, people, profiles }: TeamAudience) {
  if (mode === 'everyone') return 'Everyone in the company sees it'
  // Only custom mode reads the lists, so leftovers from an earlier choice stay unsaid. Empty parts
  // come out as false and are filtered before joining; a role without a wording shows as it is.
  const others = mode === 'custom' && [
    ...depts,
    ...roles.map(role => ROLES[role] ?? role),
    people.length > 0 && `${people.length} more ${people.length === 1 ? 'person' : 'people'}`,
    profiles.length > 0 && plural(profiles.length, 'access profile'),
  ]
  return `${['Its members', ...(others || [])].filter(Boolean).join(', ')} and owners see it`
}
