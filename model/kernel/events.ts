export interface KernelEvents {
  /** somebody signed out there, or was signed out */
  'session.ended': { session: string }
  /** what a company that opens again was about to mail to people outside, too long ago */
  'mails.missed': { mails: { to: string; subject: string }[] }
}
