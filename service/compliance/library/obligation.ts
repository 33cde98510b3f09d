import type { CompanyFacts } from '../../../model/compliance/company-details'
import type { DueFrequency } from '../../../model/compliance/due-code'
import type { DueShift, Schedule } from '../../../model/compliance/due-dates'
import type { ComplianceGuide } from '../../../model/compliance/guide'
import type { AREAS } from '../../../model/compliance/rule'
import type { SetupAnswers } from '../../../model/compliance/setup'
import type { Turns } from '../turns'

/** An obligation as the law has it, before a company changes anything about it. */
export interface Obligation {
  /** it never changes: tasks, guides and other modules name it */
  id: `OB-${string}`
  t: string
  cat: (typeof AREAS)[number]
  auth: string
  rep: DueFrequency
  /** its due code, which may follow from what the company says of itself; empty where that isn't known */
  rule: string | ((company: CompanyAnswers) => string)
  /** the first day on which it can be due; the day the company began unless given */
  since?(company: CompanyAnswers): string
  /** the only times that it covers, where another has the others: it is owed for them also once it no longer applies */
  times?(company: CompanyAnswers): Schedule['times']
  /** it accounts for an income year: its day and `since` follow from how that ends */
  ofYear?: true
  /** the task that is made in its place while nobody has said when it is due: no text that we could read tells it */
  asks?: string
  opens?: string
  shift?: DueShift
  remind?: string
  law: string
  miss: string
  appliesTo(company: CompanyAnswers): boolean
  guide: ComplianceGuide
}

export type CompanyAnswers = SetupAnswers & {
  facts: CompanyFacts
  turns?: Turns | undefined
  /** it pays turnover tax instead of VAT */
  isEnlisted?: boolean
}
