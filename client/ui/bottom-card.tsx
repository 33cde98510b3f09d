import type { ComponentProps } from 'react'
import { mergeClasses } from './merge-classes'

interface BottomCardProps extends ComponentProps<'section'> {
  /** on larger screens in the corner, out of the way */
  corner?: boolean
}

/** Rises over the bottom of the page and lets people go on: for what can wait. */
export function BottomCard({ corner = false, className, ...rest }: BottomCardProps) {
  return (
    <section
      role="dialog"
      {...rest}
      className={mergeClasses(
        'vkx-fade-in fixed inset-x-3 bottom-[calc(12px+var(--above-tabs)+var(--below-tabs))] z-40 mx-auto max-w-[440px] rounded-xl border border-line bg-card p-5 shadow-float outline-none [--from:0_24px]',
        corner && 'md:right-[calc(20px+var(--beside-page))] md:left-auto md:w-[400px]',
        className,
      )}
    />
  )
}
