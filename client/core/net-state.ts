import { listeners } from './listeners'

/** What the offline banner goes by. */
interface NetState {
  /** the device says it has no network */
  offline: boolean
  /** two sends in a row got no answer */
  trouble: boolean
}

let state: NetState = { offline: !navigator.onLine, trouble: false }
let failures = 0
const changes = listeners()

export const getNetState = () => state

export const isCutOff = () => state.offline || state.trouble

export const onNetState = changes.add

/** The service answered. */
export function markReachable() {
  failures = 0
  change({ offline: false, trouble: false })
}

export function markUnreachable() {
  failures++
  change({ offline: !navigator.onLine, trouble: failures >= 2 })
}

/** Resolves once the device has a network, or after ten seconds. */
export async function untilOnline() {
  if (navigator.onLine) return
  await new Promise<void>(resolve => {
    const done = () => {
      clearTimeout(timer)
      removeEventListener('online', done)
      resolve()
    }
    const timer = setTimeout(done, 10_000)
    addEventListener('online', done)
  })
}

addEventListener('offline', () => change({ ...state, offline: true }))
addEventListener('online', () => change({ ...state, offline: false }))

function change(next: NetState) {
  if (next.offline === state.offline && next.trouble === state.trouble) return
  state = next
  changes.tell()
}
