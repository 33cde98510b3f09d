/*
 * Shows a due date as a small chip, with its words and tone worked out against today and the
 * formatted day as its tooltip; without a date it renders nothing.
 */
import { CalendarDays } from 'lucide-react'
import { mergeClasses } from '../../ui/merge-classes'
import { type DueTone, dueLabel, formatDay } from '../lib/day-words'

const TONES: Record<DueTone, string> = {
  bad: 'font-medium text-bad',
  warn: 'font-medium text-warn',
  plain: '',
  muted: 'text-muted',
}

export function DueChip({
  due,
  today,
  finished = false,
}: {
  due: string
  today: string
  /**
   * Mutes the chip whatever its date, so a missed day no longer stands out once the work is
   * finished; the words stay the same.
   */
  finished?: boolean
}) {
  if (!due) return null
  const { text, tone } = dueLabel(due, today)
  return (
    <span
      title={formatDay(due)}
      className={mergeClasses(
        'num inline-flex shrink-0 items-center gap-1 whitespace-nowrap text-xs',
        TONES[finished ? 'muted' : tone],
      )}
    >
      <CalendarDays className="size-3.5" aria-hidden="true" />
      {text}
    </span>
  )
}
