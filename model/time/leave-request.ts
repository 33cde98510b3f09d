import type { FileData } from '../kernel/files'
import type { LeaveSpan } from './leave'

export type LeaveStatus = 'pending' | 'approved' | 'rejected' | 'cancelled'

/** A request as one viewer sees it. */
export interface LeaveRequest extends LeaveSpan {
  id: string
  personId: string
  name: string
  typeId: string
  typeName: string
  color: string
  days: number
  paid: boolean
  reason: string
  status: LeaveStatus
  /** the words of who decided */
  note: string
  decidedBy: string
  cancelReason: string
  createdAt: string
  mine: boolean
  /** its first day has come */
  started: boolean
  hasFile: boolean
  canDecide: boolean
  canCancel: boolean
}

/** Days asked for, and for whom when somebody records them for another. */
export interface LeaveAsk extends LeaveSpan {
  typeId: string
  personId?: string | undefined
}

export interface LeaveRequestInput extends LeaveAsk {
  reason: string
  file?: FileData | null | undefined
}

export type LeaveAmendInput = Omit<LeaveRequestInput, 'personId' | 'file'>

/** What a request would cost, and whether it can go. */
export interface LeavePreview {
  ok: boolean
  days: number
  /** the balance after it; none for kinds without one */
  after: number | null
  /** names of holidays that aren't counted */
  holidays: string[]
  warnings: string[]
}

export interface LeaveListQuery {
  scope: 'team' | 'mine'
  status: LeaveStatus | ''
  typeId: string
  from?: string | undefined
  to?: string | undefined
  personId?: string | undefined
}

/** Somebody whose time the viewer answers for. */
export interface TimePerson {
  id: string
  name: string
  title: string
  team: string
}

export interface LeaveCalendarDay {
  day: string
  people: { personId: string; name: string; color: string; type: string; status: LeaveStatus }[]
}
