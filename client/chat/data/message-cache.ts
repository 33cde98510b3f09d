import { onIdentityChange } from '../../core/identity'

const CHANNELS_KEPT = 40
const FRESH = 30_000

/** Keeps each channel's newest page of messages, so that it opens at once. */
export function messageCache<Page>(fetchNewest: (channel: string) => Promise<Page>) {
  const kept = new Map<string, { page: Page; at: number }>()
  const loads = new Map<string, Promise<Page>>()

  onIdentityChange(() => {
    kept.clear()
    loads.clear()
  })

  function storeMessages(channel: string, page: Page) {
    kept.delete(channel)
    kept.set(channel, { page, at: Date.now() })
    const [oldest = ''] = kept.keys()
    if (kept.size > CHANNELS_KEPT) kept.delete(oldest)
  }

  function loadMessages(channel: string) {
    const begun = loads.get(channel)
    if (begun) return begun
    // no longer among the loads when somebody else has signed in since
    const isOurs = () => loads.get(channel) === load
    const load = fetchNewest(channel)
      .then(page => {
        if (isOurs()) storeMessages(channel, page)
        return page
      })
      .finally(() => isOurs() && loads.delete(channel))
    loads.set(channel, load)
    return load
  }

  return {
    cachedMessages: (channel: string) => kept.get(channel)?.page,
    storeMessages,
    dropMessages: (channel: string) => void kept.delete(channel),
    loadMessages,
    /** For a channel somebody is about to open. */
    prefetchMessages(channel: string, longest = FRESH) {
      const age = Date.now() - (kept.get(channel)?.at ?? 0)
      if (age >= longest) loadMessages(channel).catch(() => {})
    },
  }
}
