import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { errorString } from './error-texts'
import { useAreaRefresh } from './page-areas'
import { RpcError } from './rpc'
import { sessionCacheFresh, sessionCacheGet, sessionCacheSet } from './session-cache'

interface LiveDataOptions {
  /** ms in which an answer isn't asked for again, for what several pages share */
  freshFor?: number
  /** outlives a reload of the tab */
  persist?: boolean
}

/** Shown at once as it was last seen, and read again whenever something on the page changes. */
export function useLiveData<Data>(
  key: string,
  load: () => Promise<Data>,
  { freshFor = 0, persist }: LiveDataOptions = {},
) {
  const [data, setData] = useState(() => sessionCacheGet<Data>(key))
  const [failure, setFailure] = useState<unknown>()
  const newest = useRef(0)

  async function reload() {
    const own = ++newest.current
    try {
      const answer = await load()
      sessionCacheSet(key, answer, persist)
      if (own !== newest.current) return
      setData(answer)
      setFailure(undefined)
    } catch (failure) {
      if (own === newest.current) setFailure(failure)
    }
  }

  const begin = useEffectEvent(() => {
    if (!sessionCacheFresh(key, freshFor)) void reload()
  })
  useEffect(() => begin(), [])
  useAreaRefresh(reload)

  return {
    data,
    setData,
    error: failure === undefined ? undefined : errorString(failure),
    /** what is shown may still be true: the service never answered */
    unanswered: failure instanceof RpcError && failure.unanswered,
    reload,
  }
}
