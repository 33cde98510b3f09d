import { onIdentityChange } from '../../core/identity'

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
