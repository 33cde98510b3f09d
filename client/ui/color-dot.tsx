/*
 * Draws a small square in the colour that colorVar gives, hidden from screen readers, so words
 * must stand beside it.
 */
import { colorVar } from '../core/palette'
import { mergeClasses } from './merge-classes'

/** The mark of a kind of leave. */
export function ColorDot({ color, className }: { color: string; className?: string }) {
  return (
    <span
      aria-hidden="true"
      className={mergeClasses('inline-block size-2.5 shrink-0 rounded-[3px]', className)}
      style={{ background: colorVar(color) }}
    />
  )
}
