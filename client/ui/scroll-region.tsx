import type { ComponentProps } from 'react'
import { mergeClasses } from './merge-classes'

type ScrollRegionProps = ComponentProps<'section'> & { 'aria-label': string }

/** What scrolls by itself and holds nothing to press: the keyboard stops at it, for the arrow keys to scroll it. */
export function ScrollRegion({ className, ...rest }: ScrollRegionProps) {
  return (
    <section
      {...rest}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys must reach what scrolls
      tabIndex={0}
      className={mergeClasses('quiet-scroll overflow-auto rounded-sm', className)}
    />
  )
}
