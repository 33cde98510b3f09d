/*
 * Edits the hours of each working day separately. Every edit builds a new list of blocks for one
 * weekday and sends the full `days` array through `set`; nothing is kept here. `FixedFields` shows
 * this in place of its single hours input.
 */
import { Plus, X } from 'lucide-react'
import { WEEKDAY_NAMES } from '../../../../model/dates'
import { weekOrder } from '../../../../model/time/pattern-arithmetic'
import type { TimeSpan } from '../../../../model/time/work-pattern'
import { Button } from '../../../ui/button'
import { TimeSpanInput } from '../../../ui/inputs/time-span-input'
import type { ArrangementFieldsProps } from './arrangement-fields-props'

/**
 * What a newly added block starts with, to be adjusted afterwards.
 */
const SECOND_BLOCK: TimeSpan = { start: '18:00', end: '21:00' }

/** Each working day with its own hours, in one block or two. */
export function DayBlocks({ board, body, set }: ArrangementFieldsProps) {
  // `weekday` is the index into `body.days`, so the place in the array identifies the day. The
  // other days are passed on as they are, and the old array is not mutated.
  const change = (weekday: number, segments: TimeSpan[]) =>
    set({ days: body.days.map((day, place) => (place === weekday ? { ...day, segments } : day)) })
  // `weekOrder` settles the order of the rows, while `weekday` remains the index into `days`. Days
  // that are off are skipped here but keep their blocks in the body. The remove button starts at
  // place 1, so the first block can't be taken away, and the add button goes once there are two.
  // `with` and `toSpliced` return copies, which keeps the body's own arrays unchanged.
  return (
    <ul className="grid gap-3">
      {weekOrder(board.weekStart)
        .filter(weekday => body.days[weekday]?.on)
        .map(weekday => {
          const day = WEEKDAY_NAMES[weekday] ?? ''
          const segments = body.days[weekday]?.segments ?? []
          return (
            <li key={weekday} className="grid gap-2 sm:grid-cols-[7rem_1fr]">
              <span className="text-sm sm:pt-2.5">{day}</span>
              <div className="grid gap-2">
                {segments.map((segment, place) => (
                  <div key={place} className="flex items-center gap-1">
                    <TimeSpanInput
                      label={`${day} block ${place + 1}`}
                      value={segment}
                      onChange={changed => change(weekday, segments.with(place, changed))}
                    />
                    {place > 0 && (
                      <Button
                        variant="ghost"
                        size="icon"
                        aria-label="Remove the second block"
                        onClick={() => change(weekday, segments.toSpliced(place, 1))}
                      >
                        <X />
                      </Button>
                    )}
                  </div>
                ))}
                {segments.length < 2 && (
                  <Button
                    variant="ghost"
                    size="sm"
                    className="w-fit"
                    onClick={() => change(weekday, [...segments, SECOND_BLOCK])}
                  >
                    <Plus />
                    Add a second block
                  </Button>
                )}
              </div>
            </li>
          )
        })}
    </ul>
  )
}
