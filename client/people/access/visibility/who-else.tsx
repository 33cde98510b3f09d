/*
 * Edits the departments, roles and people that may see a team's work in addition to its own. Each
 * of the three chip lists turns its new choice into a part of the audience, and change merges that
 * part into the present one and saves it at once.
 */
import { ROLE_LABELS } from '../../../../model/access'
import type { TeamAudience } from '../../../../model/projects/work'
import { normText } from '../../../../model/words'
import { ChipListEditor } from './chip-list-editor'
import type { TeamVisibilityProps } from './team-visibility-props'

/**
 * Roles that can be given as a whole; owner and guest aren't offered.
 */
const OFFERED_ROLES = ['admin', 'manager', 'member'] as const

/** Who sees a team's work beside its own people. */
export function WhoElse({ team, visibility, profiles, busy, save }: TeamVisibilityProps) {
  const { see, dept } = team
  // One set answers for people and for role profiles, as both are looked up by id.
  const listed = new Set([...see.people, ...see.profiles])
  const isListed = ({ id }: { id: string }) => listed.has(id)
  // Sends the full audience each time, so the lists that weren't touched keep their content.
  const change = (next: Partial<TeamAudience>) => save({ see: { ...see, ...next } }, 'Saved.')
  // The Roles list mixes built-in roles with profiles, and its onChange sorts the values back into
  // the two fields. Owners and guests are offered as people only if already listed, so that their
  // chips keep a name. The team's own department is left out of the choices.
  return (
    <div className="grid gap-2.5">
      <ChipListEditor
        label="Departments"
        chosen={see.depts}
        choices={visibility.depts
          .filter(({ name }) => normText(name) !== normText(dept))
          .map(({ name }) => [name, name])}
        disabled={busy}
        onChange={depts => change({ depts })}
      />
      <ChipListEditor
        label="Roles"
        chosen={[...see.roles, ...profiles.filter(isListed).map(({ id }) => id)]}
        choices={[
          ...OFFERED_ROLES.map(role => [role, `Every ${ROLE_LABELS[role].toLowerCase()}`] as const),
          ...profiles.map(({ id, name }) => [id, `Every ${name}`] as const),
        ]}
        disabled={busy}
        onChange={chosen =>
          change({
            roles: OFFERED_ROLES.filter(role => chosen.includes(role)),
            profiles: profiles.map(({ id }) => id).filter(id => chosen.includes(id)),
          })
        }
      />
      <ChipListEditor
        label="People"
        chosen={visibility.people.filter(isListed).map(({ id }) => id)}
        choices={visibility.people
          .filter(person => isListed(person) || (person.role !== 'owner' && person.role !== 'guest'))
          .map(({ id, name }) => [id, name])}
        disabled={busy}
        onChange={people => change({ people })}
      />
    </div>
  )
}
