const MOST = 400

/** The days typed to add or take away, with any of the signs a keyboard offers; nothing when they can't be used. */
export function readDays(text: string) {
  const tidy = text.trim().replace(/^\+/, '').replace(/^[−–]/, '-')
  const days = /^-?\d*\.?\d+$/.test(tidy) ? Number(tidy) : 0
  return days && Math.abs(days) <= MOST ? days : undefined
}
