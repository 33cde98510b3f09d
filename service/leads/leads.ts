import { isCancelled, isWonStage, type Lead, type LeadCall, stageNumber } from '../../model/leads/lead'
import type { ClosedGroup } from '../../model/leads/methods'
import { bdPhoneDigits } from '../../model/phone'
import { kind } from '../kernel/store/kind'
import { leadsFor } from './sight'

/** A lead with what lists and figures ask it by. */
export interface StoredLead extends Omit<Lead, 'id' | 'heat' | 'closed' | 'lastCall'> {
  closed: boolean
  lastCall?: LeadCall | undefined
  cameOn: string
  /** by which others are known to be the same */
  phoneKey: string
  emailKey: string
  /** other numbers and addresses from which they wrote, as the two above */
  otherKeys?: string[] | undefined
  /** day of the last call, or of coming in */
  lastTouch: string
  /** minutes until somebody first called; -1 before */
  firstCall: number
  /** moment of its newest note; empty before */
  notedAt: string
  /** how far it got, each step a bit: one may be missing between two others */
  got: number
  closedAs: ClosedGroup | ''
  /** where it stood before it was closed or won */
  before?:
    | (Pick<Lead, 'stage' | 'demoStatus' | 'cstep'> & Partial<Pick<Lead, 'doBy' | 'followUp'>>)
    | undefined
  /** of the sale that it became */
  sale: string
  isErased: boolean
}

export const Leads = kind<StoredLead>('lead', {
  // only its seller and who runs sales hear of a change: `tellSales` says so
  area: null,
  seenBy: leadsFor,
  columns: [
    'owner',
    'closed',
    'cameIn',
    'cameOn',
    'cameFrom',
    'demoAt',
    'demoStatus',
    'paidOn',
    'cstep',
    'phoneKey',
    'emailKey',
    'lastTouch',
    'firstCall',
    'got',
    'closedAs',
    'lost',
    'cancelledOn',
    'doBy',
    'followUp',
    'notedAt',
  ],
  lists: ['otherKeys'],
  indexes: [
    ['closed', 'cameIn'],
    ['owner', 'closed', 'cameIn'],
    ['closedAs', 'cameIn'],
    // all that figures ask of the leads of some days, as reading these themselves takes a hundred times as long
    ['cameOn', 'owner', 'cameFrom', 'got', 'firstCall', 'closedAs', 'lost'],
    // the same of all leads there are, in the order in which these are counted
    ['owner', 'cameFrom', 'got', 'closedAs', 'lost', 'cameOn'],
    ['firstCall', 'cameOn', 'owner'],
    ['closedAs', 'owner'],
    ['phoneKey'],
    ['emailKey'],
    ['demoAt', 'demoStatus', 'owner'],
    ['cstep', 'closed'],
    ['paidOn', 'owner'],
    ['cancelledOn', 'paidOn', 'owner'],
    ['demoStatus', 'owner'],
    ['closed', 'owner', 'doBy'],
    ['owner', 'closed', 'followUp'],
    ['closed', 'notedAt'],
  ],
  foundBy: {
    ...{ texts: ['name', 'biz'], phones: ['phone'], asHeard: true, unless: 'isErased' },
    within: ['closed', 'closedAs', 'owner'],
  },
  onChange: (_before, lead) => withColumns(lead),
})

export const GOT = { in: 1, reached: 2, booked: 4, held: 8, trial: 16, paid: 32 } as const
export const gotTo = (got: number, key: keyof typeof GOT) => (got & GOT[key]) > 0

/** What follows from the rest of a lead. */
export function withColumns<Some extends StoredLead>(lead: Some): Some {
  const stage = stageNumber(lead)
  const hasReached = gotTo(lead.got, 'reached') || lead.lastOutcome.startsWith('✓') || stage >= 3
  const got =
    GOT.in |
    (hasReached ? GOT.reached : 0) |
    (lead.demoAt || stage >= 4 ? GOT.booked : 0) |
    (lead.demoStatus === 'Attended' || stage >= 5 ? GOT.held : 0) |
    (lead.account || stage >= 6 ? GOT.trial : 0) |
    (lead.paidOn || stage >= 7 ? GOT.paid : 0)
  return {
    ...lead,
    ...{ got, cameOn: lead.cameIn.slice(0, 10), closedAs: closedAs(lead) },
    phoneKey: bdPhoneDigits(lead.phone),
    emailKey: lead.email.trim().toLowerCase(),
  }
}

function closedAs(lead: StoredLead): StoredLead['closedAs'] {
  if (isCancelled(lead)) return 'cancelled'
  if (!lead.closed || isWonStage(lead)) return ''
  if (lead.stage.includes('Unqualified')) return 'unqualified'
  return lead.stage.includes('Lost') ? 'lost' : 'other'
}

/** One call, as it was logged; read through its lead alone, as is what happened to one. */
export interface StoredCall extends LeadCall {
  lead: string
  day: string
  hour: number
  by: string
  isReached: boolean
}

export const LeadCalls = kind<StoredCall>('lead_call', {
  area: null,
  columns: ['lead', 'k', 'by', 'day', 'when'],
  indexes: [
    ['lead', 'k'],
    ['by', 'when', 'lead'],
    ['day', 'lead'],
  ],
})

export interface StoredEntry {
  lead: string
  at: string
  /** a person, or empty for the service */
  by: string
  /** who did it from outside, such as the website */
  from: string
  what: string
  detail: string
  isNote: boolean
  /** people's ids: who works the lead from then on, and who did before */
  handed?: Record<'to' | 'from', string> | undefined
}

export const LeadHistory = kind<StoredEntry>('lead_history', {
  area: null,
  columns: ['lead', 'at'],
  indexes: [['lead', 'at']],
})

/** How many calls each person made on a day: years of calls are added up from these. */
export const CallDays = kind<{ day: string; by: string; calls: number; reached: number }>('lead_call_day', {
  area: null,
  columns: ['day', 'by', 'calls', 'reached'],
  indexes: [
    ['day', 'by', 'calls', 'reached'],
    ['by', 'day'],
  ],
})
