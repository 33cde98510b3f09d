import { useState } from 'react'
import { toast } from 'sonner'
import { durationText } from '../../../model/durations'
import type { PunchDirection, PunchState } from '../../../model/time/punch'
import { RpcError, rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import { useTime } from '../use-time-boot'
import { breakSummary } from './day-so-far'

/** Sends a punch and shows the day as the service has it then. */
export function usePunch() {
  const { boot, setBoot, reload } = useTime()
  const [busy, setBusy] = useState<PunchDirection>()
  const wasOut = Boolean(boot.me.punch?.out)

  async function punch(direction: PunchDirection) {
    setBusy(direction)
    try {
      const day = await rpc('time.punch', direction, null)
      setBoot(now => now && { ...now, me: { ...now.me, punch: day } })
      toast.success(doneWords(direction, day, wasOut))
    } catch (error) {
      // the service takes each step once, so a second press can't count twice
      toast.error(
        error instanceof RpcError && error.unanswered
          ? "That didn't reach VexoKX: there's no connection. Press again when you're back online."
          : errorMessage(error),
      )
      void reload()
    } finally {
      setBusy(undefined)
    }
  }
  return { busy, punch }
}

function doneWords(direction: PunchDirection, day: PunchState, wasOut: boolean) {
  if (direction === 'break') return 'Break started. Enjoy it.'
  if (direction === 'back') return `Welcome back. ${breakSummary(day)}`.trim()
  if (direction === 'out') return `Checked out at ${day.out}. See you tomorrow.`
  if (wasOut) return 'Back at work. Time away counted as a break.'
  return `Checked in at ${day.in}.${day.lateMin > 0 ? ` ${durationText(day.lateMin)} after the start time.` : ''}`
}
