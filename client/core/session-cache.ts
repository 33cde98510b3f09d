import { type DependencyList, useEffect, useEffectEvent, useState } from 'react'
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

/**
 * Shows what is cached under the key and loads it anew, also whenever `dependencies` change. Nothing while
 * nothing is known; null when there is nothing to show and the load failed.
 */
export function useCachedLoad<Value>(
  key: string | undefined,
  load: () => Promise<Value>,
  dependencies: DependencyList = [],
  persist = false,
): Value | null | undefined {
  const cached = () => (key ? sessionCacheGet<Value>(key) : undefined)
  const [shown, setShown] = useState<{ key?: string; value?: Value | null }>(() => ({ key, value: cached() }))
  // another key shows what is cached for it at once, else the former value until its own has come
  if (shown.key !== key) setShown({ key, value: cached() ?? shown.value })

  const begin = useEffectEvent(load)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller says what else the load depends on
  useEffect(() => {
    if (!key) return
    let wanted = true
    begin().then(
      value => {
        if (!wanted) return
        sessionCacheSet(key, value, persist)
        setShown({ key, value })
      },
      () => {
        if (wanted && sessionCacheGet(key) === undefined) setShown({ key, value: null })
      },
    )
    return () => {
      wanted = false
    }
  }, [key, ...dependencies])

  return key ? shown.value : undefined
}
