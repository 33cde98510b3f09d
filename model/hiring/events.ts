import type { KnownBy } from '../erased'

export interface HiringEvents {
  'application.sent': { application: string; job: string }
  /** approved or turned down */
  'application.decided': { application: string }
  /** a meeting with applicants is booked, moved or off, or names somebody no more: a call, or an invitation by its application */
  'interview.changed': { interview: string }
  /** what tells who they are is removed */
  'application.erased': { application: string; known: KnownBy }
  /** somebody is hired: their joining steps wait for them, and their contracts are to be sent */
  'application.approved': { application: string; job: string; person: string }
  /** after an approval: they don't join after all */
  'offer.withdrawn': { application: string; person: string; reason: string }
}
