import type { Page, PageAsked } from '../page'
import type { Traits } from '../traits'
import type { AdSpendChange, AdSpendList } from './ad-spend'
import type { AfterCall, CallSaved, LeadCallLog, Outcome } from './call-log'
import type { CommissionReport } from './commission'
import type { AdConnection, ConnectorSyncAnswer, FormConnection, MetaAdsTest } from './connections'
import type { FiguresAsked, LeadsFigures } from './figures'
import type { IntakeMethods } from './intake'
import type { Lead, LeadHistoryEntry, MeetingState, NotedLead } from './lead'
import type { PriceSettings } from './products'
import type { LeadJourneySettings, LeadsSales, LeadsSetup, SetupPart } from './setup'

export interface LeadMethods
  extends WorkingMethods,
    RecordMethods,
    SetupMethods,
    PriceMethods,
    ConnectorMethods,
    IntakeMethods {}

export const leadTraits = {
  'leads.channels': 'read',
  'leads.commission': 'read',
  'leads.intake.status': 'read anew',
  'legacy:apiAlertInfo': 'read',
} as const satisfies Traits<LeadMethods>

interface WorkingMethods {
  /** all open leads of the caller, page by page; with the mark of an earlier answer only what changed since */
  'legacy:apiBoot'(asked: { lean: true; since?: string; after?: string }): LeadsBoot | { same: true }
  'legacy:apiHistory'(lead: string): LeadHistoryEntry[]
  'legacy:apiLogCall'(lead: string, log: LeadCallLog): CallSaved
  /** what logging it would do, before anybody does */
  'leads.afterCall.get'(lead: string, log: LeadCallLog): AfterCall
  'legacy:apiFunnel'(lead: string, step: FunnelStep, data: FunnelData): Undoable
  'legacy:apiDemoStatus'(lead: string, state: MeetingState): Undoable
  'legacy:apiCallLater'(lead: string, at: string): Undoable
  /** somebody began to call or opened a message */
  'legacy:apiNoteDial'(lead: string, kind: 'call' | 'wa' | 'mail', purpose: string): void
  /** owners by lead, each an id or empty */
  'legacy:apiAssign'(owners: Record<string, string>, note: string): { per: Record<string, number> }
  /** one of the company's own steps, or empty for the automatic journey */
  'legacy:apiMoveStep'(lead: string, step: string): void
  'legacy:apiAddNote'(lead: string, text: string): LeadHistoryEntry
  'legacy:apiUndo'(token: string): void
  'legacy:apiAlertInfo'(): { email: string }
  'legacy:apiAlertTest'(): void
}

interface RecordMethods {
  /** one that the caller sees, also when it's closed */
  'leads.lead.get'(lead: string): Lead
  'leads.find.list'(typed: string): Lead[]
  'leads.closed.list'(asked: ClosedAsked): ClosedLeads
  /** of one seller, or of all whom the caller sees */
  'leads.customers.list'(asked: PageAsked & { owner?: string | undefined }): Page<Lead>
  /** open leads with a note, the newest note first */
  'leads.notes.list'(asked: PageAsked & { owner?: string | undefined }): Page<NotedLead>
  /** what was done and what came of it from one day to another; of one person, or of all whom the caller sees */
  'leads.figures.get'(asked: FiguresAsked): LeadsFigures
  'leads.add'(lead: NewLead): { id: string } | DuplicateLead
  'leads.channels'(): string[]
  'leads.channel.add'(channel: string): { list: string[]; label: string }
  'leads.contact.save'(lead: string, contact: LeadContact): { same?: true; undo?: string }
  'leads.call.correct'(lead: string, call: number, change: { outcome?: Outcome; note: string }): void
  'leads.note.edit'(lead: string, note: string, text: string): void
  'leads.note.delete'(lead: string, note: string): void
  'leads.reopen'(lead: string, reason: string): void
  'leads.cancel'(
    lead: string,
    said: { reason: string; text?: string; on: string },
  ): { cancelledOn: string; undo: string }
  'leads.erase'(lead: string, reason: string): void
}

export interface SetupMethods {
  'legacy:apiSetupGet'(): LeadsSetup
  'legacy:apiSetupSave'(part: SetupPart, value: SetupChange): LeadsSetup
  'legacy:apiSetupDone'(): LeadsSetup
  /** without an id somebody new is invited */
  'legacy:apiTeamSave'(member: TeamChange): LeadsSetup
  /** tells somebody by mail how they sign in */
  'legacy:apiTeamInvite'(person: string): { to: string }
}

export interface PriceMethods {
  'leads.settings.get'(): PriceSettings
  'leads.settings.save'(settings: PriceSettings): PriceSettings
  'leads.ads.list'(from: string, to: string): AdSpendList
  'leads.ads.save'(lines: AdSpendChange[]): AdSpendList
  /** from one month or day to another */
  'leads.commission'(asked: { from: string; to: string }): CommissionReport
}

export interface ConnectorMethods {
  'connectors.meta.get'(): AdConnection
  'connectors.meta.save'(change: { account?: string; token?: string; disconnect?: true }): AdConnection
  'connectors.meta.test'(): MetaAdsTest
  'connectors.meta.sync'(): ConnectorSyncAnswer<AdConnection>
  'connectors.metaLeads.get'(): FormConnection
  'connectors.metaLeads.save'(change: { formIds?: string; token?: string; disconnect?: true }): FormConnection
  'connectors.metaLeads.sync'(): ConnectorSyncAnswer<FormConnection>
}

export interface Undoable {
  /** works once, for a quarter of an hour */
  undo: string
}

export type FunnelStep = 'demo' | 'account' | 'paid' | 'close'
export interface FunnelData {
  at?: string | undefined
  plan?: string | undefined
  reason?: string | undefined
}

/** What every page of Leads works from. */
export interface LeadsBoot {
  /** sent back with the next question */
  ver: string
  now: string
  lean: true
  me: LeadsMe
  /** in the order in which they are worked: late ones first, then by the moment at which they are due */
  leads: Lead[]
  /** all of them, or only what changed */
  isWhole: boolean
  /** ids of those that are no longer open or no longer the caller's */
  gone: string[]
  /** where the next page begins */
  next?: string | undefined
  /** some of the caller's are closed by now, or became customers */
  hasClosed: boolean
  setup: {
    done: boolean
    sections: Partial<Record<SetupPart, true>>
    maxTries: number
    journey?: LeadJourneySettings | undefined
  }
  sales: LeadsSales
  outcomes: Record<Outcome, string>
  lists: { lost: string[]; plans: string[] }
  /** meetings of colleagues, whose leads the caller doesn't see */
  demos: BookedMeeting[]
  target: number
  doneToday: number
  ramp?: { liveWeek: number; base: number } | undefined
  callHours: [start: number, stop: number]
  /** by hour of the day: calls, and how many of them were answered */
  pickup: [calls: number, answered: number][]
}

export interface SalesPerson {
  id: string
  name: string
  /** the last day of leave from which they aren't back for days */
  awayUntil?: string | undefined
}

/** People by id; names are for reading. */
export interface LeadsMe {
  id: string
  name: string
  email: string
  role: string
  /** sees and assigns everybody's leads, and changes the setup */
  admin: boolean
  /** works their own leads and hands out new ones */
  assigner: boolean
  team: SalesPerson[]
  /** names of some who run sales, to whom sellers turn; owners only where nobody else does */
  managers: string[]
}

export interface BookedMeeting {
  id: string
  at: string
  /** id of who holds it */
  by: string
  name: string
  biz: string
}

export interface ClosedAsked extends PageAsked {
  typed?: string | undefined
  group?: ClosedGroup | undefined
  /** days of the last contact */
  from?: string | undefined
  to?: string | undefined
}

export const CLOSED_GROUPS = {
  cancelled: { label: 'Cancelled', hint: 'Were customers, then cancelled' },
  unqualified: { label: 'Unqualified', hint: 'Not a fit for us' },
  lost: { label: 'Lost', hint: 'Said no, wrong number or no answer after {tries}' },
  other: { label: 'Duplicates and other', hint: 'Duplicates and anything else closed' },
} as const
export type ClosedGroup = keyof typeof CLOSED_GROUPS

export interface ClosedLeads extends Page<Lead> {
  /** all that are closed, whatever is asked */
  total: number
  /** of what is asked, in each group */
  counts: Record<ClosedGroup, number>
}

export interface NewLead {
  name: string
  phone: string
  email?: string | undefined
  business?: string | undefined
  page?: string | undefined
  channel: string
  note?: string | undefined
  /** an id, or empty for nobody; whoever assigns leads may say it */
  owner?: string | undefined
}

/** Already in Leads; who it is stands here only for those who see it. */
export interface DuplicateLead {
  duplicate: true
  id?: string
  name?: string
  owner?: string
}

export interface LeadContact {
  name: string
  phone: string
  email: string
  business: string
  page: string
  website: string
}

export interface TeamChange {
  id?: string | undefined
  name: string
  role: string
  email: string
  access: 'Manager' | 'Assigner' | 'Caller'
  isNew: boolean
}

/** What one part of the setup saves; the service knows which of these belong to it. */
type SetupChange = Record<string, unknown>
