import { daysOf, earlierOf, laterOf } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import type { Kind, Rec } from '../../kernel/store/kind'
import { AttendanceChanges } from '../attendance/attendance-records'
import { Deductions } from '../deductions/deduction-records'
import { Holidays } from '../holidays/holiday-records'
import { lastChange } from '../kept-for-each'
import { type Leave, Leaves } from '../leave/leave-records'

/** The company's change up to which people's days are known by now. */
export const daysKnownIn = lastChange

interface Period {
  from: string
  to: string
  /** when these days were counted, and the company's change up to which all was known then */
  at: string
  seq: number
}

/**
 * Tells which of somebody's days may come to something else by now than when they were counted: their times were put right,
 * leave or time taken off was decided, or the company moved a holiday. Hours and rules are dated, and change no day that is
 * past.
 */
export function changedDays(call: ReadCall, { from, to, at, seq }: Period) {
  const dayOf = ({ day }: { day: string }) => day
  const holidays = call.records(Holidays).since(seq)
  const ofAll = [
    ...holidays.written.map(dayOf),
    ...[...holidays.written.map(({ id }) => id), ...holidays.removed].flatMap(id =>
      before(call, Holidays, id).map(({ day = '' }) => day),
    ),
  ]
  const days = groupBy(
    [
      ...call.records(AttendanceChanges).find({ day: { in: daysOf(from, to) }, at: { from: at } }),
      ...call.records(Deductions).since(seq).written,
    ],
    ({ personId }) => personId,
  )
  const leaves = groupBy(call.records(Leaves).since(seq).written, ({ personId }) => personId)
  const onLeave = (one: Rec<Leave>) =>
    [one, ...before(call, Leaves, one.id)].flatMap(({ start = one.start, end = one.end }) =>
      daysOf(laterOf(start, from), earlierOf(end, to)),
    )
  return remembered((person: string): ReadonlySet<string> => {
    const own = [...(days.get(person) ?? []).map(dayOf), ...(leaves.get(person) ?? []).flatMap(onLeave)]
    return new Set([...ofAll, ...own].filter(day => from <= day && day <= to))
  })
}

/** What a record's fields were before each of its changes. */
const before = <T>(call: ReadCall, kind: Kind<T>, id: string) =>
  call
    .records(kind)
    .past(id)
    .map(({ changes }) => {
      const fields = Object.entries(changes as Record<string, [before: unknown, after: unknown]>)
      return Object.fromEntries(
        fields.flatMap(([name, [old]]) => (old === null ? [] : [[name, old]])),
      ) as Partial<T>
    })
