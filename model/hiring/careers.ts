/** The company's careers page, as its settings keep it. */
export interface CareersSettings {
  /** how its address ends */
  slug: string
  intro: string
  accent: string
  published: boolean
  /** after so many months, what tells who an unsuccessful applicant was goes */
  retentionMonths: number
  /** recordings may go earlier */
  recordingMonths?: number | undefined
}

export const CAREERS_ACCENTS = {
  Violet: '#7238DA',
  Blue: '#1F5FD0',
  Green: '#0C7A43',
  Orange: '#C2410C',
  Rose: '#BE185D',
  Black: '#111111',
}

export const SITE_SLUG = /^[a-z0-9-]{3,48}$/
export const JOB_SLUG = /^[a-z0-9-]{1,60}$/
/** What names an application in its applicant's address. */
export const APPLICATION_ID = /^[0-9a-f-]{36}$/

/** The end of an address from whatever is typed: small letters, digits and dashes. */
export const slugOf = (text: string) => dashed(text).replace(/^-+/, '')

export const dashed = (text: string) => text.toLowerCase().replaceAll(/[^a-z0-9-]+/g, '-')
