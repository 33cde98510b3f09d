import type { LeaveAsk } from '../../../../model/time/leave-request'
import { rpc } from '../../../core/rpc'
import { usePreview } from '../../../ui/form/use-preview'

/** What the chosen days would cost. */
export const useLeavePreview = (ask?: LeaveAsk) =>
  usePreview(ask, wanted => rpc('time.leave.preview', wanted), 180)
