import type { LeaveRequest } from '../../../model/time/leave-request'

/** What somebody should know before they approve a request. */
export const LeaveWarnings = ({ request: { taken, longInARow } }: { request: LeaveRequest }) =>
  [taken, longInARow].map(
    text =>
      text && (
        <p key={text} className="mt-0.5 text-compact text-warn">
          {text}
        </p>
      ),
  )
