import { setTimeout as pause } from 'node:timers/promises'
import type { ChangeCall, ReadCall } from './call'
import { noteDown } from './perform'

/** Milliseconds of work for which each part keeps others from saving, and which they have between two. */
const PART = 5
const PAUSE = 4
/** On the clock, where a busy machine works on something else meanwhile. */
const LONGEST_PART = 50

/**
 * Writes thousands of records while a change is prepared, few enough at a time that others save in between. The change may
 * still be refused, or the service stop on the way: each must stand for itself, or count for nothing until `run` says that
 * it does. Open pages hear of it once `run` touches the areas that this answers.
 */
export async function writeAhead<Item>(
  call: ReadCall,
  name: string,
  items: Item[],
  write: (call: ChangeCall, item: Item) => void,
) {
  const left = items.values()
  const areas = new Set<string>()
  const part = parts.get(call) ?? { worked: 0 }
  parts.set(call, part)
  let next = left.next()
  while (!next.done) {
    const writePart = (writing: ChangeCall) => {
      const begun = process.cpuUsage()
      const end = performance.now() + LONGEST_PART
      let look = 0
      // only once it can be over by the clock: to ask what was worked takes as long as to write a record
      const isOver = () => {
        const now = performance.now()
        if (now < look) return false
        const left = PART - part.worked - workedSince(begun)
        look = now + left
        return left <= 0 || now >= end
      }
      for (; !next.done && !isOver(); next = left.next()) write(writing, next.value)
      part.worked += workedSince(begun)
      for (const area of writing.effects.areas.keys()) areas.add(area)
    }
    noteDown(call, name, writePart, { isAhead: true })
    if (next.done && part.worked < PART) break
    await pause(PAUSE)
    part.worked = 0
  }
  return [...areas]
}

/** What each change has worked since others could last save: some write a few records at a time, and that many times. */
const parts = new WeakMap<ReadCall, { worked: number }>()

/** On a busy machine the clock runs while nothing is done: by it, ten thousand lines took seven minutes. */
function workedSince(begun: NodeJS.CpuUsage) {
  const { user, system } = process.cpuUsage(begun)
  return (user + system) / 1000
}
