/*
 * Shows one day of the calendar in a sheet, from below on a phone and from the right elsewhere.
 * The date given by the parent opens and closes it; the sheet itself only asks to be closed.
 * MonthDay fills in the people, and the button leads on to the view by hours.
 */
import { ArrowRight, TriangleAlert } from 'lucide-react'
import type { DayCoverage } from '../../../../model/time/day-coverage'
import type { ScheduleRequest } from '../../../../model/time/schedule'
import { Button } from '../../../ui/button'
import { Sheet, SheetContent, SheetTitle } from '../../../ui/sheet'
import { useLingering } from '../../../ui/use-lingering'
import { useIsPhone } from '../../../ui/use-media'
import { dayWords } from '../day-coverage'
import { longDay } from '../long-day'
import type { ViewProps } from '../view-props'
import { MonthDay } from './month-day'

interface DaySheetProps extends Pick<ViewProps, 'index' | 'rows' | 'onOpenCell'> {
  request: ScheduleRequest
  /**
   * One entry for each day of the index, in the same order.
   */
  coverage: DayCoverage[]
  /**
   * Undefined, or a date the index doesn't hold, means closed.
   */
  date?: string
  onClose(): void
  onOpenDay(date: string): void
}

/** The people of one day of the calendar. */
export function DaySheet({
  index,
  rows,
  request,
  coverage,
  date,
  onClose,
  onOpenDay,
  onOpenCell,
}: DaySheetProps) {
  const isPhone = useIsPhone()
  // The content reads this value and not date, which is gone once the sheet closes; the lingering
  // one keeps the day in view while it slides away.
  const shown = useLingering(date) ?? ''
  // Position 0 is a valid day, so the checks below compare with undefined.
  const day = index.dayOf.get(shown)
  const counted = day === undefined ? undefined : coverage[day]
  return (
    <Sheet open={Boolean(date && index.dayOf.has(date))} onOpenChange={open => !open && onClose()}>
      <SheetContent
        side={isPhone ? 'bottom' : 'right'}
        aria-describedby={undefined}
        className={isPhone ? 'max-h-[88dvh]' : 'sm:max-w-[460px]'}
      >
        {day !== undefined && (
          <>
            <header>
              <SheetTitle className="text-xl">{longDay(shown)}</SheetTitle>
              <p className="num mt-1 flex items-center gap-1.5 text-muted text-sm">
                {counted?.low && <TriangleAlert className="size-4 text-warn" aria-label="Many people out" />}
                {index.data.days[day]?.hol
                  ? `Holiday: ${index.data.days[day]?.hol}`
                  : counted && (dayWords(index, day, counted) || 'Nobody planned')}
              </p>
            </header>
            <Button
              variant="outline"
              className="justify-between"
              onClick={() => {
                // Closes first, so the sheet doesn't stay over the view that opens.
                onClose()
                onOpenDay(shown)
              }}
            >
              See the day hour by hour
              <ArrowRight />
            </Button>
            <MonthDay
              bare
              index={index}
              rows={rows}
              request={request}
              date={shown}
              onOpenCell={(...cell) => {
                // All arguments are passed on, since MonthDay may add a third: the index its row
                // belongs to. Without it the row would be looked up in the wrong one.
                onClose()
                onOpenCell(...cell)
              }}
            />
          </>
        )}
      </SheetContent>
    </Sheet>
  )
}
