export interface SocialEvents {
  /** a sign-in at a network was renewed, or can't be: what waits for it goes on */
  'social.renewed': { link: string }
}
