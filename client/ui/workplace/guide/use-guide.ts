import { useState } from 'react'
import { deviceStorage, readKept } from '../../../core/device-storage'

/** Something to do once, to know a part of the app. */
export interface GuideMission {
  id: string
  label: string
  /** the `data-tour` of the place where it's done */
  at: string
}

const STATES = ['open', 'min', 'off'] as const
type GuideState = (typeof STATES)[number]

/** What somebody has tried of an editor, on this device, whatever it was that they edited. */
export function useGuide<Mission extends GuideMission>(
  missions: readonly Mission[],
  keys: { done: string; state: string },
) {
  const [done, setDone] = useState(() => readDone(keys.done))
  const [state, setState] = useState(() => STATES.find(one => one === deviceStorage.get(keys.state)) ?? 'min')
  const keep = (next: string[]) => {
    deviceStorage.set(keys.done, JSON.stringify(next))
    return next
  }
  const show = (next: GuideState) => {
    deviceStorage.set(keys.state, next)
    setState(next)
  }
  const isDone = (id: Mission['id']) => done.includes(id)
  return {
    missions,
    state,
    show,
    isDone,
    count: missions.filter(({ id }) => isDone(id)).length,
    tick: (id: Mission['id']) => setDone(now => (now.includes(id) ? now : keep([...now, id]))),
    startAgain() {
      setDone(keep([]))
      show('open')
    },
  }
}
export type Guide<Mission extends GuideMission> = ReturnType<typeof useGuide<Mission>>

function readDone(key: string) {
  const kept = readKept<unknown>(key)
  return Array.isArray(kept) ? kept.map(String) : []
}
