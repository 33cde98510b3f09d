import { useEffect, useState } from 'react'
import { toast } from 'sonner'
import { durationText } from '../../../model/durations'
import type { HomePlaces, PlaceKind } from '../../../model/time/places'
import type { PunchDirection, PunchState } from '../../../model/time/punch'
import type { LocationFix } from '../../../model/time/where'
import { fixToSend } from '../../core/location-fix'
import { onClock } from '../../core/own-clock'
import { isUnanswered, rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import { missingPlace, useOwnPlaces } from '../places/use-own-places'
import { useTime } from '../use-time-boot'
import { breakSummary } from './day-so-far'
import { usePunchPosition } from './use-punch-position'

const LOST = 'lost-punch'

/** A punch from the press to the day as the service has it then, by way of the places and the position it needs. */
export function usePunch() {
  const { boot, setBoot, reload } = useTime()
  const { locationOn } = boot.settings
  const [busy, setBusy] = useState<PunchDirection>()
  const [setting, setSetting] = useState<{ kind: PlaceKind; direction?: PunchDirection }>()
  const { places, readPlaces } = useOwnPlaces(locationOn)
  const position = usePunchPosition()
  const wasOut = Boolean(boot.me.punch?.out)

  // it may have arrived all the same: then the day tells so, and another press would be the next step
  const { in: came, out, onBreak } = boot.me.punch ?? {}
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever the day changed
  useEffect(() => void toast.dismiss(LOST), [came, out, onBreak])

  async function punch(direction: PunchDirection, options?: { rough: boolean }) {
    // on a slow line the places may still be on their way
    setBusy(direction)
    await punchWith(locationOn ? (places ?? (await readPlaces())) : undefined, direction, options)
    setBusy(undefined)
  }

  async function punchWith(
    known: HomePlaces | undefined,
    direction: PunchDirection,
    options?: { rough: boolean },
  ) {
    const kind = locationOn && missingPlace(known)
    if (kind) return setSetting({ kind, direction })
    const fix = locationOn ? await position.take(direction, options) : null
    if (fix !== undefined) await send(direction, fix)
  }

  async function send(direction: PunchDirection, fix: LocationFix | null) {
    toast.dismiss(LOST)
    try {
      const day = await rpc('time.punch', direction, fix && fixToSend(fix))
      setBoot(now => now && { ...now, me: { ...now.me, punch: day } })
      toast.success(doneWords(direction, day, wasOut))
    } catch (error) {
      if (!isUnanswered(error)) toast.error(errorMessage(error))
      // it stays until they press again: whoever puts the phone away believes it done. The service takes each step once
      else
        toast.error("That didn't reach VexoKX: there's no connection. Press again when you're back online.", {
          id: LOST,
          duration: Number.POSITIVE_INFINITY,
        })
      void reload()
    }
  }

  /** Goes on with the punch that waited for the place, or for the next one. */
  async function placeSaved() {
    setSetting(undefined)
    setBusy(setting?.direction)
    const now = await readPlaces()
    if (setting?.direction) await punchWith(now, setting.direction)
    setBusy(undefined)
  }

  return { busy, punch, position, places, readPlaces, setting, setSetting, placeSaved }
}

function doneWords(direction: PunchDirection, day: PunchState, wasOut: boolean) {
  if (direction === 'break') return 'Break started. Enjoy it.'
  if (direction === 'back') return `Welcome back. ${breakSummary(day)}`.trim()
  if (direction === 'out') return `Checked out at ${onClock(day.out)}. See you tomorrow.`
  if (wasOut) return 'Back at work. Time away counted as a break.'
  return `Checked in at ${onClock(day.in)}.${day.lateMin > 0 ? ` ${durationText(day.lateMin)} after the start time.` : ''}`
}
