import { useEffect, useEffectEvent, useMemo, useState } from 'react'
import type { ScheduleData, ScheduleRequest } from '../../../model/time/schedule'
import { errorString } from '../../core/error-texts'
import { useAreaRefresh } from '../../core/page-areas'
import { rpc } from '../../core/rpc'
import { sessionCacheGet, sessionCacheSet } from '../../core/session-cache'
import { whenIdle } from '../../core/when-idle'
import { indexSchedule } from './schedule-index'

const keyOf = (request: ScheduleRequest) => `time.schedule:${JSON.stringify(request)}`

interface Shown {
  request: ScheduleRequest
  data: ScheduleData
}

/**
 * The schedule of a period: at once when it was seen before, and asked anew. What was shown last stays, faded, until
 * the new period has come, if it is the same kind of view.
 */
export function useSchedule(request: ScheduleRequest, neighbours: ScheduleRequest[]) {
  const key = keyOf(request)
  const [shown, setShown] = useState<Shown>()
  const [error, setError] = useState('')
  const current = useEffectEvent(() => key)

  async function load(wanted: ScheduleRequest, quiet: boolean) {
    const own = keyOf(wanted)
    try {
      const data = await rpc('time.schedule', wanted)
      sessionCacheSet(own, data)
      if (own !== current()) return
      setShown({ request: wanted, data })
      setError('')
    } catch (failure) {
      if (!quiet && own === current()) setError(errorString(failure))
    }
  }

  const begin = useEffectEvent(async () => {
    const known = sessionCacheGet<ScheduleData>(key)
    if (known) setShown({ request, data: known })
    setError('')
    await load(request, false)
    return neighbours.filter(next => !sessionCacheGet(keyOf(next)))
  })
  const prefetch = useEffectEvent((next: ScheduleRequest) => void load(next, true))
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key says all of the request
  useEffect(() => {
    let isWanted = true
    void begin().then(ahead => {
      whenIdle(() => isWanted && ahead.forEach(prefetch))
    })
    return () => {
      isWanted = false
    }
  }, [key])
  const reload = () => void load(request, true)
  useAreaRefresh(reload)

  const isAlike =
    shown &&
    shown.request.show === request.show &&
    Boolean(shown.request.detail) === Boolean(request.detail) &&
    shown.request.show.startsWith('person:') === request.show.startsWith('person:')
  const data = isAlike ? shown.data : undefined
  return {
    index: useMemo(() => data && indexSchedule(data), [data]),
    isStale: Boolean(data) && keyOf((shown as Shown).request) !== key,
    error,
    reload,
    retry: () => load(request, false),
  }
}
