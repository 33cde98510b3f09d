import { createContext, useContext } from 'react'

/** Names a page that is shown inside another one: what belongs to an entry of history isn't its own. */
export const InnerPage = createContext('')

/** Names what a page shows in place of itself without a new entry of history: it starts at its own top. */
export const PagePart = createContext('')

/** The current entry of the browser's history: scroll positions and kept choices belong to it. */
export function entryKey(): string {
  const { sk, vkx = 0 } = (history.state ?? {}) as { sk?: string; vkx?: number }
  return sk ?? `${vkx}${location.search}`
}

/** Names what a page shows now, on this entry of history. */
export const usePlaceKey = () => entryKey() + useContext(InnerPage) + useContext(PagePart)
