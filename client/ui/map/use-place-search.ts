/*
 * Keeps the text in the box apart from the query, so a chosen label can fill the box without
 * starting a search. A new query cancels the waiting timer and ignores an answer still on its way.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import type { PlaceResult } from '../../../model/time/places'
import type { Spot } from '../../../model/time/where'
import { rpc } from '../../core/rpc'

const SHORTEST = 3
const TYPING_PAUSE = 450

/** A search box that asks once the typing pauses. `near` is where to look first. */
export function usePlaceSearch(near: () => Spot | null) {
  const [text, setText] = useState('')
  /** what the person typed; empty once they chose a place */
  const [query, setQuery] = useState('')
  // Undefined means no answer, an empty list means nothing was found.
  const [results, setResults] = useState<PlaceResult[]>()
  const [busy, setBusy] = useState(false)

  // Calls `near` only when the request goes out, so a new function on each render doesn't restart
  // the pause.
  const ask = useEffectEvent(() => {
    const spot = near()
    return rpc('time.place.search', query, spot && { lat: spot.lat, lng: spot.lng })
  })
  useEffect(() => {
    // An outdated request returns before clearing this, so the next run does it.
    setBusy(false)
    if (query.length < SHORTEST) return setResults(undefined)
    let isCurrent = true
    const timer = setTimeout(async () => {
      setBusy(true)
      const found = await ask().catch(() => undefined)
      if (!isCurrent) return
      setResults(found?.results)
      setBusy(false)
    }, TYPING_PAUSE)
    return () => {
      isCurrent = false
      clearTimeout(timer)
    }
  }, [query])

  return {
    text,
    busy,
    results: results ?? [],
    isUnknown: results?.length === 0,
    type(typed: string) {
      setText(typed)
      setQuery(typed.trim())
    },
    choose({ label }: PlaceResult) {
      setText(label)
      setQuery('')
    },
  }
}
