import { onIdentityChange } from '../../core/identity'
import { personalStorage } from '../../core/personal-storage'

/** Leads that came since somebody last looked, until they open them or load the app anew. */
const ids = new Set<string>()
onIdentityChange(() => ids.clear())

export const newLeadIds = {
  has: (id: string) => ids.has(id),
  add(news: string[]) {
    for (const id of news) ids.add(id)
  },
  drop: (id: string) => ids.delete(id),
}

/** Of one's own and of nobody's, which were there at the last look on this device. */
export const SEEN = { own: 'leads.seen.own', unowned: 'leads.seen.unowned' }

/** At the first look nothing is new. */
export function newsAmong(key: string, ids: string[]) {
  const seen = personalStorage.get<string[]>(key)
  personalStorage.set(key, ids)
  const known = new Set(seen ?? ids)
  return ids.filter(id => !known.has(id))
}

/** Whoever adds a lead themselves needn't be told that it came. */
export function markSeen(id: string) {
  for (const key of Object.values(SEEN)) {
    const seen = personalStorage.get<string[]>(key)
    if (seen) personalStorage.set(key, [...seen, id])
  }
}
