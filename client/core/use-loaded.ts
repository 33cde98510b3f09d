import { type DependencyList, type SetStateAction, useEffect, useEffectEvent, useRef, useState } from 'react'

interface Loaded<Data> {
  data?: Data
  /** of the last load; what was there before stays */
  error?: unknown
}

/** Loads what a screen shows, at first and whenever `dependencies` change; only the newest answer counts. */
export function useLoaded<Data>(load: () => Promise<Data>, dependencies: DependencyList = []) {
  const [loaded, setLoaded] = useState<Loaded<Data>>({})
  const newest = useRef(0)
  // a screen that was left for another year or person still calls `reload`: it means what shows by now
  const wanted = useRef(load)
  useEffect(() => {
    wanted.current = load
  })
  const reload = async () => {
    const own = ++newest.current
    const settle = (next: Loaded<Data>) =>
      own === newest.current && setLoaded(was => ({ ...was, error: undefined, ...next }))
    await wanted.current().then(
      data => settle({ data }),
      error => settle({ error }),
    )
  }
  /** for what the screen changes itself */
  const setData = (change: SetStateAction<Data | undefined>) =>
    setLoaded(was => ({ ...was, data: change instanceof Function ? change(was.data) : change }))
  const begin = useEffectEvent(reload)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller says what the load depends on
  useEffect(() => void begin(), dependencies)
  return { ...loaded, reload, setData }
}
