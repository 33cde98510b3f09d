export interface OutreachEvents {
  /** what came of a call or message of a plan is known, or never will be */
  'outreach.settled': { attempt: string }
}
