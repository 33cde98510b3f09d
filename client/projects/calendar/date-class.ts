/*
 * Sorts a due date into one of five classes by its distance from today, and holds the words and
 * styles for each. The class names are the keys of one table, so the type, the order and the looks
 * all follow from it.
 */
import { daysBetween } from '../../../model/dates'

/** How close a date is, the most pressing first. */
export const DATE_CLASSES = {
  late: { text: 'Late', status: 'critical', dot: 'bg-bad', pill: 'bg-bad-soft text-bad', ink: 'text-bad' },
  soon: {
    text: 'Due soon',
    status: 'warn',
    dot: 'bg-warn',
    pill: 'bg-warn-soft text-warn',
    ink: 'text-warn',
  },
  upcoming: {
    text: 'Upcoming',
    status: 'info',
    dot: 'bg-info',
    pill: 'bg-info-soft text-info',
    ink: 'text-info',
  },
  later: {
    text: 'Later',
    status: 'quiet',
    dot: 'bg-line-strong',
    pill: 'bg-surface text-muted',
    ink: 'text-muted',
  },
  done: { text: 'Done', status: 'good', dot: 'bg-good', pill: 'bg-good-soft text-good', ink: 'text-good' },
} as const
export type DateClass = keyof typeof DATE_CLASSES
/**
 * Follows the order in which the table's keys are written, so moving an entry there changes this
 * order too.
 */
export const DATE_CLASS_ORDER = Object.keys(DATE_CLASSES) as DateClass[]

/**
 * Done wins over any date, so a finished item is not late. Otherwise 0 to 7 days ahead is soon, 8
 * to 30 upcoming, and 31 or more later.
 */
export function dateClass(due: string, isDone: boolean, today: string): DateClass {
  if (isDone) return 'done'
  const days = daysBetween(today, due)
  if (days < 0) return 'late'
  if (days <= 7) return 'soon'
  return days <= 30 ? 'upcoming' : 'later'
}
