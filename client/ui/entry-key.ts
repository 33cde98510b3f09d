/** The current entry of the browser's history: scroll positions and kept choices belong to it. */
export function entryKey(): string {
  const { sk, vkx = 0 } = (history.state ?? {}) as { sk?: string; vkx?: number }
  return sk ?? `${vkx}${location.search}`
}
