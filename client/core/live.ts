import { type AreaVersions, BROUGHT_BACK } from '../../model/kernel/live'
import type { LiveEvent } from '../../model/live-events'
import { raise } from './app-events'
import { addAreaWatcher, queueAreas, readAgain } from './changed-areas'
import { getToken, onIdentityChange } from './identity'
import { keepTypedFields } from './kept-fields'
import { areasOf } from './lazy-parts'
import { closeLiveStream, openLiveStream, renewLiveStream } from './live-stream'
import { clearReadCache } from './read-cache'
import { allModules } from './registered-modules'
import { onAway, rpc } from './rpc'

const FIRST_STREAM = 4_000
const TICK = 30_000
const CHECK = 60_000
/** The stream tells of changes; asking as well only guards against a missed one. */
const CHECK_WHILE_HEARD = 300_000
/** While the company is away; thousands of pages don't ask in the same moment. */
const FIRST_LOOK = 8_000
const LONGEST_LOOK = 120_000

let stop: (() => void) | undefined
let known: AreaVersions | undefined
let heardAt = 0
let checkedAt = 0
let chatStreamOpen = false
/** until it answers again */
let away: ReturnType<typeof setInterval> | undefined
let backAt = 0
let look = FIRST_LOOK

/** Keeps the screens of the person signed in up to date with what others do. Asking again changes nothing. */
export function startLiveSync() {
  if (stop || !getToken()) return
  void checkVersions(0)
  const first = setTimeout(openUnlessChat, FIRST_STREAM)
  const tick = setInterval(() => checkVersions(liveHeard() ? CHECK_WHILE_HEARD : CHECK), TICK)
  const ended = new AbortController()
  for (const name of ['visibilitychange', 'resume'])
    document.addEventListener(name, wake, { signal: ended.signal })
  for (const name of ['online', 'focus']) window.addEventListener(name, wake, { signal: ended.signal })

  stop = () => {
    clearTimeout(first)
    clearInterval(tick)
    ended.abort()
    closeLiveStream()
  }
}

/** For pages where people wait for each other: the stream doesn't first let everything else load. */
export function listenNow() {
  startLiveSync()
  openUnlessChat()
}

// the next person, or the next company, starts with a stream and a baseline of their own
onIdentityChange(() => {
  stop?.()
  stop = undefined
  known = undefined
  checkedAt = 0
  clearInterval(away)
  away = undefined
})

onAway(() => {
  if (away) return
  // one that is gone again as soon as all of them read from it needs more time
  look = Date.now() - backAt < CHECK ? Math.min(look * 2, LONGEST_LOOK) : FIRST_LOOK
  away = setInterval(checkVersions, look * (1 + Math.random()), 0)
})

/** For stores that several pages share: `changed` runs whenever something in one of the areas did. */
export function watchAreas(areas: string[], changed: () => void) {
  startLiveSync()
  return addAreaWatcher(areas, changed)
}

/** Applies one event, whether it came on the live stream or the chat stream. */
export function handleLiveEvent(event: LiveEvent) {
  markHeard()
  if (event.t === 'changed') {
    if (known) known = { ...known, ...event.v }
    queueAreas(event.areas)
  }
  if (event.t === 'v') mergeVersions(event.v)
  if (event.t === 'bell' || (event.t === 'hello' && event.missed)) {
    // a list that was read a moment ago doesn't have it yet
    clearReadCache()
    raise('vkx:bell')
  }
  if (event.t === 'presence') raise('vkx:presence', { key: event.key, people: event.people })
  raise('vkx:live', event)
}

/** The chat stream carries the same events, so the live stream rests while it is open. */
export function setChatStreamOpen(open: boolean) {
  chatStreamOpen = open
  if (open) closeLiveStream()
  else if (stop) openUnlessChat()
}

/** The service was heard on a stream just now. */
export function markHeard() {
  heardAt = Date.now()
}

export const liveHeard = () => Date.now() - heardAt < 90_000

function openUnlessChat() {
  if (!chatStreamOpen) void openLiveStream(handleLiveEvent)
}

/** The page is looked at again, or has a network again. */
function wake() {
  if (document.hidden) return
  if (!chatStreamOpen) renewLiveStream(handleLiveEvent, 25_000)
  void checkVersions(away ? 0 : 10_000)
}

/** Asks what changed, unless that was done within `spacing`. */
async function checkVersions(spacing: number) {
  const token = getToken()
  if (document.hidden || !token || Date.now() - checkedAt < spacing) return
  checkedAt = Date.now()
  const versions = await rpc('versions').catch(() => undefined)
  if (!versions || token !== getToken()) return
  mergeVersions(versions)
  if (away) comeBack()
}

/** What didn't load meanwhile comes by itself. */
function comeBack() {
  clearInterval(away)
  away = undefined
  backAt = Date.now()
  void readAgain(['boot', ...allModules().flatMap(areasOf)])
  if (stop) openUnlessChat()
}

function mergeVersions(versions: AreaVersions) {
  const before = known
  known = { ...before, ...versions }
  const changed = before && Object.keys(versions).filter(area => versions[area] !== (before[area] ?? 0))
  if (changed?.includes(BROUGHT_BACK)) loadAnew()
  if (changed) queueAreas(changed)
}

/** What pages hold of a company may be gone since an older copy took its place, and other things have its numbers. */
function loadAnew() {
  keepTypedFields()
  location.reload()
}
