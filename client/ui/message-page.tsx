/*
 * Shows a message as a heading with an optional body and action; an absent one leaves out its
 * wrapper too, so no gap remains.
 */
import type { ReactNode } from 'react'

interface MessagePageProps {
  title: string
  body?: ReactNode
  action?: ReactNode
}

/** Says why there is nothing else on this page. */
export function MessagePage({ title, body, action }: MessagePageProps) {
  return (
    <div className="py-12">
      <h1 className="font-semibold text-[24px] leading-8 tracking-[-0.01em]">{title}</h1>
      {body && <p className="mt-2 max-w-[60ch] text-muted text-reading">{body}</p>}
      {action && <div className="mt-5">{action}</div>}
    </div>
  )
}
