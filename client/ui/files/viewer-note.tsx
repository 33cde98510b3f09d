/*
 * Lays out a centred message where a file's content would stand, with an optional icon above and
 * an action below. The text for a file that didn't open is shared with the picture view.
 */
import type { ReactNode } from 'react'

export const NOT_OPENED =
  "This file didn't open here. The link may have expired: close this and open it again, or download it."

interface ViewerNoteProps {
  role?: 'status' | 'alert'
  icon?: ReactNode
  action?: ReactNode
  children: ReactNode
}

/** Said where a file's content would be. */
export function ViewerNote({ role, icon, action, children }: ViewerNoteProps) {
  return (
    <div role={role} className="m-auto flex flex-col items-center gap-3 p-6 text-center text-muted">
      {icon}
      <p className="max-w-[46ch] text-balance break-words">{children}</p>
      {action}
    </div>
  )
}
