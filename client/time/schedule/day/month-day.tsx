/*
 * Picks where the people of a day come from: the month's index if it holds all rows, otherwise a
 * request for that day alone, whose rows have their own numbering.
 */
import type { ScheduleRequest } from '../../../../model/time/schedule'
import { indexSchedule } from '../../../../model/time/schedule-index'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { NotLoaded } from '../../../ui/not-loaded'
import type { ViewProps } from '../view-props'
import { DayList } from './day-list'

interface MonthDayProps extends Pick<ViewProps, 'index' | 'rows' | 'onOpenCell'> {
  request: ScheduleRequest
  date: string
  bare?: boolean
}

/** The people of a day of the month. Of a month of thousands only a part is here: the day is read by itself. */
export function MonthDay({ index, rows, request, date, onOpenCell, bare }: MonthDayProps) {
  // True for an empty list too, so nothing is requested then.
  const isWhole = rows.every(row => index.data.rows[row])
  // JSON leaves out undefined, so lines vanishes and the whole day is asked for. As text it also
  // compares by value between renders.
  const asked = JSON.stringify({ ...request, from: date, to: date, lines: undefined })
  const { data, error, reload } = useLoaded(
    async () => ({
      asked,
      day: isWhole ? undefined : indexSchedule(await rpc('time.schedule', JSON.parse(asked))),
    }),
    [asked, isWhole],
  )
  if (isWhole)
    return (
      <DayList
        bare={bare}
        index={index}
        rows={[...new Map(rows.map(row => [index.data.rows[row]?.id, row])).values()]}
        day={index.dayOf.get(date) ?? 0}
        onOpenCell={onOpenCell}
      />
    )
  // An answer to an earlier question is ignored, so another date doesn't show the old people.
  const day = data?.asked === asked ? data.day : undefined
  if (!day) return <NotLoaded label="Loading the day" error={error} retry={reload} />
  return (
    <DayList
      bare={bare}
      index={day}
      rows={[...day.data.rows.keys()]}
      day={0}
      onOpenCell={(row, of) => onOpenCell(row, of, day)}
    />
  )
}
