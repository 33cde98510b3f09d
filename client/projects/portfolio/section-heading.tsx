import type { ReactNode } from 'react'

interface SectionHeadingProps {
  title: string
  /** what it is, in a few quiet words */
  note?: string
  /** its buttons, at the end of the line */
  children?: ReactNode
}

export const SectionHeading = ({ title, note, children }: SectionHeadingProps) => (
  <div className="mb-3 flex min-h-9 flex-wrap items-center gap-x-2 gap-y-1">
    <h2 className="font-semibold text-base">{title}</h2>
    {note && <span className="text-compact text-muted">{note}</span>}
    <span className="ml-auto flex gap-1.5">{children}</span>
  </div>
)
