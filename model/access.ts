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

export interface AccessRules {
  areas: Partial<Record<AccessArea, Exclude<AreaLevel, 'owner'>>>
  /** names of methods that are switched off */
  deny: string[]
}

export const outranks = (role: Role, least: Role) => ROLES.indexOf(role) >= ROLES.indexOf(least)
