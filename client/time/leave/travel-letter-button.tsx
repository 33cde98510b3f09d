import { addDays, daysOf } from '../../../model/dates'
import type { TimeBoot } from '../../../model/time/boot'
import type { LeaveRequest } from '../../../model/time/leave-request'
import { isClosedWeekday } from '../../../model/time/work-week'
import { LetterButtons } from '../../letters'
import { useTimeBoot } from '../use-time-boot'

/** For whoever leaves the country on leave to come: an embassy asks for these dates on paper. */
export function TravelLetterButton({ request }: { request: LeaveRequest }) {
  const { boot } = useTimeBoot()
  const { personId, start, end, paid, status, days, mine } = request
  if (!boot || mine || status !== 'approved' || days < 2 || start <= boot.today) return null
  return (
    <LetterButtons
      personId={personId}
      letters={[
        {
          template: 'noc-travel',
          label: 'Travel letter',
          title: 'Make a letter for travel abroad (an NOC), with these dates',
        },
      ]}
      answers={{
        leaveFrom: start,
        leaveTo: end,
        returnDate: returnDay(boot, end),
        paidLeave: paid ? 'paid leave' : 'unpaid leave',
      }}
    />
  )
}

const LONGEST_BREAK = 31

/** The first day at work after a leave; empty when none comes within a month. */
export function returnDay({ settings, holidays }: Pick<TimeBoot, 'settings' | 'holidays'>, end: string) {
  const closed = new Set(holidays.filter(({ kind }) => kind !== 'optional').map(({ day }) => day))
  return (
    daysOf(addDays(end, 1), addDays(end, LONGEST_BREAK)).find(
      day => !closed.has(day) && !isClosedWeekday(settings, day),
    ) ?? ''
  )
}
