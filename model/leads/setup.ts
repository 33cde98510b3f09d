import type { LeadsLevel } from '../people/access-levels'
import type { Product } from './products'
import type { LeadsRules } from './rules'

/** How a company sells, part by part, as its managers set it up. */
export interface LeadsSetup {
  setup: {
    /** the parts that somebody went through */
    sections: Partial<Record<SetupPart, true>>
    done: boolean
    company: SalesCompany
    journey?: LeadJourneySettings
  }
  sales: LeadsSales
  rules: LeadsRules
  sources: string[]
  reasons: string[]
  locked: string[]
  alerts: { newLeadTo: string; managers: string[] }
  team: LeadsTeamMember[]
  /** how many leads stand on each of the company's own steps */
  inStep: Record<string, number>
}

/** In the order in which they are gone through. */
export const SETUP_PARTS = {
  company: {
    title: 'Company and calling hours',
    desc: 'Your company, booking page and calling hours.',
  },
  sales: { title: 'How you sell', desc: 'Your sales steps, meeting word and call questions.' },
  journey: { title: 'Journey and steps', desc: 'The steps a lead goes through, in your words.' },
  sources: { title: 'Where leads come from', desc: 'The sources your team picks on every lead.' },
  messages: { title: 'Messages', desc: 'The WhatsApp and email messages your team sends.' },
  team: { title: 'Team and access', desc: 'Who uses Leads and what they can do.' },
  rules: { title: 'Call attempts', desc: 'How many times to try someone, and when.' },
  reasons: {
    title: 'Reasons for closing a lead',
    desc: "What people pick when a lead isn't going ahead.",
  },
  alerts: { title: 'Alerts and targets', desc: 'Who hears about new leads, and the call target.' },
} as const
export type SetupPart = keyof typeof SETUP_PARTS

export interface SalesCompany {
  name: string
  about: string
  website: string
  /** a page where leads choose a time themselves */
  bookingLink: string
}

export const SELLING_STYLES = {
  meeting: {
    title: 'Meeting, then sale',
    desc: 'Call, meet them (a meeting, site visit or consultation), then close the sale.',
  },
  demo: {
    title: 'Demo and trial',
    desc: 'For software: call, show a demo, give a free trial, then they pay.',
  },
  direct: { title: 'Direct sale', desc: 'Call and sell on the phone. No meeting step.' },
} as const
export type SellingStyle = keyof typeof SELLING_STYLES

export interface LeadsSales {
  style: SellingStyle
  /** what the company calls its meeting */
  word: string
  trialDays: number
  company: SalesCompany
  questions: SalesQuestion[]
  purposes: { id: string; label: string }[]
  templates: Record<string, MessageTemplate>
  /** the wording that a company begins with */
  defaults: Record<string, { subject: string; body: string }>
  signWa: string
  signMail: string
  defaultSign: { wa: string; mail: string }
  /** how those sign who sign otherwise than they are called, by the first word of their name */
  signers: Record<string, [name: string, title: string]>
  sourceTexts: SourceText[]
  products: Product[]
}

export interface SalesQuestion {
  q: string
  options: string[]
  /** needed for whoever is interested, or wants to be called back */
  req: ('int' | 'cb')[]
}

export interface MessageTemplate {
  subject: string
  body: string
  /** in the company's own words */
  custom?: boolean | undefined
}

/** What a source stands for in the story of a lead and in messages; an empty match is for all others. */
export interface SourceText {
  match: string
  story?: string
  phrase?: string
}

export interface LeadJourneySettings {
  phases: { id: string; t: string; goal: string }[]
  customer: { t?: string | undefined; goal?: string | undefined }
  /** what differs from the automatic steps, by their id */
  steps: Record<string, Partial<Record<'t' | 'btn' | 'hint' | 'ph', string | undefined>>>
  /** ids of steps by phase */
  order: Record<string, string[]>
  custom: OwnStep[]
}

/** What is saved of a journey; leads of removed steps move to another one, or back to the automatic steps. */
export type JourneyChange = LeadJourneySettings & { moves: Record<string, string> }

/** A step of the company's own: leads are moved there by hand. */
export interface OwnStep {
  id: string
  ph: string
  t: string
  btn: string
  hint: string
  after: string
}

export interface LeadsTeamMember {
  id: string
  name: string
  role: string
  email: string
  access: LeadsLevel
  /** open leads that are theirs */
  open: number
  /** they can sign in, or are invited to */
  hasKey: boolean
  /** invited, and not in the company yet */
  isInvited: boolean
  /** the day on which their account is deleted, as they asked, unless they are let back in */
  deletion?: string
}

export const MOST_PHASES = 5
export const MOST_OWN_STEPS = 12
