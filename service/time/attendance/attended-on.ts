import { groupBy } from '../../../model/group-by'
import type { ReadCall } from '../../kernel/call'
import { type Earlier, keptWhile } from '../../kernel/kept-while'
import type { Rec } from '../../kernel/store/kind'
import { type Attendance, Attendances } from './attendance-records'

type Attended = ReadonlyMap<string, Rec<Attendance>>

/** Everybody's attendance on a day, by person. While thousands come in, only those who just did are read again. */
export function attendedOn(call: ReadCall, day: string): Attended {
  const days = keptDays(call)
  const attended = days.get(day) ?? byPerson(call.records(Attendances).findMany({ day }))
  if (!days.has(day) && days.size >= MOST) days.clear()
  days.set(day, attended)
  return attended
}

/** Today, and a day or two that somebody looks back to. */
const MOST = 3

const keptDays = keptWhile([Attendances], (call, earlier?: Earlier<Map<string, Attended>>) => {
  const since = earlier && call.records(Attendances).since(earlier.seq)
  // what was removed no longer says whose it was
  if (!since || since.removed.length) return new Map<string, Attended>()
  const changes = groupBy(since.written, ({ day }) => day)
  return new Map(
    [...earlier.found].map(([day, attended]) => {
      const changed = changes.get(day)
      return [day, changed ? new Map([...attended, ...byPerson(changed)]) : attended]
    }),
  )
})

const byPerson = (attended: Rec<Attendance>[]) => new Map(attended.map(one => [one.personId, one]))
