export const ROLES = ['guest', 'member', 'manager', 'admin', 'owner'] as const
export type Role = (typeof ROLES)[number]

export const AREA_LEVELS = ['off', 'view', 'lead', 'admin', 'owner'] as const
export type AreaLevel = (typeof AREA_LEVELS)[number]

/** The parts of the product for which a company can raise or lower what a person may do. */
export const ACCESS_AREAS = [
  'people',
  'time',
  'projects',
  'leads',
  'outreach',
  'social',
  'hiring',
  'training',
  'incentives',
  'docs',
  'compliance',
  'payroll',
  'cosec',
  'insights',
  'packs',
  'accounting',
] as const
export type AccessArea = (typeof ACCESS_AREAS)[number]

export const AREA_LABELS: Record<AccessArea, string> = {
  people: 'People',
  time: 'Time',
  projects: 'Projects',
  leads: 'Leads',
  outreach: 'Outreach',
  social: 'Social',
  hiring: 'Hiring',
  training: 'Onboarding',
  incentives: 'Incentives',
  docs: 'Documents',
  compliance: 'Compliance',
  payroll: 'Salary',
  cosec: 'Company secretarial',
  insights: 'Insights',
  packs: 'Industry packs',
  accounting: 'Money',
}

export interface AccessRules {
  areas: Partial<Record<AccessArea, Exclude<AreaLevel, 'owner'>>>
  /** names of methods that are switched off */
  deny: string[]
}

export const NO_RULES: AccessRules = { areas: {}, deny: [] }

export const ROLE_LABELS: Record<Role, string> = {
  owner: 'Owner',
  admin: 'People admin',
  manager: 'Manager',
  member: 'Member',
  guest: 'Guest',
}

export const outranks = (role: Role, least: Role) => ROLES.indexOf(role) >= ROLES.indexOf(least)

export const reaches = (level: AreaLevel, least: AreaLevel) =>
  AREA_LEVELS.indexOf(level) >= AREA_LEVELS.indexOf(least)

/** The level somebody who is no owner has in an area, if any: the books are closed until somebody opens them. */
export function levelIn(areas: Partial<Record<AccessArea, AreaLevel>>, area: AccessArea) {
  return areas[area] ?? (area === 'accounting' ? 'off' : undefined)
}

const ROLE_OF_LEVEL: Partial<Record<AreaLevel, Role>> = { lead: 'manager', admin: 'admin', owner: 'manager' }

/** The role a person acts with in an area: a level there can raise it, never lower it. */
export function raisedRole(role: Role, level?: AreaLevel) {
  const raised = level && ROLE_OF_LEVEL[level]
  return raised && outranks(raised, role) ? raised : role
}
