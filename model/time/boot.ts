import type { CompanyHoliday } from './holidays'
import type { LeaveBalance, LeaveType } from './leave'
import type { LeaveRequest, LeaveStatus } from './leave-request'
import type { PunchState } from './punch'
import type { TimeSettings } from './settings'

/** What every Time page reads. */
export interface TimeBoot {
  /** the company's date */
  today: string
  /** sets up Time: holidays, kinds of leave, balances */
  isAdmin: boolean
  /** answers for other people's time */
  canManage: boolean
  /** of the company's first check-in; empty before it */
  firstCheckIn: string
  countries: { code: string; name: string }[]
  holidays: CompanyHoliday[]
  types: LeaveType[]
  settings: TimeSettings
  /** how many things wait for this person's answer, as Approvals lists them */
  pending: number
  me: {
    /** empty for who isn't one of the company's people */
    personId: string
    balances: LeaveBalance[]
    upcoming: UpcomingLeave[]
    /** none for people who don't check in */
    punch?: PunchState | undefined
  }
}

interface UpcomingLeave {
  id: string
  typeName: string
  color: string
  start: string
  end: string
  days: number
  status: LeaveStatus
  canCancel: boolean
  /** of a change that waits: what stays approved */
  wasApproved?: LeaveRequest['wasApproved']
}
