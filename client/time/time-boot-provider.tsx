import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react'
import { todayBd } from '../../model/dates'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { TimeBootContext } from './use-time-boot'

const RETURNED_AFTER = 15_000

/** One record for all pages of Time, kept fresh while any of them is open. */
export function TimeBootProvider({ children }: { children: ReactNode }) {
  const {
    data: boot,
    setData: setBoot,
    ...store
  } = useLoaded(() => rpc('time.boot'), [], { seenAs: 'time.boot', persist: true })
  useReturn(store.reload, boot?.today)

  return <TimeBootContext value={{ boot, setBoot, ...store }}>{children}</TimeBootContext>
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
