/**
 * What the browser keeps for this device, or for this tab. It may refuse (private windows, a full disk): then
 * everything reads as empty and the app goes on.
 */
export const deviceStorage = guarded(() => localStorage)
export const tabStorage = guarded(() => sessionStorage)

/** What this device keeps as JSON; nothing when there is none, or none that can be read. */
export function readKept<Value>(key: string): Value | undefined {
  try {
    return JSON.parse(deviceStorage.get(key)) ?? undefined
  } catch {
    return undefined
  }
}

export type GuardedStorage = ReturnType<typeof guarded>

function guarded(storage: () => Storage) {
  const attempt = <T>(use: (storage: Storage) => T) => {
    try {
      return use(storage())
    } catch {
      return undefined
    }
  }
  return {
    get: (key: string) => attempt(it => it.getItem(key)) ?? '',
    /** An empty value removes the key. */
    set: (key: string, value: string) =>
      void attempt(it => (value ? it.setItem(key, value) : it.removeItem(key))),
    keys: () => attempt(it => Object.keys(it)) ?? [],
  }
}
