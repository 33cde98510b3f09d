import type { LiveEvent, NumberedEvent } from '../../model/live-events'
import { appHeaders } from './app-headers'
import { eventsOf, SILENCE } from './event-stream'
import { checkUpdateAnswer } from './forced-update'
import { getToken, onIdentityChange } from './identity'
import { SERVICE_ORIGIN } from './service-origin'

const FIRST_PAUSE = 2_000
const LONGEST_PAUSE = 60_000

interface Stream {
  abort: AbortController
  activeAt: number
}

let stream: Stream | undefined
/** the number of the last event here, from which the next stream goes on */
let heard: number | undefined
let pause = FIRST_PAUSE
let reconnect: ReturnType<typeof setTimeout> | undefined

onIdentityChange(() => {
  heard = undefined
})

/** Listens until told to stop; after a break it tries again, with growing pauses until the service says hello. */
export async function openLiveStream(hear: (event: LiveEvent) => void) {
  if (stream || !getToken()) return
  clearTimeout(reconnect)
  const mine: Stream = { abort: new AbortController(), activeAt: Date.now() }
  stream = mine
  const refused = await listen(mine, hear).catch(() => false)
  if (stream !== mine) return

  stream = undefined
  if (refused) return
  reconnect = setTimeout(openLiveStream, pause, hear)
  pause = Math.min(pause * 2, LONGEST_PAUSE)
}

export function closeLiveStream() {
  stream?.abort.abort()
  stream = undefined
  clearTimeout(reconnect)
  pause = FIRST_PAUSE
}

/** Opens a fresh stream in place of one that has been silent for so long, or that is waiting to reconnect. */
export function renewLiveStream(hear: (event: LiveEvent) => void, silence: number) {
  if (stream && Date.now() - stream.activeAt <= silence) return
  closeLiveStream()
  void openLiveStream(hear)
}

/** Resolves when the stream ends: true when the service wants no more of this session, this build or this page. */
async function listen(mine: Stream, hear: (event: LiveEvent) => void) {
  let silent: ReturnType<typeof setTimeout> | undefined
  const onPiece = () => {
    mine.activeAt = Date.now()
    clearTimeout(silent)
    silent = setTimeout(() => mine.abort.abort(), SILENCE)
  }
  try {
    onPiece()
    const response = await fetch(`${SERVICE_ORIGIN}/live/stream`, {
      method: 'POST',
      headers: await appHeaders(),
      body: JSON.stringify({ t: getToken(), heard }),
      signal: mine.abort.signal,
    })
    if (response.status === 401 || response.status === 403 || (await checkUpdateAnswer(response))) return true
    if (!response.ok || !response.body) return false

    for await (const event of eventsOf<NumberedEvent>(response.body, onPiece)) {
      if (stream !== mine) return false
      heard = event.n ?? heard
      if (event.t === 'full') return true
      if (event.t === 'hello') pause = FIRST_PAUSE
      hear(event)
    }
    return false
  } finally {
    clearTimeout(silent)
  }
}
