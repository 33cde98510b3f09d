/** Changes that wait until Undo has had its time. */
export const pending = new Set<() => Promise<unknown>>()

// A closing tab gets no later turn: what is still pending is sent now.
addEventListener('pagehide', () => void sendPendingNow())

/** Sends all that Undo could still take back, before the page, the person or the company changes. */
export async function sendPendingNow() {
  await Promise.all([...pending].map(send => send()))
}

/** What can't be sent now and would be lost with a sign-out: each says it in words, or nothing. */
export const losses = new Set<() => string | undefined>()

export const lossesNow = () => [...losses].flatMap(loss => loss() ?? [])
