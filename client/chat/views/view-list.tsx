/*
 * Gives a view its body and what stands there when it has nothing to list. The body takes the
 * height that the header leaves and scrolls by itself, so the header stays in place.
 */
import type { ReactNode } from 'react'
import { PagePreview } from '../../ui/page-preview'

/** What scrolls below the header of a view. */
export const ViewList = ({ children }: { children: ReactNode }) => (
  <div className="quiet-scroll min-h-0 grow overflow-y-auto pb-6">{children}</div>
)

export const EmptyView = ({ title, text }: { title?: string; text: string }) => (
  <div className="flex flex-col items-center px-6 py-14 text-center">
    <PagePreview page="chat" className="mb-4" />
    {title && <p className="font-semibold text-reading">{title}</p>}
    <p className="mt-1 max-w-[46ch] text-muted text-sm">{text}</p>
  </div>
)
