/*
 * Picks a range of days by two clicks, showing one month on a phone and two elsewhere. The picked
 * days stay in local state until Apply hands them over as a custom range; Back drops them. While
 * only the start is set, the day last reached in the calendar serves as a provisional end, to
 * preview the range.
 */
import { useState } from 'react'
import { daysBetween, monthStart, todayBd } from '../../../model/dates'
import { plural } from '../../../model/words'
import type { DateRange } from '../../core/date-ranges'
import { Button } from '../button'
import { useIsPhone } from '../use-media'
import { Calendar } from './calendar'

interface RangeCalendarProps {
  initial: DateRange
  /** days to come can be picked too */
  future: boolean
  onApply(range: DateRange): void
  onBack(): void
}

export function RangeCalendar({ initial, future, onApply, onBack }: RangeCalendarProps) {
  const today = todayBd()
  const isCustom = initial.preset === 'custom'
  // Only a custom range is taken over; after a preset the picking starts empty.
  const [start, setStart] = useState(isCustom ? initial.from : '')
  const [end, setEnd] = useState(isCustom ? initial.to : '')
  const [reached, setReached] = useState('')
  // Without `future` it opens a month earlier, so that the pair ends with the current month:
  // February and March when today is in March.
  const [month, setMonth] = useState(() => monthStart(isCustom ? initial.to : today, future ? 0 : -1))
  const isPhone = useIsPhone()

  const pick = (day: string) => {
    // True only between the first and second pick; with both ends set, the next pick starts a new
    // range.
    const isSecond = start && !end
    // The earlier day always becomes the start: after 2 March, picking 27 February gives 27
    // February to 2 March. The same day twice gives a range of one day.
    setStart(isSecond && start < day ? start : day)
    setEnd(isSecond ? (start < day ? day : start) : '')
  }

  // A reached day before the start isn't previewed; only the start is marked then. Apply needs
  // just a start, and without an end the range is that one day.
  return (
    <div className="p-3">
      <Calendar
        months={isPhone ? [month] : [month, monthStart(month, 1)]}
        onTurn={step => setMonth(monthStart(month, step))}
        hint="Pick a start day, then an end day"
        from={start}
        to={end || (start && start <= reached ? reached : start)}
        isAllowed={day => future || day <= today}
        onPick={pick}
        onReach={setReached}
      />
      <footer className="mt-3 flex w-0 min-w-full flex-wrap items-center justify-end gap-2 border-line border-t pt-3">
        <p role="status" className="num grow text-compact text-muted max-sm:basis-full">
          {statusOf(start, end)}
        </p>
        <Button variant="ghost" size="sm" onClick={onBack}>
          Back
        </Button>
        <Button
          size="sm"
          disabled={!start}
          onClick={() => onApply({ preset: 'custom', from: start, to: end || start, whole: future })}
        >
          Apply
        </Button>
      </footer>
    </div>
  )
}

function statusOf(start: string, end: string) {
  if (!start) return 'No days picked'
  if (!end) return `${start} · pick an end day`
  // Both ends count, hence the 1: from 27 February to 2 March 2026 the difference is 3, but it's 4
  // days.
  return `${start} to ${end} · ${plural(daysBetween(start, end) + 1, 'day')}`
}
