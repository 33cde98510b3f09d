import { Refusal } from './refusal'

/** At most so many records in an answer. */
export const MOST = 20

/** The first of some lines, then how many more there are and where. */
export const firstLines = (lines: string[], page: string) =>
  lines.length > MOST ? [...lines.slice(0, MOST), `- and ${lines.length - MOST} more in ${page}`] : lines

/** A part of an answer that isn't open to everybody who has the rest: nothing where it's refused. */
export const whereOpen = <Answer>(asked: Promise<Answer>) =>
  asked.catch((error: unknown) => {
    if (error instanceof Refusal) return undefined
    throw error
  })
