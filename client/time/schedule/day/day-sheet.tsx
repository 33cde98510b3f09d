import { ArrowRight, TriangleAlert } from 'lucide-react'
import type { DayCoverage } from '../../../../model/time/day-coverage'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { Button } from '../../../ui/button'
import { Sheet, SheetContent, SheetTitle } from '../../../ui/sheet'
import { useLingering } from '../../../ui/use-lingering'
import { useIsPhone } from '../../../ui/use-media'
import { dayWords } from '../day-coverage'
import { longDay } from '../long-day'
import { DayList } from './day-list'

interface DaySheetProps {
  index: ScheduleIndex
  rows: number[]
  coverage: DayCoverage[]
  date?: string
  onClose(): void
  onOpenDay(date: string): void
  onOpenCell(row: number, date: string): void
}

/** The people of one day of the calendar. */
export function DaySheet({ index, rows, coverage, date, onClose, onOpenDay, onOpenCell }: DaySheetProps) {
  const isPhone = useIsPhone()
  const shown = useLingering(date) ?? ''
  const day = index.dayOf.get(shown)
  const counted = day === undefined ? undefined : coverage[day]
  return (
    <Sheet open={Boolean(date && index.dayOf.has(date))} onOpenChange={open => !open && onClose()}>
      <SheetContent
        side={isPhone ? 'bottom' : 'right'}
        aria-describedby={undefined}
        className={isPhone ? 'max-h-[88dvh]' : 'sm:max-w-[460px]'}
      >
        {day !== undefined && counted && (
          <>
            <header>
              <SheetTitle className="text-xl">{longDay(shown)}</SheetTitle>
              <p className="num mt-1 flex items-center gap-1.5 text-muted text-sm">
                {counted.low && <TriangleAlert className="size-4 text-warn" aria-label="Many people out" />}
                {index.data.days[day]?.hol
                  ? `Holiday: ${index.data.days[day]?.hol}`
                  : dayWords(index, day, counted) || 'Nobody planned'}
              </p>
            </header>
            <Button
              variant="outline"
              className="justify-between"
              onClick={() => {
                onClose()
                onOpenDay(shown)
              }}
            >
              See the day hour by hour
              <ArrowRight />
            </Button>
            <DayList
              bare
              index={index}
              rows={rows}
              day={day}
              onOpenCell={(row, of) => {
                onClose()
                onOpenCell(row, of)
              }}
            />
          </>
        )}
      </SheetContent>
    </Sheet>
  )
}
