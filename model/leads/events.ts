import type { KnownBy } from '../erased'

export interface LeadEvents {
  /** an enquiry of somebody new, at the moment at which they asked */
  'lead.added': { lead: string; at: string }
  /** in whichever way: called, moved on, bought, lost */
  'lead.changed': { lead: string }
  /** they bought */
  'lead.won': { lead: string; sale: string }
  'lead.erased': { lead: string; known: KnownBy }
}
