/*
 * Draws a block's heading with a count and extra info beside it, and an action pushed to the far
 * end. The count is inside the h2 and so part of the heading's text, while info stands outside it.
 */
import type { ReactNode } from 'react'

interface BlockTitleProps {
  title: ReactNode
  /** how many things in the block wait */
  count?: number
  info?: ReactNode
  action?: ReactNode
}

export function BlockTitle({ title, count = 0, info, action }: BlockTitleProps) {
  return (
    <div className="mb-3 flex items-center gap-3">
      <div className="flex min-w-0 items-center gap-1.5">
        <h2 className="flex min-w-0 items-center gap-1.5 font-semibold text-base">
          {title}
          {count !== 0 && (
            <span className="num rounded-full bg-warn-soft px-2 font-medium text-warn text-xs leading-5">
              {count}
            </span>
          )}
        </h2>
        {info}
      </div>
      {action && <div className="ml-auto shrink-0 text-compact">{action}</div>}
    </div>
  )
}
