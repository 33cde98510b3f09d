import type { DayBasis, DayStatus } from '../../model/time/judged-day'
import { mergeClasses } from '../ui/merge-classes'
import { dayStatusOf } from './day-status'

const PLAIN: DayStatus[] = ['off', 'flex']

/** One day's code in its colour. */
export function DayCodeChip({ status, basis }: { status: DayStatus; basis: DayBasis | undefined }) {
  const { label, short, color, outlined } = dayStatusOf(status, basis)
  return (
    <span
      className={mergeClasses(
        'mx-auto grid size-6 place-items-center rounded-sm font-medium text-2xs',
        outlined && 'shadow-[inset_0_0_0_1px_var(--line-strong)]',
      )}
      style={{
        background: PLAIN.includes(status) ? 'var(--surface)' : color,
        color: inkOn(status, outlined),
      }}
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

/** Status colours are made to be read on paper, so paper reads on them, in both themes. */
function inkOn(status: DayStatus, outlined?: boolean) {
  if (status === 'leave') return '#fff'
  const isOnPaper = outlined || PLAIN.includes(status) || status === 'holiday' || status === 'half_leave'
  return isOnPaper ? 'var(--ink)' : 'var(--paper)'
}
