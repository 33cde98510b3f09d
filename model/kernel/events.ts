export interface KernelEvents {
  /** somebody signed out there, or was signed out */
  'session.ended': { session: string }
}
