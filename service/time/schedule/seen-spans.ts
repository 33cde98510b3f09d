/*
 * Turns approved and pending leave of a period into spans on the rows of those it belongs to, with
 * a list of the types they use. Records are matched to rows first; then a colleague's type becomes
 * -1, and their pending leave is dropped unless the settings share it.
 */
import type { ScheduleData, ScheduleSpan } from '../../../model/time/schedule'
import type { ReadCall } from '../../kernel/call'
import { approvedLeave, Leaves, leaveDuring } from '../leave/leave-records'
import { leaveViews } from '../leave/leave-views'
import { timeSettings } from '../settings'
import type { SeenPerson } from './visible-staff'

/** Leave in a period. Colleagues learn that somebody is away, never which kind of leave it is. */
export function seenSpans(
  call: ReadCall,
  shown: SeenPerson[],
  { from, to }: { from: string; to: string },
): Pick<ScheduleData, 'spans' | 'types'> {
  const { schedulePendingToPeers } = timeSettings(call)
  const viewOf = leaveViews(call)
  const types: ScheduleData['types'] = []
  const placeOfType = (name: string, color: string) => {
    const place = types.findIndex(type => type.name === name)
    // push returns the new length, so one less is the place of the type just added.
    return place < 0 ? types.push({ name, color }) - 1 : place
  }
  const asked = call.records(Leaves).find({ status: 'pending', ...leaveDuring(from, to) }, { by: 'start' })
  const leaves = [...approvedLeave(call, from, to), ...asked]
  const rowsOf = rowsAbout(leaves, shown)
  const spans = leaves.flatMap((leave): ScheduleSpan[] => {
    const rows = rowsOf.get(leave.personId)
    if (!rows?.length) return []
    const { start, end, half, status, typeName, color } = viewOf(leave)
    // Read from the first row alone: all rows of one person must agree on isPeer.
    const isPeer = shown[rows[0] as number]?.isPeer
    if (isPeer && status === 'pending' && !schedulePendingToPeers) return []
    return rows.map(r => ({
      r,
      a: start,
      b: end,
      t: isPeer ? -1 : placeOfType(typeName, color),
      st: status === 'approved' ? 'a' : 'p',
      ...(half !== 'none' && { h: half === 'first' ? ('am' as const) : ('pm' as const) }),
    }))
  })
  return { spans, types }
}

/** Where those few of thousands stand whom some records are about. */
export function rowsAbout(records: { personId: string }[], shown: SeenPerson[]) {
  // Only people with a record get a list, so shown is walked once, whatever the number of records.
  const rowsOf = new Map(records.map(({ personId }) => [personId, [] as number[]]))
  if (rowsOf.size) for (const [row, { person }] of shown.entries()) rowsOf.get(person.id)?.push(row)
  return rowsOf
}
