import type { ReadCall } from './call'
import type { Company } from './company'

/**
 * Keeps what a heavy read of thousands of records found until something changes in the live areas it read from.
 * A call that itself changes them reads afresh.
 */
export function keptWhile<T>(areas: string[], read: (call: ReadCall) => T): (call: ReadCall) => T {
  const kept = new WeakMap<Company, { versions: string; found: T }>()
  return call => {
    if (areas.some(area => call.effects.areas.has(area))) return read(call)
    const versions = areas.map(area => call.company.areaVersion(area)).join()
    const last = kept.get(call.company)
    if (last?.versions === versions) return last.found
    const found = read(call)
    kept.set(call.company, { versions, found })
    return found
  }
}
