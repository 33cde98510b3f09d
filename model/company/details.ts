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
  /** the moment, for those founded since it is noted */
  foundedAt?: string
  state: CompanyState
  papers?: CompanyOnPaper
  /** how it stood with the VAT office since when, oldest first; the first one since it began */
  vat?: VatTime[]
}

export interface VatTime {
  status: VatStanding
  since: string
  /** the date of a newer certificate, with which the registration went on */
  renewed?: string
}

/** What another date of the registration is: that of a newer certificate, or the right one in place of a wrong one. */
export const VAT_DATES = ['newer', 'right'] as const
export type VatDate = (typeof VAT_DATES)[number]

/** Whether it may work here, as whoever runs VexoKX decides: a new one may have to wait for a look at it. */
export type CompanyState = 'active' | 'pending' | 'suspended' | 'closed'

export type VatStanding = 'registered' | 'enlisted' | 'none'

/** What its papers print beside the name, as far as anybody filled it in. */
export interface CompanyOnPaper {
  legalName?: string
  address?: string
  phone?: string
  email?: string
  website?: string
  /** number of the registration */
  reg?: string
  tin?: string
  /** id of the stored picture */
  logo?: string
  legalForm?: string
  country?: string
  incorporated?: string
  /** the tax circle and zone, with commas between them */
  taxCircle?: string
  bin?: string
  vatDivision?: string
  vatFrom?: string
  tradeLicence?: string
  tradeLicenceFrom?: string
  tradeLicenceTo?: string
  /** "30 June" */
  yearEnd?: string
  /** its banks with commas between them, the usual one first */
  bank?: string
  auditor?: string
  taxPractitioner?: string
  startupNo?: string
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

export const COMPANY_MODULE_LABELS: Record<CompanyModule, string> = {
  chat: 'Chat',
  payroll: 'Salary',
  leads: 'Leads',
  compliance: 'Compliance',
  training: 'Onboarding',
  incentives: 'Incentives',
  hiring: 'Hiring',
  accounting: 'Money',
}
