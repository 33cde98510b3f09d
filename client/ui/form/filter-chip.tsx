import type { ReactNode } from 'react'
import { mergeClasses } from '../merge-classes'

interface FilterChipProps {
  on: boolean
  disabled?: boolean
  onClick(): void
  className?: string
  children: ReactNode
}

export function FilterChip({ on, disabled, onClick, className, children }: FilterChipProps) {
  return (
    <button
      type="button"
      aria-pressed={on}
      disabled={disabled}
      onClick={onClick}
      className={mergeClasses(
        'hit inline-flex h-8 shrink-0 items-center gap-1.5 whitespace-nowrap rounded-full border border-line-strong px-3 text-compact transition-colors hover:bg-hover disabled:opacity-60',
        on && 'border-violet bg-violet-soft text-violet-ink hover:bg-violet-soft',
        className,
      )}
    >
      {children}
    </button>
  )
}
