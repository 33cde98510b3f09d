import type { Role } from '../access'
import type { TeamAudience } from './work'

/** Who can open which team's work, for the owners who decide it. */
export interface WorkVisibility {
  teams: TeamVisibility[]
  depts: { name: string; team?: string | undefined }[]
  people: { id: string; name: string; role: Role; dept: string; depts: string[] }[]
}

export interface TeamVisibility {
  id: string
  name: string
  key: string
  color: string
  open: number
  total: number
  dept: string
  see: TeamAudience
  /** added to the team or leading it */
  members: string[]
  /** who can open its work now: everybody but guests, or these */
  seenBy: 'staff' | string[]
}

export const canOpenWork = ({ seenBy }: TeamVisibility, { id, role }: { id: string; role: Role }) =>
  seenBy === 'staff' ? role !== 'guest' : seenBy.includes(id)
