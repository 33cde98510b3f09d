import type { Said } from '../engine'

/** What was last found, done or asked, as it was told */
export const lastTold = (messages: Said[]) => messages.findLast(({ who }) => who === 'skill')?.text ?? ''

/** The lines of a list that was told, with “and 5 more” at its end where there are more. */
export const pointsTold = (told: string) =>
  told.split('\n').flatMap(line => (line.startsWith('- ') ? line.slice(2) : []))

export const AND_MORE = /^and [\d,]+ more /
export const LINK = /\[([^\]]+)\]\([^)]*\)/g
