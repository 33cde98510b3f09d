import type { ApplicantSource } from './application'

/** What a link can leave out, and what that does; in this order they are kept. */
export const LINK_OPENS_OPTIONS = {
  details: {
    title: 'Show the job details page',
    on: "Opens on the job's description, what they'll need and an Apply button.",
    off: 'Opens on sign-in, then the form. For a website that already describes the role.',
  },
  how: {
    title: 'Show how applying works',
    on: 'The steps and about how long they take, before they start.',
    off: 'Left out. The steps still show as they go.',
  },
  intro: {
    title: 'Show your note above the form',
    on: 'The note you wrote in the Form tab.',
    off: 'The form opens with the standard line.',
  },
} as const
export type LinkPart = keyof typeof LINK_OPENS_OPTIONS

/** A job's address for one place where it's posted, with who came through it. */
export interface JobLink {
  id: string
  source: ApplicantSource
  label: string
  url: string
  /** it still opens the job, and counts nobody */
  archived: boolean
  hide: LinkPart[]
  /** whole taka, for ads */
  spend: number
  views: number
  applicants: number
  submitted: number
  hires: number
}

export const linkOpensSummary = (hide: LinkPart[]) => {
  if (hide.includes('details')) return 'Opens on sign-in, then the form'
  return hide.length ? 'Opens on the job page' : ''
}
