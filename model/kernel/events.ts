export interface KernelEvents {
  /** somebody signed out there, or was signed out */
  /** an address takes no mail, which was sent with this `ref` */
  'mail.refused': { ref: string }
  'session.ended': { session: string }
}
