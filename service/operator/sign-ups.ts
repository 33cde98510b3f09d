/*
 * Counts the companies that signed up in a span of days, in total and day by day, beside the span
 * just before it. Everything is worked out from one reading of the account outlines.
 */
import { addDays, dayOfMoment, daysBetween, daysOf } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import type { DaySpan, SignupDay, SignupStats } from '../../model/operator/methods'
import type { Office } from '../kernel/office'

/** How many companies began in a span of days, and how far they came since. */
export function signUpStats({ accounts }: Office, { from, to }: DaySpan): SignupStats {
  const all = accounts.outlines().map(({ created, verified, activated, heard, size }) => ({
    day: dayOfMoment(created),
    verified,
    activated,
    heard,
    size,
  }))
  // Both the first and the last day count.
  const within = (first: string, last: string) => all.filter(({ day }) => day >= first && day <= last)
  const found = within(from, to)
  const byDay = groupBy(found, ({ day }) => day)
  // The span before is as long as the one asked for and ends the day before it: the 8th to the
  // 14th is compared with the 1st to the 7th. Days without sign-ups still get an entry, with
  // zeros.
  return {
    ...{ from, to },
    total: counted(found),
    before: { created: within(addDays(from, -daysBetween(from, to) - 1), addDays(from, -1)).length },
    daily: daysOf(from, to).map((day): SignupDay => ({ day, ...counted(byDay.get(day) ?? []) })),
    about: found.map(({ heard, size }) => ({ ...(heard && { heard }), ...(size && { size }) })),
  }
}

const counted = (companies: { verified: boolean; activated: boolean }[]) => ({
  created: companies.length,
  verified: companies.filter(({ verified }) => verified).length,
  activated: companies.filter(({ activated }) => activated).length,
})
