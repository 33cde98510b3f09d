/*
 * Draws a small square with a day's short code, and its full label for screen readers. The look
 * comes from dayStatusOf and falls into filled, outlined, plain or striped.
 */
import type { CSSProperties } from 'react'
import type { DayBasis, DayStatus } from '../../model/time/judged-day'
import { mergeClasses } from '../ui/merge-classes'
import { dayStatusOf } from './day-status'

const PLAIN: DayStatus[] = ['off', 'flex']

/** One day's code in its colour. */
export function DayCodeChip({ status, basis }: { status: DayStatus; basis: DayBasis | undefined }) {
  const { label, short, color, outlined } = dayStatusOf(status, basis)
  const isPlain = PLAIN.includes(status)
  // The holiday colour is a gradient, so it goes in as a background and not through --fill. A
  // present day on a week basis is outlined, so it isn't filled either.
  const isFilled = !isPlain && !outlined && status !== 'holiday'
  return (
    <span
      className={mergeClasses(
        'mx-auto grid size-6 place-items-center rounded-sm font-medium text-2xs',
        isFilled && 'viz-filled',
        outlined && 'shadow-[inset_0_0_0_1px_var(--line-strong)]',
      )}
      style={
        isFilled ? ({ '--fill': color } as CSSProperties) : { background: isPlain ? 'var(--surface)' : color }
      }
    >
      <span
        aria-hidden="true"
        className={status === 'holiday' ? 'rounded-xs bg-card px-0.5 leading-tight' : ''}
      >
        {short}
      </span>
      <span className="sr-only">{label}</span>
    </span>
  )
}
