import type { ReactNode } from 'react'

interface GroupHeadingProps {
  title: ReactNode
  count?: number | string | undefined
  aside?: ReactNode
  tour?: string
}

/** Heads a part of a list. */
export const GroupHeading = ({ title, count, aside, tour }: GroupHeadingProps) => (
  <div data-tour={tour} className="mt-7 mb-2.5 flex items-center gap-2 first:mt-0">
    <h2 className="font-semibold text-base">{title}</h2>
    {count !== undefined && <span className="num text-compact text-muted">{count}</span>}
    {aside && <span className="ml-auto text-compact text-muted">{aside}</span>}
  </div>
)

/** Where a part of a page has nothing to show. */
export const EmptyNote = ({ children }: { children: ReactNode }) => (
  <p className="rounded-lg border border-line-strong border-dashed px-4 py-5 text-center text-muted text-sm">
    {children}
  </p>
)
