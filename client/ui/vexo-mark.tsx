/*
 * Draws the brand mark in a square box of the given size, hidden from screen readers, and hands
 * the state on only as a data attribute.
 */
import { BrandMark } from './brand/brand-mark'
import { mergeClasses } from './merge-classes'

interface VexoMarkProps {
  size?: number
  state?: 'idle' | 'think' | 'act' | 'wait' | 'error'
  className?: string
}

/** The assistant's face. */
export function VexoMark({ size = 20, state = 'idle', className }: VexoMarkProps) {
  return (
    <span
      aria-hidden="true"
      className={mergeClasses('vexo-mark', className)}
      data-state={state}
      style={{ width: size, height: size }}
    >
      <BrandMark size={size} gradient />
    </span>
  )
}
