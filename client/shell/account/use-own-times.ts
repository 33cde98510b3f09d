/*
 * Reads the zone and clock from the signed-in session and saves changes to them over rpc. After a
 * save the page reloads, which is how the rest of the app takes the new values over.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { useAuth } from '../../core/auth'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { zoneName } from '../../core/time-zones'

type Clock = '12' | '24'
const SAMPLES = { '12': '2:30 pm', '24': '14:30' }

/** The zone and clock a person reads times in. Every screen takes them over at a start of the app. */
export function useOwnTimes() {
  const auth = useAuth()
  const [busy, setBusy] = useState(false)
  const saved = auth?.boot.me
  const companyZone = auth?.boot.server.tz ?? ''

  async function saveZone(zone: string) {
    setBusy(true)
    try {
      // The company's own zone is sent as an empty string, and an empty tz reads back below as
      // companyZone.
      await rpc('me.tz.save', zone === companyZone ? '' : zone)
      await auth?.reload()
      toast.success(`Times are now on ${zoneName(zone)} time`)
      // The wait lets the message be read before the page goes.
      setTimeout(() => location.reload(), 600)
    } catch (error) {
      toast.error(errorOr(error, "Couldn't save your time zone"))
    } finally {
      setBusy(false)
    }
  }

  async function saveClock(clock: Clock) {
    // Choosing the clock in force costs no call and no reload.
    if (clock === saved?.clock) return
    setBusy(true)
    try {
      await rpc('me.clock.save', clock)
      toast.success(`Times now read like ${SAMPLES[clock]}`)
      setTimeout(() => location.reload(), 500)
    } catch (error) {
      toast.error(errorOr(error, "Couldn't save your clock"))
      // Busy ends only on a failure here; after a success the controls stay disabled until the
      // reload.
      setBusy(false)
    }
  }

  return {
    zone: saved?.tz || companyZone,
    companyZone,
    clock: saved?.clock === '12' ? ('12' as const) : ('24' as const),
    /** also for an owner who looks with somebody else's eyes */
    fixed: busy || auth?.boot.viewAs !== undefined,
    saveZone,
    saveClock,
  }
}
