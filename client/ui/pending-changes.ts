/** Changes that wait until Undo has had its time. */
export const pending = new Set<() => Promise<unknown>>()

// A closing tab gets no later turn: what is still pending is sent now.
addEventListener('pagehide', () => void sendPendingNow())

/** Sends all that Undo could still take back, before the page, the person or the company changes. */
export async function sendPendingNow() {
  await Promise.all([...pending].map(send => send()))
}
