import type { WrittenPage } from '../kernel/written-page'

/** How leads come in by themselves. */
export interface IntakeMethods {
  'leads.form.get'(): WebsiteForm
  /** its address stays, whatever comes */
  'leads.form.save'(form: WebsiteForm): WebsiteForm
  /** gives it a new address; the old one, and every page that shows it, stops */
  'leads.form.reset'(): WebsiteForm
  /** what a visitor sent, by the key in the form's address */
  'leads.form.send'(key: string, fields: Record<string, string>): WrittenPage
  'leads.intake.status'(): LeadIntakeStatus
}

/** The enquiry form that a company puts on its website. */
export interface WebsiteForm {
  /** takes enquiries */
  on: boolean
  url: string
  title: string
  intro: string
  /** for whoever has sent it */
  thanks: string
  /** what its leads are called in Leads */
  source: string
  /** asks for the name of their business */
  business: boolean
}

/** Moments, empty for never. */
export interface LeadIntakeStatus {
  gmail: { lastRun: string }
  fbforms: { set: boolean; lastRun: string; lastError: string }
}
