import type { Schedule } from './due-dates'
import type { ComplianceGuide } from './guide'

/** An obligation: its tasks are made from it. */
export interface ComplianceRule extends Schedule {
  /** "OB-012" */
  id: string
  t: string
  /** the area */
  cat: string
  /** the authority that it is filed with */
  auth: string
  /** days before it is due on which owners are reminded: "7, 3, 1, 0" */
  remind: string
  /** id of who gets its new tasks, or empty */
  owner: string
  /** act and section */
  law: string
  /** what missing it costs */
  miss: string
  /** whether it applies to this company */
  on: boolean
  needs: string[]
  /** how many steps its guide has */
  ns: number
}

export type RuleDraft = Omit<ComplianceRule, 'id' | 'ns' | 'needs'> & {
  /** none for a new one */
  id?: string | undefined
  /** the one that is kept stays unless given */
  guide?: ComplianceGuide | undefined
}

export const AREAS = [
  'VAT',
  'Income tax',
  'Tax deducted at source',
  'Payroll & people',
  'RJSC & board',
  'Licences',
  'Labour law',
  'Other',
] as const

/** Papers that every company keeps. */
export const COMPANY_RECORDS = [
  'Certificate of incorporation',
  'Memorandum and Articles of Association',
  'e-TIN certificate',
  'VAT registration (BIN) certificate',
  'Trade licence',
  'Office rent agreement',
  'Bank account opening papers',
  'Latest audited accounts',
]
