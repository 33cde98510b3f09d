import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react'
import type { ScheduleData, ScheduleRequest } from '../../../model/time/schedule'
import { indexSchedule } from '../../../model/time/schedule-index'
import { errorString } from '../../core/error-texts'
import { useAreaRefresh } from '../../core/page-areas'
import { rpc } from '../../core/rpc'
import { sessionCacheGet, sessionCacheSet } from '../../core/session-cache'
import { whenIdle } from '../../core/when-idle'
import { joinLines } from './join-lines'

const keyOf = (request: ScheduleRequest) => `time.schedule:${JSON.stringify(request)}`

/** So many lines of a long list are asked for at once. */
export const PART = 100

interface Shown {
  request: ScheduleRequest
  parts: ScheduleData[]
}

/**
 * The schedule of a period: at once when it was seen before, and asked anew. What was shown last stays, faded, until
 * the new period has come, if it is the same kind of view. Of a long list only the parts in view are read.
 */
export function useSchedule(request: ScheduleRequest, neighbours: ScheduleRequest[]) {
  const key = keyOf(request)
  const [shown, setShown] = useState<Shown>()
  const [error, setError] = useState('')
  const current = useEffectEvent(() => key)
  /** where the parts in view begin, and those that were asked for */
  const inView = useRef([0])
  const asked = useRef(new Set<number>())

  async function load(wanted: ScheduleRequest, quiet: boolean) {
    const own = keyOf(wanted)
    const places = own === key ? inView.current : [0]
    try {
      const parts = await Promise.all(places.map(from => rpc('time.schedule', partOf(wanted, from))))
      sessionCacheSet(own, parts)
      if (own !== current()) return
      asked.current = new Set(places)
      setShown({ request: wanted, parts })
      setError('')
    } catch (failure) {
      if (!quiet && own === current()) setError(errorString(failure))
    }
  }

  /** Reads the parts in which these rows are, unless they are there. */
  async function showRows(rows: number[]) {
    if (!request.lines || !shown || keyOf(shown.request) !== key) return
    inView.current = [...new Set(rows.map(row => Math.floor(row / PART) * PART))]
    for (const from of inView.current) {
      if (asked.current.has(from)) continue
      asked.current.add(from)
      try {
        const part = await rpc('time.schedule', partOf(request, from))
        if (key === current()) setShown(was => was && { ...was, parts: [...was.parts, part] })
      } catch {
        // asked for again when it next comes into view
        asked.current.delete(from)
      }
    }
  }

  const begin = useEffectEvent(async () => {
    inView.current = [0]
    const known = sessionCacheGet<ScheduleData[]>(key)
    if (known) setShown({ request, parts: known })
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

  const data = useMemo(() => shown && joinLines(shown.parts), [shown])
  const isAlike =
    shown &&
    shown.request.show === request.show &&
    Boolean(shown.request.detail) === Boolean(request.detail) &&
    shown.request.show.startsWith('person:') === request.show.startsWith('person:') &&
    // a part of the people doesn't stand for all of them
    (Boolean(request.lines) || !data?.lines || data.rows.length <= PART)
  return {
    request,
    index: useMemo(() => (isAlike && data ? indexSchedule(data) : undefined), [isAlike, data]),
    isStale: Boolean(isAlike) && keyOf((shown as Shown).request) !== key,
    error,
    showRows,
    reload,
    retry: () => load(request, false),
  }
}

const partOf = (request: ScheduleRequest, from: number): ScheduleRequest =>
  request.lines ? { ...request, lines: { from, count: PART } } : request
