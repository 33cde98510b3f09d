import { type AccessArea, type AreaLevel, levelIn, outranks, type Role, raisedRole, reaches } from './access'
import type { CompanyModule } from './company/details'
import type { CompliancePermission } from './people/access-levels'

/**
 * What somebody needs to do or to open something, said as data: methods, pages, the navigation, the search, badges and the
 * assistant all ask `lackOf`. Everything that it names must hold.
 */
export interface Right {
  /** the least role, which a level in `area` can raise */
  role?: Role
  /** the part of the product in which it lies: closed with it, and only looked at where its level is "view" */
  area?: AccessArea
  /** another part that mustn't be closed to them either, as it shows here as well */
  besides?: AccessArea
  /** the least level there, where no role has a say */
  level?: AreaLevel
  /** any level of their own there does in place of the role */
  orLevel?: true
  /** what they may do in Compliance, or one of several things */
  permission?: CompliancePermission | readonly CompliancePermission[]
  /** what the company must have switched on */
  module?: CompanyModule
  /** looking alone doesn't do, also not for what only reads; this tells whoever may do no more */
  changes?: string
  /** closed to an owner who looks at the app as somebody else; this tells them why */
  personal?: string
}

/** What is known of whoever asks. */
export interface Standing {
  role: Role
  areas: Partial<Record<AccessArea, AreaLevel>>
  permissions: readonly CompliancePermission[]
  modules: readonly CompanyModule[]
  /** an owner looks at the app in their place */
  isViewed?: boolean
}

/** What is in somebody's way, the first of what a right names; nothing where they may. */
export function lackOf(
  right: Role | Right,
  who: Standing,
  does: 'read' | 'change' = 'read',
): keyof Right | undefined {
  const {
    role = 'guest',
    area,
    besides,
    level,
    orLevel,
    permission,
    module,
    changes,
    personal,
  } = rightOf(right)
  if (personal && who.isViewed) return 'personal'
  if (module && !who.modules.includes(module)) return 'module'
  if (area && !isOpenIn(who, area, does)) return 'area'
  if (besides && !isOpenIn(who, besides, does)) return 'area'
  if (area && level && !reaches(levelOf(who, area), level)) return 'level'
  const own = area && who.areas[area]
  if (!(orLevel && own) && !outranks(raisedRole(who.role, own), role)) return 'role'
  if (permission && ![permission].flat().some(one => who.permissions.includes(one))) return 'permission'
  if (changes && area && !isOpenIn(who, area, 'change')) return 'changes'
  return undefined
}

/** A role alone is short for a right that asks for nothing else. */
export const rightOf = (right: Role | Right): Right => (typeof right === 'string' ? { role: right } : right)

type WithAreas = Pick<Standing, 'role' | 'areas'>

/** Whether a person may read in an area, or change what it holds, as far as its level says. */
export function isOpenIn({ role, areas }: WithAreas, area: AccessArea, does: 'read' | 'change' = 'read') {
  if (role === 'owner') return true
  const level = levelIn(areas, area)
  return level !== 'off' && (level !== 'view' || does === 'read')
}

/** The level of a person in an area that goes by levels alone, such as Money: no role opens it but an owner's. */
export const levelOf = ({ role, areas }: WithAreas, area: AccessArea): AreaLevel =>
  role === 'owner' ? 'owner' : (levelIn(areas, area) ?? 'off')
