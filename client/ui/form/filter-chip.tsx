import type { ComponentProps } from 'react'
import { mergeClasses } from '../merge-classes'

interface FilterChipProps extends ComponentProps<'button'> {
  on: boolean
  onClick(): void
}

export function FilterChip({ on, className, ...rest }: FilterChipProps) {
  return (
    <button
      type="button"
      aria-pressed={on}
      {...rest}
      className={mergeClasses(
        'hit inline-flex h-8 shrink-0 items-center gap-1.5 whitespace-nowrap rounded-full border border-line-strong px-3 text-compact transition-colors hover:bg-hover disabled:opacity-60',
        on && 'border-violet bg-violet-soft text-violet-ink hover:bg-violet-soft',
        className,
      )}
    />
  )
}
