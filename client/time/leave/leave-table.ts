/*
 * Turns leave requests into table rows under one header row; the cells must keep the order of the
 * headings, and without requests the header stands alone.
 */
import type { RowTable } from '../../../model/csv'
import type { LeaveRequest } from '../../../model/time/leave-request'

export const leaveTable = (requests: LeaveRequest[]): RowTable => [
  ['Name', 'Kind', 'From', 'To', 'Days', 'Paid', 'Status', 'Reason', 'Decided by', 'Note'],
  ...requests.map(({ name, typeName, start, end, days, paid, status, reason, decidedBy, note }) => [
    name,
    typeName,
    start,
    end,
    days,
    paid ? 'Yes' : 'No',
    status,
    reason,
    decidedBy,
    note,
  ]),
]
