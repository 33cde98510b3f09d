import { sumOf } from '../../../model/numbers'
import type { Person } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { periodCounter } from './period-counts'

/** The days' pay that these people's attendance costs them in a period, and what they come from. */
export function deductedDays(call: ReadCall, from: string, to: string, people: string[]) {
  const count = periodCounter(call, { from, since: from, to }, people)
  return (person: Rec<Person>) => {
    const { over, now, deduct, lates } = count(person)
    const days = [...over, ...now]
    return {
      days: deduct,
      absent: sumOf(days, ({ absent, status }) => (status === 'absent' ? absent : 0)),
      unpaid: sumOf(days, ({ unpaidLeave }) => unpaidLeave),
      half: days.filter(({ status }) => status === 'half').length,
      late: lates.length,
    }
  }
}
