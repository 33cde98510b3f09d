import type { ReadCall } from '../kernel/call'
import { Details } from '../kernel/company-details'
import { type Earlier, keptWhile } from '../kernel/kept-while'
import type { Kind } from '../kernel/store/kind'
import { everyone, People } from '../people'
import { Attendances } from './attendance/attendance-records'
import { Deductions } from './deductions/deduction-records'
import { Holidays } from './holidays/holiday-records'
import { LeaveAdjustments, Leaves, LeaveTypes } from './leave/leave-records'
import { PatternRules, PatternVersions } from './patterns/pattern-records'
import { type PlannedDays, plannedDays, replannedIn, type Span } from './planned-days'
import { Settings } from './settings'

/** What was found for each person, by what was asked. */
type Known<T> = Map<string, Map<string, T>>

interface Kept<T> {
  /** how many such answers are kept */
  most?: number
  /** what outlasted a restart */
  saved?(call: ReadCall): Earlier<Known<T>> | undefined
  /** whether times on a day may have changed what was asked; else they always may */
  isTouched?(asked: string, day: string): boolean
  /** the days on which it hangs */
  spanOf(asked: string): Span
}

/**
 * Keeps what somebody's time came to until their own records change, or what holds for everybody. `asked` says what else
 * it hangs on, such as the day.
 */
export function keptForEach<T>({ most = 4, saved, isTouched = () => true, spanOf }: Kept<T>) {
  const stillTrue = (
    call: ReadCall,
    earlier?: Earlier<Known<T>>,
    before?: PlannedDays,
  ): Known<T> | undefined => {
    const changes = earlier && changesSince(call, earlier.seq)
    if (!changes || (changes.isReplanned && !before)) return undefined
    const { byId } = everyone(call)
    return new Map(
      [...earlier.found].map(([asked, each]) => {
        const days = changes.days.filter(({ day }) => isTouched(asked, day))
        const touched = [...changes.people, ...days.map(({ personId }) => personId)]
        if (changes.isReplanned && before) {
          const isReplanned = replannedIn(spanOf(asked), before, plannedDays(call))
          for (const id of each.keys()) {
            const person = byId.get(id)
            if (!person || isReplanned(person)) touched.push(id)
          }
        }
        if (!touched.length) return [asked, each]
        // a copy: the change that asks may not come to pass
        const still = new Map(each)
        for (const id of touched) still.delete(id)
        return [asked, still]
      }),
    )
  }
  const kept = keptWhile(KINDS, (call, earlier?: Earlier<{ known: Known<T>; planned: PlannedDays }>) => ({
    known:
      stillTrue(call, earlier && { ...earlier, found: earlier.found.known }, earlier?.found.planned) ??
      stillTrue(call, saved?.(call)) ??
      (new Map() as Known<T>),
    planned: plannedDays(call),
  }))
  return (call: ReadCall, asked: string) => {
    const { known } = kept(call)
    const each = known.get(asked) ?? new Map<string, T>()
    if (!known.has(asked) && known.size >= most) known.clear()
    known.set(asked, each)
    return each
  }
}

const OF_ONE: Kind[] = [Leaves, LeaveAdjustments, Deductions]
const OF_PLANS = [PatternRules, PatternVersions, Holidays, Settings]
const OF_ALL = [LeaveTypes, Details]
const KINDS = [Attendances, ...OF_ONE, People, ...OF_PLANS, ...OF_ALL]

/** The last change that what is kept here hangs on. */
export const lastChange = (call: ReadCall) => Math.max(...KINDS.map(kind => call.company.lastWrite(kind)))

/** Whose time changed, and on which days; undefined where it may be anybody's: what was removed no longer says whose it was. */
function changesSince(call: ReadCall, seq: number) {
  const isChanged = (kind: Kind) => call.company.lastWrite(kind) > seq
  if (OF_ALL.some(isChanged)) return undefined
  const people = call.records(People).since(seq)
  const attended = call.records(Attendances).since(seq)
  const changes = OF_ONE.map(kind => call.records(kind).since(seq))
  if ([attended, ...changes].some(({ removed }) => removed.length)) return undefined
  return {
    people: [
      ...people.written.map(({ id }) => id),
      ...changes.flatMap(({ written }) => written.map(({ personId }) => personId)),
    ],
    days: attended.written,
    isReplanned: OF_PLANS.some(isChanged),
  }
}
