/*
 * Lists the shared birthdays between two days, by day and then by name. The sharing records hold
 * only month and day, so each is set into the years of the period before it is compared.
 */
import { addDays, sameDayIn } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { SharedBirthdays } from './marks'
import { visibleStaff } from './visible-staff'

const LONGEST = 366

/** Whose birthday is in a period, of those who share it and whom the caller sees on the schedule. */
export function birthdaysIn(call: ReadCall, from: string, to: string) {
  if (to > addDays(from, LONGEST)) refuse('Choose a year at most.')
  // From 2026-12-20 to 2027-01-10 both years are tried: 01-05 becomes 2026-01-05, which the last
  // filter drops, and 2027-01-05, which it keeps.
  const years = new Set([from, to].map(day => day.slice(0, 4)))
  const shared = call.records(SharedBirthdays).find()
  if (!shared.length) return []
  const seen = new Set(visibleStaff(call, from).map(({ person }) => person.id))
  return shared
    .filter(({ id }) => seen.has(id))
    .flatMap(({ id, day: birthday }) =>
      [...years].map(year => ({ id, day: sameDayIn(year, birthday), name: everyone(call).nameOf(id) })),
    )
    .filter(({ day }) => from <= day && day <= to)
    .sort((one, other) => one.day.localeCompare(other.day) || one.name.localeCompare(other.name))
}
