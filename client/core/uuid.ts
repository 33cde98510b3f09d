/** A new random identifier. Browsers offer theirs on secure pages only. */
export function uuid() {
  try {
    return crypto.randomUUID()
  } catch {
    return Array.from({ length: 4 }, () => Math.random().toString(36).slice(2, 10)).join('-')
  }
}
