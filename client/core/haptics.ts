export type Feedback = 'tap' | 'select' | 'success' | 'warn' | 'fail'

const SPACING = 40

let play: ((kind: Feedback) => void) | undefined
let last = 0

/** The phone shell says how a feedback is felt; in a browser nothing is. */
export function setHapticsPlayer(player: typeof play) {
  play = player
}

const feel = (kind: Feedback) => () => {
  const now = Date.now()
  if (!play || now - last < SPACING) return
  last = now
  play(kind)
}

export const haptics = {
  tap: feel('tap'),
  select: feel('select'),
  success: feel('success'),
  warn: feel('warn'),
  fail: feel('fail'),
}
