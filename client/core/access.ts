import { type AccessArea, type AreaLevel, levelIn, type Role, raisedRole, reaches } from '../../model/access'
import { levelOf } from '../../model/right'

/** What the person signed in may do, as the boot record says. */
interface Reach {
  role: Role
  /** "manager" works the whole sales team's leads */
  leads?: string
  rules: { areas: Partial<Record<AccessArea, AreaLevel>> }
}

export function areaLevel({ role, rules }: Reach, area?: AccessArea) {
  if (!area) return undefined
  return role === 'owner' ? rules.areas[area] : levelIn(rules.areas, area)
}

export const moneyLevel = ({ role, rules }: Reach) => levelOf({ role, areas: rules.areas }, 'accounting')

export const hasMoneyAccess = (user: Reach, wanted: AreaLevel = 'view') => reaches(moneyLevel(user), wanted)

/** The person as the pages of an area see them; null when the area is shut to them. */
export function userForArea<User extends Reach>(user: User, area?: AccessArea): User | null {
  const level = areaLevel(user, area)
  if (!level || level === 'view' || user.role === 'owner') return user
  if (level === 'off') return null
  if (area === 'leads') return { ...user, leads: 'manager' }
  const role = raisedRole(user.role, level)
  return role === user.role ? user : { ...user, role }
}
