import type { ReadCall } from '../kernel/call'
import { Details } from '../kernel/company-details'
import { type Earlier, keptWhile } from '../kernel/kept-while'
import type { Kind } from '../kernel/store/kind'
import { People } from '../people'
import { Attendances } from './attendance/attendance-records'
import { Deductions } from './deductions/deduction-records'
import { Holidays } from './holidays/holiday-records'
import { LeaveAdjustments, Leaves, LeaveTypes } from './leave/leave-records'
import { PatternRules, PatternVersions } from './patterns/pattern-records'
import { Settings } from './settings'

/** What was found for each person, by what was asked. */
type Known<T> = Map<string, Map<string, T>>

/**
 * Keeps what somebody's time came to until their own records change, or what holds for everybody. `asked` says what else
 * it hangs on, such as the day; so many such answers are kept.
 */
export function keptForEach<T>(most = 4) {
  const kept = keptWhile([...OF_ONE, People, ...OF_ALL], (call, earlier?: Earlier<Known<T>>): Known<T> => {
    const changed = earlier && whoChanged(call, earlier.seq)
    if (!changed) return new Map()
    // a copy: the change that asks may not come to pass
    return new Map(
      [...earlier.found].map(([asked, each]) => {
        const still = new Map(each)
        for (const id of changed) still.delete(id)
        return [asked, still]
      }),
    )
  })
  return (call: ReadCall, asked: string) => {
    const known = kept(call)
    const each = known.get(asked) ?? new Map<string, T>()
    if (!known.has(asked) && known.size >= most) known.clear()
    known.set(asked, each)
    return each
  }
}

const OF_ONE: Kind[] = [Attendances, Leaves, LeaveAdjustments, Deductions]
const OF_ALL = [PatternRules, PatternVersions, Holidays, Settings, LeaveTypes, Details]

/** Undefined where it may be anybody: what was removed no longer says whose it was. */
function whoChanged(call: ReadCall, seq: number) {
  if (OF_ALL.some(kind => call.company.lastWrite(kind) > seq)) return undefined
  const people = call.records(People).since(seq)
  const changes = OF_ONE.map(kind => call.records(kind).since(seq))
  if (changes.some(({ removed }) => removed.length)) return undefined
  return [
    ...people.written.map(({ id }) => id),
    ...changes.flatMap(({ written }) => written.map(({ personId }) => personId)),
  ]
}
