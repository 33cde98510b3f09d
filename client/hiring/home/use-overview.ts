/*
 * Loads the overview for a period and keeps the chosen period on the device for the next visit.
 */
import { useState } from 'react'
import { OVERVIEW_DAYS } from '../../../model/hiring/overview'
import { deviceStorage } from '../../core/device-storage'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

const KEPT_AS = 'vkx.hiring.range'
const USUAL = 30

/** Where hiring stands, with the numbers of the period that this device looked at last. */
export function useOverview() {
  // A kept value that isn't among OVERVIEW_DAYS counts as none and gives 30.
  const [days, setDays] = useState(
    () => OVERVIEW_DAYS.find(days => String(days) === deviceStorage.get(KEPT_AS)) ?? USUAL,
  )
  const { data, error, reload } = useLoaded(() => rpc('hiring.overview', { days }), [days], {
    seenAs: `hiring.overview ${days}`,
  })
  // Once there is data, a failed reload leaves the numbers up.
  return {
    overview: data,
    error: data ? undefined : error,
    reload,
    days,
    setDays(next: typeof days) {
      deviceStorage.set(KEPT_AS, String(next))
      setDays(next)
    },
  }
}
