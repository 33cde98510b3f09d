/*
 * Holds the place of a profile while it loads, with one shape for its head and two cards of lines
 * for its sections.
 */
import { Skeleton } from '../../ui/skeletons'

export function HeadSkeleton() {
  return (
    <div className="mb-8 flex items-center gap-4">
      <Skeleton className="size-16 rounded-full" />
      <div className="grow space-y-3">
        <Skeleton className="h-6 w-56" />
        <Skeleton className="h-3.5 w-72 max-w-full opacity-60" />
      </div>
    </div>
  )
}

/**
 * Widths in percent. Each also serves as the React key of its line, so no two may be equal.
 */
const LINES = [70, 61, 52, 43]

export function SectionsSkeleton() {
  return (
    <div role="status" aria-busy="true" className="grid gap-5">
      <span className="sr-only">Loading</span>
      {[0, 1].map(section => (
        <div key={section} className="space-y-5 rounded-lg border border-line px-5 py-6">
          {LINES.map(width => (
            <Skeleton key={width} className="h-3.5" style={{ width: `${width}%` }} />
          ))}
        </div>
      ))}
    </div>
  )
}
