import type { Effects, ReadCall } from './call'
import type { Company } from './company'
import type { Kind } from './store/kind'

/** What a read found the last time, and up to which change of the company it is true. */
export interface Earlier<T> {
  found: T
  seq: number
}

/**
 * Keeps what a heavy read of thousands of records found until one of these kinds is written. Inside the change that
 * writes them it holds until the next write; others see nothing of that before it is committed. `read` may begin with
 * what it found earlier.
 */
export function keptWhile<T>(
  kinds: Kind[],
  read: (call: ReadCall, earlier?: Earlier<T>) => T,
): (call: ReadCall) => T {
  const kept = new WeakMap<Company, Earlier<T> & { moment?: object | undefined }>()
  const inChange = new WeakMap<Effects, { writes: number; found: T }>()
  return call => {
    const { company, effects } = call
    const { moment } = company.db
    const earlier = kept.get(company)
    const isOfNow = moment && earlier?.moment === moment
    // a read of thousands asks this for each of them
    if (isOfNow && !effects.writes.size) return earlier.found
    const writes = kinds.reduce((sum, { name }) => sum + (effects.writes.get(name) ?? 0), 0)
    if (writes) {
      const mine = inChange.get(effects)
      if (mine?.writes === writes) return mine.found
      const found = read(call, earlier)
      inChange.set(effects, { writes, found })
      return found
    }
    if (isOfNow) return earlier.found
    const seq = Math.max(...kinds.map(kind => company.lastWrite(kind)))
    const found = earlier?.seq === seq ? earlier.found : read(call, earlier)
    kept.set(company, { found, seq, moment })
    return found
  }
}
