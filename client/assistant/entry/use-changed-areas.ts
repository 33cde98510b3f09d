import { useEffect, useEffectEvent } from 'react'
import type { Vexo } from '../../core/vexo'

const GATHERING = 500

/** Hears in which live areas the assistant changed something; what comes in a burst comes together. */
export function useChangedAreas(onLive: Vexo['onLive'] | undefined, hear: (areas: string[]) => void) {
  const onChanged = useEffectEvent(hear)
  useEffect(() => {
    if (!onLive) return
    const modules = new Map<string, string>()
    const areas = new Set<string>()
    let timer: ReturnType<typeof setTimeout> | undefined

    const flush = () => {
      const changed = [...areas]
      areas.clear()
      onChanged(changed)
    }
    const add = (area?: string) => {
      if (!area) return
      areas.add(area)
      clearTimeout(timer)
      timer = setTimeout(flush, GATHERING)
    }
    const stopHearing = onLive(event => {
      if (event.t === 'act') modules.set(event.id, event.module)
      if (event.t === 'acted' && event.ok) add(areaOfModule(modules.get(event.id)))
      if (event.t === 'refresh') add('documents')
    })
    return () => {
      clearTimeout(timer)
      stopHearing()
    }
  }, [onLive])
}

const AREAS: Record<string, string> = { core: 'people', payroll: 'compliance', connectors: 'settings' }

/** Where the records lie that a part of the product changes. */
const areaOfModule = (module?: string) => module && (AREAS[module] ?? module)
