import { daysOf } from '../../../model/dates'
import type { LeaveType } from '../../../model/time/leave'
import type { ReadCall } from '../../kernel/call'
import type { Kind } from '../../kernel/store/kind'
import { People } from '../../people'
import { OF_CALENDAR, workdays } from '../calendar'
import { approvedLeave, type Leave, Leaves, LeaveTypes, type Whose } from './leave-records'

export interface LeaveDay {
  personId: string
  type: Pick<LeaveType, 'id' | 'name' | 'color'>
  day: string
  /** 1, or 0.5 for half a day */
  part: number
  half: Leave['half']
  paid: boolean
  askedAt: string
}

/** What the days of leave hang on, for whoever keeps what they came to. */
export const OF_LEAVE_TAKEN: Kind[] = [Leaves, LeaveTypes, People, ...OF_CALENDAR]

/** Every day of approved leave in a period that counts as one. */
export function leaveTaken(call: ReadCall, from: string, to: string, personId?: Whose): LeaveDay[] {
  const worksOf = workdays(call)
  const types = new Map(
    call
      .records(LeaveTypes)
      .find()
      .map(type => [type.id, type]),
  )
  return approvedLeave(call, from, to, personId).flatMap(leave => {
    const { personId, typeId, start, end, half, paid, rule, createdAt: askedAt } = leave
    const type = types.get(typeId)
    if (!type) return []
    const works = worksOf(personId)
    return daysOf(start < from ? from : start, end > to ? to : end)
      .filter(day => (rule ?? type.rule) === 'per_request' || works(day))
      .map(day => ({ personId, type, day, part: half === 'none' ? 1 : 0.5, half, paid, askedAt }))
  })
}
