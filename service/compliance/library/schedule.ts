/*
 * Works out the day-related part of an obligation for one company: its due code, its first day and
 * the times that it covers. For an obligation that accounts for an income year it also looks back
 * through the changes of the year end. It calls itself with the answers that held before the
 * latest change and hangs the result on as `before`, so that older years keep their old due days.
 */
import type { Schedule } from '../../../model/compliance/due-dates'
import { addDays } from '../../../model/dates'
import { endsInDecember, yearEndDay } from './company-years'
import type { CompanyAnswers, Obligation } from './obligation'

type Dates = Pick<Schedule, 'rule' | 'since' | 'times' | 'yearEnd' | 'before'>

/** When a company owes something: by its answers, and for the time before by those that held then. */
export function datesFor(one: Obligation, company: CompanyAnswers): Dates {
  const dates: Dates = {
    rule: typeof one.rule === 'string' ? one.rule : one.rule(company),
    since: one.since ? one.since(company) : company.incorporated,
    times: one.times?.(company),
  }
  if (!one.ofYear) return dates
  const yearEnd = yearEndDay(company)
  const { turns } = company
  // The last entry is taken as the latest change, so the list has to be in order of date. Without
  // a change the empty text sorts before every day, which ends the recursion below.
  const changed = turns?.yearEnd.at(-1)?.from ?? ''
  if (changed <= company.incorporated) return { ...dates, yearEnd }
  // There are two possible year ends, so the one before a change is the opposite of the present
  // one. Dropping the last change along with it keeps the two in step, and makes the list shorter
  // with each call.
  const past = datesFor(one, {
    ...company,
    yearEnd: endsInDecember(company) ? '30 June' : '31 December',
    turns: turns && { ...turns, yearEnd: turns.yearEnd.slice(0, -1) },
  })
  // A change from 2025-07-01 on ends the older part on 2025-06-30. The spread keeps the `before`
  // that `past` may have itself, so several changes form a chain from the newest to the oldest.
  const before = { ...past, times: [{ from: '', to: addDays(changed, -1) }] }
  return { ...dates, yearEnd, since: changed, before }
}
