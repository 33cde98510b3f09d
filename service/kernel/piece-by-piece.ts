/** Who sends something large just now, or is sent it, with what waits for the next piece. */
const lines = new Map<number | string, (() => void)[]>()

/**
 * Waits for a turn with the next piece of something large. What has come for each connection is megabytes, and to copy
 * those of all at once would keep the thread from everybody: between two pieces it does whatever else there is, and one
 * company has its turn after the other.
 */
export const turnToSend = (who: number | string) =>
  new Promise<void>(resolve => {
    if (!lines.size) setImmediate(takeNext)
    const line = lines.get(who)
    if (line) line.push(resolve)
    else lines.set(who, [resolve])
  })

function takeNext() {
  for (const [who, [next, ...rest]] of lines) {
    lines.delete(who)
    if (rest.length) lines.set(who, rest)
    next?.()
    break
  }
  if (lines.size) setImmediate(takeNext)
}
