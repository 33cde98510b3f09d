export interface SocialEvents {
  /** a sign-in at a network was renewed, or can't be: what waits for it goes on, unless it's too late */
  'social.renewed': { link: string; isTooLate?: true }
}
