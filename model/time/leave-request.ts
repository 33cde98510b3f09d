import type { FileData } from '../kernel/files'
import type { Page, PageAsked } from '../page'
import type { LeaveBalance, LeaveSpan, LeaveType } from './leave'

export const LEAVE_STATUSES = {
  pending: { word: 'Waiting', tone: 'warn' },
  approved: { word: 'Approved', tone: 'good' },
  rejected: { word: 'Declined', tone: 'bad' },
  cancelled: { word: 'Cancelled', tone: 'neutral' },
} as const
export type LeaveStatus = keyof typeof LEAVE_STATUSES

/** A request as one viewer sees it. */
export interface LeaveRequest extends LeaveSpan {
  id: string
  /** goes back with a decision, so that what is decided is what was seen */
  rev: number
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
  /** what was approved before it was changed, and stays so until this is answered, or where that is declined */
  wasApproved?: LeaveSpan & { typeId: string }
  /** says what of it was taken already, and stays leave where the change is approved */
  taken?: string
  /** says how long somebody is away, where this goes on from other leave and both are longer than it may be each time */
  longInARow?: string
  canDecide: boolean
  canCancel: boolean
  /** it has begun, and what is left of it can be given back */
  canEnd: boolean
}

export interface ListedLeave extends LeaveRequest {
  /** those of its days that lie in the time the list is of */
  daysWithin: number
}

/** Days asked for, and for whom when somebody records them for another. */
export interface LeaveAsk extends LeaveSpan {
  typeId: string
  personId?: string | undefined
  /** the days that are no longer left of its kind are asked for without pay */
  restUnpaid?: boolean | undefined
}

export interface LeaveRequestInput extends LeaveAsk {
  reason: string
  file?: FileData | null | undefined
}

export type LeaveAmendInput = Omit<LeaveRequestInput, 'personId' | 'file' | 'restUnpaid'>

/** What a request would cost, and whether it can go. */
export interface LeavePreview {
  ok: boolean
  days: number
  /** the balance after it; none for kinds without one */
  after: number | null
  /** names of holidays that aren't counted */
  holidays: string[]
  warnings: string[]
  /** somebody has to say yes, although this kind approves itself for others */
  waits?: true
  /** for leave that is longer than what is left of its kind */
  split?: LeaveSplit | undefined
}

/** The first days are covered by what is left of a kind; the others can be unpaid. */
export interface LeaveSplit {
  covered?: LeavePart | undefined
  unpaid?: LeavePart | undefined
}
type LeavePart = LeaveSpan & { typeId: string; days: number }

export interface LeaveListQuery extends PageAsked {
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

export interface LeaveMethods {
  /** `instead` is the request that would be changed to it */
  'time.leave.preview'(ask: LeaveAsk & { instead?: string | undefined }): LeavePreview
  'time.leave.request'(request: LeaveRequestInput): LeaveRequest
  /** with `undo` an approval is told only after some seconds; `taken` says that the request's `taken` was on the screen */
  'time.leave.decide'(
    id: string,
    verdict: 'approve' | 'reject',
    note: string,
    options?: { undo?: boolean | undefined; seen?: number | undefined; taken?: boolean | undefined },
  ): { undoSeconds: number }
  'time.leave.undo'(id: string): void
  'time.leave.get'(id: string): LeaveRequest
  'time.leave.file'(id: string): FileData
  /** one's own come all at once */
  'time.leave.list'(query: LeaveListQuery): Page<ListedLeave>
  'time.leave.amend'(id: string, changed: LeaveAmendInput): LeaveRequest
  'time.leave.attach'(id: string, file: FileData): LeaveRequest
  /** `seen` is the `rev` that it had on the screen */
  'time.leave.cancel'(id: string, reason: string, seen?: number): void
  /** leave that has begun ends the day before somebody is back at work */
  'time.leave.end'(id: string, back: string): LeaveRequest
  'time.leave.calendar'(from: string, to: string): LeaveCalendarDay[]
  'time.people'(): TimePerson[]
  /** the year 0 is this one */
  'time.balances'(person: string, year: number): { balances: LeaveBalance[] }
  'time.balance.adjust'(person: string, typeId: string, days: number, reason: string): LeaveBalance[]
  'time.types.save'(type: Omit<LeaveType, 'id' | 'code'> & { id?: string | undefined }): void
  'time.types.remove'(id: string): void
}
