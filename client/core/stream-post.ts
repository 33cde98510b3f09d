import type { VexoRunEvent } from '../../model/assistant/streams'
import { appHeaders } from './app-headers'
import { eventsOf, SILENCE } from './event-stream'
import { forceUpdate } from './forced-update'
import { getToken, getViewAs } from './identity'
import { SERVICE_ORIGIN } from './service-origin'

/** Asks the assistant and hears its answer as it is written. It never throws: a failure is heard as an event. */
export async function streamPost(
  path: string,
  body: object,
  hear: (event: VexoRunEvent) => void,
  signal: AbortSignal,
) {
  const fail = (text: string) => signal.aborted || hear({ t: 'error', text })
  const line = new AbortController()
  if (signal.aborted) line.abort()
  signal.addEventListener('abort', () => line.abort())
  let silent: ReturnType<typeof setTimeout> | undefined
  const onPiece = () => {
    clearTimeout(silent)
    silent = setTimeout(() => line.abort(), SILENCE)
  }
  onPiece()
  const response = await fetch(SERVICE_ORIGIN + path, {
    method: 'POST',
    headers: await appHeaders(),
    // first whose it is: what stands before a long question finds its way by that
    body: JSON.stringify({ t: getToken(), as: getViewAs() || undefined, ...body }),
    signal: line.signal,
  }).catch(() => undefined)

  if (!response) fail("Can't reach VexoKX. Check your connection.")
  else if (!response.ok || !response.body) fail(await refusalOf(response))
  else
    try {
      for await (const event of eventsOf<VexoRunEvent>(response.body, onPiece)) {
        // what came in one piece with the last event that was wanted
        if (signal.aborted) return
        attempt(() => hear(event))
      }
    } catch {
      fail("The connection to Vexo dropped. What's done is shown above.")
    }
  clearTimeout(silent)
}

/** A listener's fault isn't the line's: the rest of the answer is still heard. */
function attempt(step: () => void) {
  try {
    step()
  } catch (error) {
    reportError(error)
  }
}

async function refusalOf(response: Response): Promise<string> {
  const { code, error, update } = await response.json().catch(() => ({}))
  if (response.status === 426 && code === 'update') forceUpdate(update, error)
  return error || "Vexo couldn't start. Try again."
}
