import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import type { Kind } from '../../kernel/store/kind'
import type { Picked } from '../../kernel/store/records'

/**
 * What figures take from each record of a kind, by its id; nothing of those that `readerOf` leaves out. To read tens of
 * thousands takes most of a second: they are kept, and only those that changed are read again.
 */
export const keptRecords = <T, const Names extends readonly (keyof T)[], Found extends object>(
  kind: Kind<T>,
  names: Names,
  readerOf: (call: ReadCall) => (picked: Picked<T, Names>) => Found | undefined,
) =>
  keptWhile<ReadonlyMap<string, Found>>([kind], (call, earlier) => {
    const records = call.records(kind)
    const changed = earlier && records.since(earlier.seq)
    const known = new Map(earlier?.found)
    for (const id of changed?.removed ?? []) known.delete(id)
    const written = changed && { id: { in: changed.written.map(({ id }) => id) } }
    const read = readerOf(call)
    for (const picked of records.pick(written ?? {}, names)) {
      const found = read(picked)
      if (found) known.set(picked[0], found)
    }
    return known
  })
