import { dayIn } from './day-told'
import { timeIn } from './sizes-told'

/** How far behind each line of a list is: by what goes wrong there and what is done, by how late it is, or else by its day. */
export function latenessTold(listed: string[], today: string) {
  const done = progressTold(listed)
  if (done) return done.map((percent, place) => troubleIn(listed[place] ?? '') - percent)
  const isSaid = listed.some(line => LATE.test(line))
  const late = listed.map(line => (LATE.test(line) ? timeIn(line.replace(ABSENT, ''))?.size : 0))
  const days = each(listed.map(line => dayIn(line, today)))
  // where all are due on the same day, nobody can tell
  return (isSaid && each(late)) || (new Set(days).size > 1 ? days?.map(day => -day) : undefined)
}

export const progressTold = (listed: string[]) =>
  each(listed.map(line => DONE.exec(line)?.slice(1).map(Number)[0]))

/** Only where each line has one */
function each(figures: (number | undefined)[]) {
  const known = figures.filter(figure => figure !== undefined)
  return known.length === figures.length ? known : undefined
}

/** What is off track is further behind than anything at risk, whatever is done of it. */
const troubleIn = (line: string) => 1000 * [/\bat risk\b/, /\boff track\b/].findIndex(said => said.test(line))
const LATE = /\b(?:late|overdue)\b/
const ABSENT = /absent on \d+ days? and /i
const DONE = /\b(\d+)% done\b/
