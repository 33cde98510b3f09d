export interface HiringEvents {
  'application.sent': { application: string; job: string }
}
