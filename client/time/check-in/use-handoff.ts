/*
 * Asks the service for a handoff, gives its url to be shown as a code, and looks every so often
 * whether the phone has finished. It ends with done, expired or the unmounting of its component.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { toast } from 'sonner'
import type { PunchDirection } from '../../../model/time/punch'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import { DIRECTION_WORDS } from './direction-words'

const BETWEEN_LOOKS = 2000

/** Begins a punch that the phone finishes, and hears when it is done. */
export function useHandoff(direction: PunchDirection, onDone: () => void) {
  const [url, setUrl] = useState<string>()
  const [status, setStatus] = useState<'waiting' | 'done' | 'expired'>('waiting')

  // As an effect event it calls the latest onDone without being a dependency. Otherwise a new
  // callback at each render would begin a new handoff.
  const finish = useEffectEvent(() => {
    setStatus('done')
    toast.success(`${DIRECTION_WORDS[direction].done} from your phone.`)
    onDone()
  })
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined
    let isOpen = true

    async function begin() {
      try {
        const handoff = await rpc('time.punch.handoff', direction)
        if (!isOpen) return
        setUrl(handoff.url)
        lookLater(handoff.token)
      } catch (error) {
        if (isOpen) toast.error(errorMessage(error))
      }
    }
    const lookLater = (token: string) => {
      // The next wait starts only after an answer, so two looks never overlap, however slow the
      // service is.
      timer = setTimeout(() => void look(token), BETWEEN_LOOKS)
    }
    async function look(token: string) {
      // a look that fails is followed by the next
      const now = await rpc('time.punch.handoff.status', token).catch(() => undefined)
      if (!isOpen) return
      if (now?.done) finish()
      else if (now?.expired) setStatus('expired')
      else lookLater(token)
    }

    void begin()
    return () => {
      // Clearing the timer can't stop a call already on its way, so the flag makes its answer
      // count for nothing.
      isOpen = false
      clearTimeout(timer)
    }
  }, [direction])
  return { url, status }
}
