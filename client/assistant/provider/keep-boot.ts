import type { VexoBoot } from '../../../model/assistant/conversation'
import { rpc } from '../../core/rpc'
import type { VexoStore } from './vexo-store'

/** What the assistant is for this person: read when the app opens and after each run, as that may change it. */
export function keepBoot({ now, change }: VexoStore) {
  let latest = 0
  let isReading = false

  async function refreshBoot() {
    const reading = ++latest
    isReading = true
    // a failure keeps what is known; the next run asks again
    const boot = await rpc('vexo.boot').catch(() => undefined)
    if (reading !== latest) return
    isReading = false
    if (boot) change({ boot })
  }

  /** Takes in what another answer told of it. */
  function changeBoot(parts: Partial<VexoBoot>) {
    const { boot } = now()
    if (boot) change({ boot: { ...boot, ...parts } })
    // what is on its way may have been put together before
    if (isReading) void refreshBoot()
  }

  return { refreshBoot, changeBoot }
}

export type BootKeeper = ReturnType<typeof keepBoot>
