/*
 * Keeps which missions are done and how the guide is shown, both in React state and in device
 * storage. State is read from storage when the hook first runs, and later changes are written to
 * both.
 */
import { useState } from 'react'
import { deviceStorage, readKept } from '../../../core/device-storage'
import { JOB_MISSIONS, type JobMission } from './missions'

const DONE = 'vkx.hj.guide.done'
const STATE = 'vkx.hj.guide.state'
const STATES = ['open', 'min', 'off'] as const
type GuideState = (typeof STATES)[number]

/** What somebody has tried of the editor, on this device, whichever job it was in. */
export function useGuide() {
  const [done, setDone] = useState(readDone)
  // A stored value outside STATES, or none, falls back to min.
  const [state, setState] = useState(() => STATES.find(one => one === deviceStorage.get(STATE)) ?? 'min')
  const keep = (next: string[]) => {
    deviceStorage.set(DONE, JSON.stringify(next))
    return next
  }
  const show = (next: GuideState) => {
    deviceStorage.set(STATE, next)
    setState(next)
  }
  return {
    state,
    show,
    isDone: (id: JobMission) => done.includes(id),
    count: JOB_MISSIONS.filter(({ id }) => done.includes(id)).length,
    // A mission already done returns the same list, so nothing is written or redrawn. Building on
    // now keeps two ticks in a row from losing one.
    tick: (id: JobMission) => setDone(now => (now.includes(id) ? now : keep([...now, id]))),
    startAgain() {
      setDone(keep([]))
      show('open')
    },
  }
}
export type Guide = ReturnType<typeof useGuide>

function readDone() {
  const kept = readKept<unknown>(DONE)
  return Array.isArray(kept) ? kept.map(String) : []
}
