import type { CSSProperties, ReactNode } from 'react'
import { mergeClasses } from './merge-classes'
import { Page, useInPage } from './page'

/**
 * The single block the others are made of; size and shape come from the classes or the style
 * passed in.
 */
export function Skeleton({ className, style }: { className?: string; style?: CSSProperties }) {
  return <div aria-hidden="true" className={mergeClasses('skel', className)} style={style} />
}

/**
 * Silent for screen readers when used alone; SectionSkeleton adds the words.
 */
export function ListSkeleton({ rows = 5, className }: { rows?: number; className?: string }) {
  return (
    <div aria-hidden="true" className={mergeClasses('rounded-lg border border-line', className)}>
      {Array.from({ length: rows }, (_, row) => (
        <div key={row} className="flex items-center gap-3 border-line border-t px-4 py-3 first:border-t-0">
          <Skeleton className="size-8 rounded-full" />
          <div className="grow space-y-2">
            <Skeleton className="h-3 w-[42%]" />
            <Skeleton className="h-2.5 w-[64%] opacity-60" />
          </div>
          <Skeleton className="h-3 w-12" />
        </div>
      ))}
    </div>
  )
}

/**
 * Heights in percent of the chart: at the default 220px, the first bar is 0.38 * 220 = 83.6px
 * high.
 */
const BARS = [38, 55, 46, 70, 62, 82, 58, 74, 90, 66, 78, 60]

/**
 * The height is that of the bars alone; the two lines above them and the padding come on top. Each
 * bar starts its animation 60ms after the one before, the twelfth at 11 * 60 = 660ms.
 */
export function ChartSkeleton({ height = 220, className }: { height?: number; className?: string }) {
  return (
    <div aria-hidden="true" className={mergeClasses('rounded-lg border border-line p-4 sm:p-5', className)}>
      <Skeleton className="mt-1 h-3.5 w-36" />
      <Skeleton className="mt-3 h-2.5 w-56 max-w-full opacity-60" />
      <div className="mt-5 flex items-end gap-2" style={{ height }}>
        {BARS.map((share, index) => (
          <Skeleton
            key={index}
            className="grow"
            style={{ height: `${share}%`, animationDelay: `${index * 60}ms` }}
          />
        ))}
      </div>
    </div>
  )
}

/**
 * className goes to the outer wrapper, not to the bordered list in it.
 */
export function SectionSkeleton({
  rows = 4,
  className,
  label = 'Loading',
}: {
  rows?: number
  className?: string
  label?: string
}) {
  return (
    <Waiting label={label} className={className}>
      <ListSkeleton rows={rows} />
    </Waiting>
  )
}

/** Stands in for a page, or inside one for its content. */
export function PageSkeleton({ label = 'Loading', rows = 6 }: { label?: string; rows?: number }) {
  // The hook is called at each render before either return, so the order of hooks stays the same.
  if (useInPage()) return <SectionSkeleton label={label} rows={rows} />
  return (
    <Page>
      <Waiting label={label}>
        <div className="mb-7 flex items-start justify-between gap-6">
          <div className="w-full max-w-md space-y-3">
            <Skeleton className="h-7 w-48" />
            <Skeleton className="h-3.5 w-4/5 opacity-60" />
          </div>
          <div className="flex gap-2 max-sm:hidden">
            <Skeleton className="h-9 w-24" />
            <Skeleton className="h-9 w-32" />
          </div>
        </div>
        <ListSkeleton rows={rows} />
      </Waiting>
    </Page>
  )
}

/**
 * The label is the only thing in here that a screen reader gets, since the skeletons hide
 * themselves.
 */
function Waiting({ label, className, children }: { label: string; className?: string; children: ReactNode }) {
  return (
    <div role="status" aria-busy="true" className={className}>
      <span className="sr-only">{label}</span>
      <div className="vkx-late">{children}</div>
    </div>
  )
}
