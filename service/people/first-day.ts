import { shortDate } from '../../model/dates'
import type { Person } from '../../model/people/person'
import { refuse } from '../kernel/refusal'

/** Refuses a first day that lies after somebody's last one, or in the time that they worked here before. */
export function checkFirstDay({ lastDay, formerStays }: Person, firstDay: string) {
  if (lastDay && firstDay > lastDay) refuse(`They can't start after their last day, ${shortDate(lastDay)}.`)
  const left = formerStays.at(-1)?.to
  if (left && firstDay && firstDay <= left)
    refuse(
      `They worked here until ${shortDate(left)} before, and that time is kept. This one starts after it.`,
    )
}
