import type { ReadCall } from '../../kernel/call'
import { allProfiles } from '../profiles/all-profiles'
import { Runs } from './month-records'
import { countedLines } from './runs'

/** Months with a sheet, approved or not, the oldest first. */
export const savedMonths = (call: ReadCall) =>
  call
    .records(Runs)
    .find()
    .flatMap(({ month, status }) => (status === 'void' ? [] : month))
    .sort()

/** Gross pay on a month's sheet, line by line; nobody's id where a line is tied to none. */
export function sheetPay(call: ReadCall) {
  const profiles = allProfiles(call)
  return (month: string) =>
    countedLines(call)
      .totals(['profile'], { where: { month }, sum: 'total' })
      .map(({ profile, sum }) => ({ person: profiles.get(String(profile))?.person ?? '', gross: sum }))
}
