import { dayOfMoment } from '../../../model/dates'
import type { PastChange } from './records'

/** A record as it stood when a day ended; a field that it didn't have yet counts as it began. */
export function asItStood<T extends object>(now: T, past: PastChange<T>[], day: string): T {
  const undone = past
    .filter(({ at }) => dayOfMoment(at) > day)
    .toReversed()
    .flatMap(({ changes }) => Object.entries(changes as Record<string, [before: unknown, after: unknown]>))
    .flatMap(([field, [before]]) => (before === null ? [] : [[field, before]]))
  return { ...now, ...Object.fromEntries(undone) }
}
