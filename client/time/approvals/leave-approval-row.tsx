/*
 * Fits a waiting leave request to LeaveRequestRow in its team form, with `onDone` as `onChange`.
 */
import type { WaitingRowProps } from '../../core/client-module'
import { LeaveRequestRow } from '../leave/leave-request-row'

export const LeaveApprovalRow = ({ record, onDone }: WaitingRowProps<'time.leave'>) => (
  <LeaveRequestRow request={record} team onChange={onDone} />
)
