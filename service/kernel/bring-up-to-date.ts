import type { Crew } from './crew'
import { report } from './log'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const AT_ONCE = 2

/**
 * Has the crew bring companies up to date after an update, in this order; those that are already take a moment. Whoever
 * comes to one before that is asked to try again, and so are its jobs.
 */
export async function bringUpToDate(
  crew: Pick<Crew, 'ask'>,
  companies: number[],
  wasBrought: (company: number) => unknown,
) {
  const waiting = companies.values()
  const takeTurns = async () => {
    for (const company of waiting) await bring(company)
  }
  const bring = async (company: number, pause = MINUTE) => {
    const where = { reads: company, long: true, much: true, silent: true, longest: 24 * HOUR }
    try {
      if (await crew.ask('bringUpToDate', { company }, where)) await wasBrought(company)
    } catch (error) {
      report(`bringing company ${company} up to date`, error)
      // what keeps it from that may soon be over, such as a full disk; its people are told to try again in a minute
      setTimeout(bring, pause, company, Math.min(pause * 2, HOUR)).unref()
    }
  }
  await Promise.all(Array.from({ length: AT_ONCE }, takeTurns))
}
