import { useState } from 'react'
import type { Announced } from '../../../model/kernel/live'
import type { Boot } from '../../../model/shell/boot'
import { useAppEvent } from '../../core/app-events'

/** The operator's line to everyone, which comes and goes while the app is open. */
export function useAnnouncement(boot: Boot) {
  const [told, setTold] = useState<{ since: Boot; announcement: Announced | null }>()
  // a start record that was read since then knows it as well
  const shown = told?.since === boot ? told.announcement : (boot.announcement ?? null)
  useAppEvent('vkx:live', event => {
    // each new line to the service tells it, and the whole app would be drawn anew
    if (event.t === 'announcement' && JSON.stringify(event.announcement) !== JSON.stringify(shown))
      setTold({ since: boot, announcement: event.announcement })
  })
  return shown ?? undefined
}
