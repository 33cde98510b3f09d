import { useEffect, useEffectEvent, useState } from 'react'
import { toast } from 'sonner'
import type { LocationFix, Spot } from '../../../model/time/where'
import { locate, locationErrorText } from '../../core/location-fix'

interface MyPlaceOptions {
  /** the place as it is saved; it counts as chosen from the start */
  start: Spot | null
  onStart(spot: Spot): void
  /** begins with where the person is, when nothing is saved */
  autoLocate: boolean
  onFound(fix: LocationFix): void
  /** what the position is for, in the message when there is none */
  verb: string
  isReady?: boolean
}

/** Where a picker begins, and its button for where the person is. */
export function useMyPlace({ start, onStart, autoLocate, onFound, verb, isReady = true }: MyPlaceOptions) {
  const [fix, setFix] = useState<LocationFix>()
  const [busy, setBusy] = useState(false)

  async function locateMe() {
    setBusy(true)
    try {
      const found = await locate()
      setFix(found)
      onFound(found)
    } catch (failure) {
      toast.error(locationErrorText(failure, verb))
    } finally {
      setBusy(false)
    }
  }

  const begin = useEffectEvent(() => {
    if (start) onStart(start)
    else if (autoLocate) void locateMe()
  })
  useEffect(() => {
    if (isReady) begin()
  }, [isReady])
  return { fix, busy, locateMe }
}

/** To about a tenth of a metre. */
export const roundedSpot = ({ lat, lng }: Spot): Spot => ({ lat: round(lat), lng: round(lng) })

const round = (degrees: number) => Math.round(degrees * 1e6) / 1e6
