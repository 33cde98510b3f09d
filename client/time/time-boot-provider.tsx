import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react'
import { todayBd } from '../../model/dates'
import type { TimeBoot } from '../../model/time/boot'
import { errorString } from '../core/error-texts'
import { useAreaRefresh } from '../core/page-areas'
import { rpc } from '../core/rpc'
import { sessionCacheFresh, sessionCacheGet, sessionCacheSet } from '../core/session-cache'
import { TimeBootContext } from './use-time-boot'

const KEY = 'time.boot'
const RETURNED_AFTER = 15_000

/** One record for all pages of Time, kept fresh while any of them is open. */
export function TimeBootProvider({ children }: { children: ReactNode }) {
  const [boot, setBoot] = useState(() => sessionCacheGet<TimeBoot>(KEY))
  const [error, setError] = useState<string>()
  const newest = useRef(0)

  async function reload() {
    const own = ++newest.current
    try {
      const answer = await rpc('time.boot')
      sessionCacheSet(KEY, answer, true)
      if (own !== newest.current) return
      setBoot(answer)
      setError(undefined)
    } catch (failure) {
      if (own === newest.current) setError(errorString(failure))
    }
  }

  const begin = useEffectEvent(() => {
    if (!sessionCacheFresh(KEY, 5000)) void reload()
  })
  useEffect(() => begin(), [])
  useAreaRefresh(reload)
  useReturn(reload, boot?.today)

  return <TimeBootContext value={{ boot, error, reload, setBoot }}>{children}</TimeBootContext>
}

/** Reads again when somebody comes back to the app, and when a new day begins in Bangladesh. */
function useReturn(reload: () => void, today?: string) {
  const last = useRef(Date.now())
  const again = useEffectEvent(() => {
    last.current = Date.now()
    reload()
  })
  const onReturn = useEffectEvent(() => {
    if (document.visibilityState === 'visible' && Date.now() - last.current > RETURNED_AFTER) again()
  })
  const onTick = useEffectEvent(() => {
    if (today && todayBd() !== today) again()
  })
  useEffect(() => {
    const returned = () => onReturn()
    document.addEventListener('visibilitychange', returned)
    addEventListener('focus', returned)
    const timer = setInterval(() => onTick(), 30_000)
    return () => {
      document.removeEventListener('visibilitychange', returned)
      removeEventListener('focus', returned)
      clearInterval(timer)
    }
  }, [])
}
