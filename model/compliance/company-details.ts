import type { CompanyOnPaper } from '../company/details'
import { isCompany } from './setup'

/** The company as its papers, reminders and filings name it, in the order in which it is shown. */
export const COMPANY_LABELS = {
  name: 'Company name',
  legalName: 'Registered name',
  legalForm: 'Legal form',
  country: 'Country',
  reg: 'Registration no (RJSC)',
  incorporated: 'Incorporated on',
  tin: 'e-TIN',
  taxCircle: 'Tax circle / zone',
  bin: 'VAT BIN',
  vatDivision: 'VAT division',
  vatFrom: 'VAT registered from',
  tradeLicence: 'Trade licence no',
  tradeLicenceFrom: 'Trade licence from',
  tradeLicenceTo: 'Trade licence valid to',
  yearEnd: 'Year end',
  address: 'Registered office',
  phone: 'Phone',
  email: 'Email',
  website: 'Website',
  bank: 'Bank',
  auditor: 'Auditor',
  taxPractitioner: 'Income tax practitioner',
  startupNo: 'Startup registration no',
  reminderHour: 'Reminder hour (Dhaka)',
  weekendDays: 'Weekend days',
} satisfies Record<Exclude<keyof CompanyOnPaper, 'logo'> | 'name' | 'reminderHour' | 'weekendDays', string>

export type CompanyDetail = keyof typeof COMPANY_LABELS
export type CompanyFacts = Record<CompanyDetail, string>

export const COMPANY_DETAILS = Object.keys(COMPANY_LABELS) as CompanyDetail[]

/** Asked for with the setup, and changed there: the obligations follow them. */
export const SETUP_DETAILS: CompanyDetail[] = [
  'legalForm',
  'incorporated',
  'yearEnd',
  'bin',
  'tin',
  'tradeLicenceFrom',
]

/** What everything else relies on, as far as the company has it and nobody entered it. */
export function missingDetails(company: CompanyFacts, getsBin: boolean) {
  const hasLicence = Boolean(company.tradeLicenceFrom || company.tradeLicenceTo)
  const needed: Partial<Record<CompanyDetail, boolean>> = {
    name: true,
    reg: isCompany(company.legalForm),
    tin: true,
    bin: getsBin,
    tradeLicence: hasLicence,
  }
  return COMPANY_DETAILS.filter(detail => needed[detail] && !company[detail].trim())
}

export const FIRST_WEEKEND = 'Fri, Sat'

/** From 0, Sunday; as people write them: "Fri, Sat". */
export function weekendDays(text: string) {
  const words = text.toLowerCase().split(/[^a-z]+/)
  const days = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'].flatMap((name, day) =>
    words.some(word => word.startsWith(name)) ? [day] : [],
  )
  return days.length ? days : [5, 6]
}
