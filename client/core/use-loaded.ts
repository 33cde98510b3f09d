import { type DependencyList, type SetStateAction, useEffect, useEffectEvent, useRef, useState } from 'react'
import { errorString } from './error-texts'
import { useAreaRefresh } from './page-areas'
import { sessionCacheFresh, sessionCacheGet, sessionCacheSet } from './session-cache'

interface LoadOptions {
  /** false for what somebody is filling in, and for what no change in the company touches */
  live?: boolean
  /** the name under which the last answer is kept, to be shown at once the next time */
  seenAs?: string | undefined
  /** ms in which a kept answer isn't asked for again, for what several pages share */
  freshFor?: number
  /** the kept answer outlives a reload of the tab */
  persist?: boolean
  /** the last answer stays also where one to something else fails: the screen says what it is of */
  lasting?: boolean
}

/** One time of loading. */
interface Load {
  isOver?: true
  /** ends with it, and with what had to follow */
  end?: Promise<void>
  failure?: unknown
  /** something changed since it began */
  isOutdated?: true
}

interface Loaded<Data> {
  data?: Data | undefined
  /** what it answers: `seenAs` and the dependencies */
  question?: DependencyList
  /** of the last load; what was there before stays */
  failure?: unknown
  seenAs?: string | undefined
  /** kept from an earlier time, and not asked for since */
  isRemembered?: boolean
}

/**
 * Loads what a screen shows: at first, whenever `dependencies` change, and again when something of its module changed.
 * Only the newest answer counts. The one before it stands until then, and goes where its successor doesn't come: figures of
 * one month are none of another.
 */
export function useLoaded<Data>(
  load: () => Promise<Data>,
  dependencies: DependencyList = [],
  { live = true, seenAs, freshFor = 0, persist, lasting = false }: LoadOptions = {},
) {
  const question = [seenAs, ...dependencies]
  const seenBefore = (): Loaded<Data> | undefined => {
    const data = seenAs ? sessionCacheGet<Data>(seenAs) : undefined
    return data === undefined ? undefined : { data, question, isRemembered: true }
  }
  const [loaded, setLoaded] = useState<Loaded<Data>>(() => ({ seenAs, ...seenBefore() }))
  if (loaded.seenAs !== seenAs) setLoaded({ ...loaded, failure: undefined, seenAs, ...seenBefore() })

  const newest = useRef<Load>({ isOver: true })
  // what comes after the screen has gone is kept for the next time, and shown to nobody
  useEffect(
    () => () => {
      newest.current = { isOver: true }
    },
    [],
  )
  // a screen that was left for another year or person still calls `reload`: it means what shows by now
  const wanted = useRef({ load, seenAs, question })
  useEffect(() => {
    wanted.current = { load, seenAs, question }
  })
  const reload = () => {
    const own: Load = {}
    newest.current = own
    own.end = read(own)
    return own.end
  }
  const read = async (own: Load) => {
    const { load, seenAs, question } = wanted.current
    const settle = (next: (was: Loaded<Data>) => Loaded<Data>) =>
      own === newest.current && setLoaded(was => ({ ...next(was), seenAs: was.seenAs }))
    await load().then(
      data => {
        if (seenAs) sessionCacheSet(seenAs, data, persist)
        settle(() => ({ data, question }))
      },
      failure => {
        own.failure = failure
        settle(was => (lasting || isSame(was.question, question) ? { ...was, failure } : { failure }))
      },
    )
    own.isOver = true
    if (own.isOutdated && own === newest.current) await reload()
  }
  // where changes come faster than answers, each would throw away the answer before it, and nothing would ever show
  const refresh = async () => {
    if (newest.current.isOver) void reload()
    else newest.current.isOutdated = true
    await newest.current.end
    return newest.current.failure
  }
  /** for what the screen changes itself, which is kept as well: the next load may begin before the service was asked */
  const setData = (change: SetStateAction<Data | undefined>) =>
    setLoaded(was => {
      const data = change instanceof Function ? change(was.data) : change
      const isOwn = !was.question || isSame(was.question, question)
      if (seenAs && isOwn) sessionCacheSet(seenAs, data, persist)
      return { ...was, data, question: was.question ?? question }
    })

  const begin = useEffectEvent(() => {
    if (!seenAs || !sessionCacheFresh(seenAs, freshFor)) void reload()
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller says what the load depends on
  useEffect(() => begin(), [seenAs, ...dependencies])
  useAreaRefresh(live ? refresh : undefined)

  const { data, failure, isRemembered = false } = loaded
  return {
    data,
    isRemembered,
    setData,
    /** what went wrong, to show beside the data or in its place */
    error: failure === undefined ? undefined : errorString(failure),
    failure,
    reload,
  }
}

const isSame = (one: DependencyList | undefined, other: DependencyList) =>
  one !== undefined && one.length === other.length && one.every((part, at) => Object.is(part, other[at]))
