/*
 * Frames its children as a section, with a header line above them for a heading and an action.
 */
import type { ReactNode } from 'react'
import { mergeClasses } from './merge-classes'

/**
 * Either a title or an action brings up the header. The info alone doesn't, so it needs one of
 * them to be seen.
 */
interface TitledCardProps {
  title?: ReactNode
  /** right after the title */
  info?: ReactNode
  /**
   * Keeps its width at the far end, while a long title gives way.
   */
  action?: ReactNode
  className?: string
  children: ReactNode
}

export function TitledCard({ title, info, action, className, children }: TitledCardProps) {
  return (
    <section className={mergeClasses('rounded-lg border border-line bg-card p-4 md:p-5', className)}>
      {(title || action) && (
        <header className="mb-3 flex min-h-8 items-center gap-3">
          <div className="flex min-w-0 items-center gap-1">
            <h2 className="flex min-w-0 items-center gap-1 font-semibold text-base">{title}</h2>
            {info}
          </div>
          {action && <div className="ml-auto shrink-0 text-compact">{action}</div>}
        </header>
      )}
      {children}
    </section>
  )
}
