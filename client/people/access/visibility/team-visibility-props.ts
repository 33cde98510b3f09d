import type { RoleProfile } from '../../../../model/people/access-page'
import type { TeamSave } from '../../../../model/projects/methods'
import type { TeamVisibility, WorkVisibility } from '../../../../model/projects/visibility'

export interface TeamVisibilityProps {
  team: TeamVisibility
  visibility: WorkVisibility
  profiles: RoleProfile[]
  busy: boolean
  save: SaveTeam
}

/** Saves a change of one team and then says what was done. */
type SaveTeam = (changes: Pick<TeamSave, 'dept' | 'see'>, done: string) => void
