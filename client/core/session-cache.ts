import { onIdentityChange } from './identity'
import { personalKey, personalTabStorage } from './personal-storage'

/** The last good answer of screens that open often, shown at once while a new one is on its way. */
interface Entry {
  v: unknown
  at: number
}

/** More than this, as JSON, is kept in memory only. */
const LONGEST_KEPT = 160_000

const entries = new Map<string, Entry>()
onIdentityChange(() => entries.clear())

export function sessionCacheGet<Value>(key: string) {
  const known = entries.get(personalKey(key)) ?? personalTabStorage.get<Entry>(key)
  if (known) entries.set(personalKey(key), known)
  return known?.v as Value | undefined
}

/** With `persist` the value outlives a reload of the tab. */
export function sessionCacheSet(key: string, value: unknown, persist = false) {
  const entry = { v: value, at: Date.now() }
  entries.set(personalKey(key), entry)
  if (persist) personalTabStorage.set(key, entry, LONGEST_KEPT)
}

export function sessionCacheFresh(key: string, age: number) {
  const entry = entries.get(personalKey(key))
  return entry !== undefined && Date.now() - entry.at < age
}

/** Something changed what it tells: it still shows at once, but is asked for again. */
export function sessionCacheOutdate(key: string) {
  const entry = entries.get(personalKey(key))
  if (entry) entry.at = 0
}
