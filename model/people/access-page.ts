import type { AccessArea, AccessRules, Role } from '../access'
import type { LabelColor } from '../label-colors'
import type { ComplianceLevel, CompliancePermission, CompliancePreset, LeadsLevel } from './access-levels'
import type { PersonStatus } from './person'

/** What one person may do, as owners set it. */
export interface AccessPerson {
  id: string
  name: string
  email: string
  title: string
  /** names with commas between them */
  dept: string
  depts: string[]
  role: Role
  profileId: string
  leads: LeadsLevel
  compliance: ComplianceLevel
  perms: CompliancePermission[]
  /** their own, on top of their role's */
  rules?: AccessRules
  /** some of those come from a role that was removed, and end with their next one */
  keepsRemovedRole?: true
  signIn: boolean
  /** they asked that their account be deleted, which happens on that day unless they are let back in */
  deletion?: string
  you: boolean
  founder: boolean
  hr: PersonStatus
  /** their last day has passed, and their leaving checklist isn't finished */
  isGone?: true
  /** how many people report to them */
  reports: number
}

export const PROFILE_COLORS = [
  'blue',
  'teal',
  'green',
  'amber',
  'orange',
  'rose',
  'violet',
  'indigo',
  'cyan',
  'brown',
] as const satisfies LabelColor[]

/** A role of the company's own, named after a job. */
export interface RoleProfile {
  id: string
  name: string
  about: string
  color: (typeof PROFILE_COLORS)[number]
  baseRole: Exclude<Role, 'owner'>
  leads: LeadsLevel
  compliance: CompliancePreset
  /** keys of extra abilities */
  caps: string[]
  rules: AccessRules
  people: number
  rev: number
}

export type RoleProfileDraft = Omit<RoleProfile, 'id' | 'people' | 'rev'> & {
  id?: string
  /** that was seen */
  rev?: number | undefined
}

/** Something people on a role may do beyond it, such as designing courses. */
export interface ExtraAbility {
  key: string
  label: string
  about: string
}

export interface RoleSetup {
  profiles: RoleProfile[]
  caps: ExtraAbility[]
  builtins: { role: Role; rules: AccessRules }[]
}

/** A section of the product with what can be done there, for the editor of rules. */
export interface AccessSection {
  key: AccessArea
  label: string
  /** people can be made manager or People admin in this section alone */
  raisable: boolean
  actions: { fn: string; title: string; kind: 'read' | 'change' | 'danger' }[]
}

export interface Department {
  id: string
  name: string
  headId: string
  headName: string
  people: number
  members: string[]
  teamName: string
}
