import { useEffect, useEffectEvent, useState } from 'react'
import type { HomePlaces } from '../../../model/time/places'
import { useAreaRefresh } from '../../core/page-areas'
import { rpc } from '../../core/rpc'

/** The person's own home and office; when they can't be read, nothing is asked of them. */
export function useOwnPlaces(isWanted: boolean) {
  const [places, setPlaces] = useState<HomePlaces>()
  async function readPlaces() {
    const now = await rpc('time.home.get').catch(() => undefined)
    if (now) setPlaces(now)
    return now ?? places
  }
  const begin = useEffectEvent(() => void readPlaces())
  useEffect(() => {
    if (isWanted) begin()
  }, [isWanted])
  useAreaRefresh(() => {
    if (isWanted) void readPlaces()
  })
  return { places, readPlaces }
}

/** The first place the company wants set that isn't. */
export const missingPlace = (places?: HomePlaces) => places?.required.find(kind => !places[kind])
