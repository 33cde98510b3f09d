/*
 * Two small inline labels: one holds any content in a chosen tone, the other a number in a pill or
 * on the corner of something. Both keep no state and take the caller's classes after their own.
 */
import type { ReactNode } from 'react'
import { mergeClasses } from './merge-classes'
import { TONES, type Tone } from './tones'

export function Badge({
  tone = 'neutral',
  className,
  children,
}: {
  tone?: Tone
  className?: string
  children: ReactNode
}) {
  return (
    <span
      className={mergeClasses(
        'inline-flex h-6 items-center gap-1 whitespace-nowrap rounded-sm px-2 font-medium text-xs [&_svg]:size-3.5',
        TONES[tone],
        className,
      )}
    >
      {children}
    </span>
  )
}

/** How many things wait; nothing when none do. */
export function CountBadge({
  n,
  corner = false,
  className,
}: {
  n: number
  corner?: boolean
  className?: string
}) {
  // Negative counts hide as well. From 100 on it reads "99+", so the pill stays narrow.
  if (n <= 0) return null
  return (
    <span
      className={mergeClasses(
        'num inline-flex items-center justify-center rounded-full bg-violet font-semibold text-on-violet',
        corner
          ? 'absolute -top-1 -right-1 h-4 min-w-4 px-1 text-[10px] ring-2 ring-background'
          : 'h-[18px] min-w-[18px] px-1.5 text-2xs',
        className,
      )}
    >
      {n > 99 ? '99+' : n}
    </span>
  )
}
