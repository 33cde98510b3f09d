/** The company as one record: every module that prints, counts or files in its name reads it here. */
export interface CompanyDetails {
  name: string
  size: string
  /** how its founder heard of VexoKX */
  heard: string
  tz: string
  /** what it wanted to sort out first */
  focus: string
  modules: CompanyModule[]
  /** the day on which it was founded here */
  since: string
  /** pending while the operator looks at a new company */
  state: 'pending' | 'active'
}

export const COMPANY_MODULES = [
  'chat',
  'payroll',
  'leads',
  'compliance',
  'training',
  'incentives',
  'hiring',
  'accounting',
] as const
export type CompanyModule = (typeof COMPANY_MODULES)[number]
