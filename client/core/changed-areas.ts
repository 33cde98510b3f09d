import { type ChangeEvent, raise } from './app-events'
import { clearReadCache } from './read-cache'

/** Changes that come together go out together. */
const GATHERING = 50
/** However much happens in an area, pages read it again once in this time. */
const SPACING = 2_500

const pending = new Set<string>()
const announcedAt = new Map<string, number>()
const announcements = new EventTarget()
let due = 0
let timer: ReturnType<typeof setTimeout> | undefined

/** For stores that several pages share: they hear of a change before the page does. */
export function addAreaWatcher(areas: string[], changed: () => void) {
  const listener = (event: Event) => {
    if (areas.some(area => (event as CustomEvent<string[]>).detail.includes(area))) changed()
  }
  announcements.addEventListener('areas', listener)
  return () => announcements.removeEventListener('areas', listener)
}

/** Takes note of changed areas; watchers and the open page hear of them in a moment. */
export function queueAreas(areas: string[]) {
  if (!areas.length) return
  clearReadCache()
  const now = Date.now()
  due ||= now + GATHERING
  for (const area of areas) {
    pending.add(area)
    due = Math.max(due, (announcedAt.get(area) ?? 0) + SPACING)
  }
  // a device clock that was set back must not hold changes up
  due = Math.min(due, now + SPACING)
  clearTimeout(timer)
  timer = setTimeout(flushAreas, due - now)
}

/** Lets the open page read again if it shows one of these areas; true when it did. */
export const announceChange = (areas: string[]) => raiseChange(areas).handled

/** Reads all of it again at once, and answers with what went wrong. */
export async function readAgain(areas: string[]) {
  const failures = await Promise.all(tellAll(areas).reads)
  return failures.filter(failure => failure !== undefined)
}

function raiseChange(areas: string[]) {
  clearReadCache()
  const change: ChangeEvent = { areas: [...new Set(areas)], handled: false, reads: [] }
  raise('vkx:changed', change)
  return change
}

function flushAreas() {
  const areas = [...pending]
  pending.clear()
  due = 0
  tellAll(areas)
}

/** Shared stores, and then the page. */
function tellAll(areas: string[]) {
  for (const area of areas) announcedAt.set(area, Date.now())
  announcements.dispatchEvent(new CustomEvent('areas', { detail: areas }))
  return raiseChange(areas)
}
