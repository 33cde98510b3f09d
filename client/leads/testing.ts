/*
 * Builds complete sample data for tests, so that a test names only the fields it cares about.
 * aLead makes one lead, and aBoot wraps leads in the first answer the pages read. They fit
 * together: the lead belongs to 'rafi', who is also the reader, and came in an hour before the
 * boot's `now`.
 */
import { OUTCOMES } from '../../model/leads/call-log'
import type { Lead } from '../../model/leads/lead'
import type { LeadsBoot } from '../../model/leads/methods'
import type { LeadsSales } from '../../model/leads/setup'

/**
 * `more` is spread last and so wins over each default. The merge is shallow: a given `profile`
 * replaces the whole object. Two leads in one test need ids of their own, as both would otherwise
 * be 'l1'.
 */
export const aLead = (more: Partial<Lead> = {}): Lead => ({
  ...{ id: 'l1', name: 'Tania Sultana', phone: '01711000001', email: '', biz: '', website: '', page: '' },
  ...{ cameIn: '2026-12-01T09:00:00', cameFrom: 'Facebook', adForm: '', owner: 'rafi', heat: 'Hot' },
  ...{ stage: '1 · New', cstep: '', closed: false, lost: '', doBy: '', followUp: '', linkSentAt: '' },
  ...{ demoAt: '', demoStatus: '', callsMade: 0, lastOutcome: '', account: '', paidOn: '', plan: '' },
  ...{ cancelledOn: '', cancelReason: '', notes: '', profile: {}, hasNotes: false, ...more },
})

/**
 * Its nested objects are shared by all boots, so a test must not change them in place.
 */
const SALES: LeadsSales = {
  ...{ style: 'meeting', word: 'Meeting', trialDays: 7, questions: [], purposes: [], templates: {} },
  ...{ defaults: {}, signWa: '', signMail: '', defaultSign: { wa: '', mail: '' }, signers: {} },
  ...{ sourceTexts: [], products: [], company: { name: 'Padma', about: '', website: '', bookingLink: '' } },
}

/** What every page of Leads reads first. */
export const aBoot = (leads: Lead[], sales: Partial<LeadsSales> = {}): LeadsBoot => ({
  ...{ ver: '1', now: '2026-12-01T10:00:00', lean: true, leads, isWhole: true, gone: [], demos: [] },
  hasClosed: false,
  me: {
    ...{ id: 'rafi', name: 'Rafi', email: '', role: '', admin: false, assigner: false },
    ...{ team: [], managers: [] },
  },
  ...{ setup: { done: true, sections: {}, maxTries: 5 }, sales: { ...SALES, ...sales }, outcomes: OUTCOMES },
  ...{ lists: { lost: [], plans: [] }, target: 40, doneToday: 0, callHours: [9, 21], pickup: [] },
})
