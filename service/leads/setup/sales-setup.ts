import { IN_LEADS } from '../../../model/leads/rights'
import { FIRST_RULES, type LeadsRules } from '../../../model/leads/rules'
import type { LeadJourneySettings, LeadsSales, SalesCompany, SetupPart } from '../../../model/leads/setup'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { seenWith } from '../../kernel/rights'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'

export interface StoredSetup
  extends Pick<LeadsSales, 'style' | 'word' | 'trialDays' | 'questions' | 'templates'> {
  sections: Partial<Record<SetupPart, true>>
  done: boolean
  company: SalesCompany
  journey?: LeadJourneySettings | undefined
  rules: LeadsRules
  sources: string[]
  /** reasons that the company wrote, without those that Leads gives itself */
  notASale: string[]
  unqualified: string[]
  /** as long as nobody wrote any, the usual ones; they can be empty */
  signWa?: string | undefined
  signMail?: string | undefined
  newLeadTo: string
  /** ways in which sellers found leads themselves */
  channels: string[]
}

export const SalesSetup = kind<StoredSetup>('leads_setup', { area: 'leads', seenBy: seenWith(IN_LEADS) })

/** What stands until somebody writes something else. */
export const FIRST_SETUP: StoredSetup = {
  sections: {},
  done: false,
  style: 'meeting',
  word: 'Meeting',
  trialDays: 7,
  questions: [],
  templates: {},
  company: { name: '', about: '', website: '', bookingLink: '' },
  rules: FIRST_RULES,
  sources: ['Facebook', 'Website', 'Referral', 'Walk-in', 'Phone call', 'Event'],
  notASale: [
    'No need / not interested',
    'Price too high',
    'Bought from somebody else',
    'Using another tool / doing it manually',
  ],
  unqualified: ['Outside our area', 'Too small for us', 'Looking for a job'],
  newLeadTo: '',
  channels: ['Cold call', 'Referral', 'Walk-in / event', 'Facebook group / page', 'WhatsApp', 'Other'],
}

export const salesSetup = single(SalesSetup, 'setup', FIRST_SETUP)

/** What stands in messages and texts until somebody writes it in the setup. */
export function sellingCompany(call: ReadCall): SalesCompany {
  const { company } = salesSetup.get(call)
  const { name, papers } = companyDetails(call)
  return { ...company, name: company.name || name, website: company.website || (papers?.website ?? '') }
}
