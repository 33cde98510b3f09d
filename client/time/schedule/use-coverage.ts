import { type DayCoverage, dayCoverage } from '../../../model/time/day-coverage'
import type { ScheduleRequest } from '../../../model/time/schedule'
import type { ScheduleIndex } from '../../../model/time/schedule-index'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

/** How many work on each day. Where only a part of the people is here, the service counts them: nothing until it has. */
export function useCoverage(
  index: ScheduleIndex,
  rows: number[],
  { lines: _part, ...request }: ScheduleRequest,
): DayCoverage[] {
  const { rows: people } = index.data
  const isWhole = rows.every(row => people[row])
  const asked = JSON.stringify(request)
  const { data } = useLoaded(
    async () => ({ asked, days: isWhole ? [] : await rpc('time.schedule.coverage', request) }),
    [asked, isWhole],
  )
  // a list shows people once in each of their groups
  if (isWhole) return dayCoverage(index, [...new Map(rows.map(row => [people[row]?.id, row])).values()])
  return data?.asked === asked ? data.days : []
}
