import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { NotifyItem, NotifyList } from '../../../model/notify/methods'
import { useAppEvent } from '../../core/app-events'
import { liveHeard, startLiveSync } from '../../core/live'
import { rpc } from '../../core/rpc'
import { isUnread, mergeList, withRead } from '../notify-list'
import { useReturn } from '../use-return'

const MOST = 30
const TICK = 30_000
const SPACING = 60_000
/** The stream rings the bell; asking as well only guards against a missed ring. */
const SPACING_WHILE_HEARD = 300_000
const SPACING_ON_RETURN = 15_000

/** The newest notifications of whoever is signed in; `onFresh` hears of those that arrive from now on. */
export function useNewest(onFresh: (items: NotifyItem[]) => void) {
  const [list, setList] = useState<NotifyList>()
  const held = useRef<NotifyList>(undefined)
  /** every item there ever was here; nothing before the first answer, which rings for nobody */
  const seen = useRef<Set<string>>(undefined)
  /** an answer from before they were opened must not bring them back as unread */
  const opened = useRef(new Set<string>())
  const calls = useRef({ sent: 0, shown: 0, sentAt: 0 })
  const here = useRef(false)
  const tell = useEffectEvent(onFresh)

  const hold = (next: NotifyList) => {
    held.current = next
    setList(next)
  }

  /** Whatever order answers come in, none takes the place of one to a later call. */
  async function take(call: Promise<NotifyList | null>) {
    const own = ++calls.current.sent
    const answer = await call.catch(() => null)
    if (!answer || !here.current || own < calls.current.shown) return
    calls.current.shown = own
    const next = [...opened.current].reduce(withRead, mergeList(held.current, answer, MOST))
    hold(next)

    const known = seen.current
    const fresh = known ? next.items.filter(item => isUnread(item) && !known.has(item.id)) : []
    seen.current = new Set([...(known ?? []), ...next.items.map(({ id }) => id)])
    if (fresh.length) tell(fresh)
  }

  function refreshNotifications({ whole = false } = {}) {
    calls.current.sentAt = Date.now()
    const newest = whole ? undefined : held.current?.items[0]
    void take(newest ? rpc('notify.list', MOST, newest.at) : rpc('notify.list', MOST))
  }

  function refreshAfter(spacing: number) {
    if (!document.hidden && Date.now() - calls.current.sentAt > spacing) refreshNotifications()
  }

  const start = useEffectEvent(() => refreshNotifications({ whole: true }))
  const tick = useEffectEvent(() => refreshAfter(liveHeard() ? SPACING_WHILE_HEARD : SPACING))
  useEffect(() => {
    here.current = true
    startLiveSync()
    start()
    const timer = setInterval(() => tick(), TICK)
    return () => {
      here.current = false
      clearInterval(timer)
    }
  }, [])
  useReturn(() => refreshAfter(SPACING_ON_RETURN))
  useAppEvent('vkx:bell', () => refreshNotifications())
  // what is newer doesn't tell what was corrected
  useAppEvent('vkx:live', event => {
    if ((event.t === 'bell' && event.isCorrected) || (event.t === 'hello' && event.missed))
      refreshNotifications({ whole: true })
  })

  return {
    list,
    refreshNotifications,
    markRead({ id, read }: NotifyItem) {
      if (read || !held.current) return
      opened.current.add(id)
      hold(withRead(held.current, id))
      rpc('notify.read', [id]).catch(() => {})
    },
    markAllRead: () => take(rpc('notify.read', 'all')),
  }
}
