import type { MyWorkTask } from '../../../model/projects/my-work'
import { personalKey } from '../../core/personal-storage'
import { rpc } from '../../core/rpc'

const FRESH = 60_000

let latest: { whose: string; items: MyWorkTask[]; at: number } | undefined

/** What waits for the person, as it was when they last asked. */
export const keptMyWork = () => own()?.items

/** The same, at most a minute old: the earliest due first, what has no day last. */
export async function loadMyWork() {
  const kept = own()
  if (kept && Date.now() - kept.at < FRESH) return kept.items
  const whose = personalKey('')
  const { items } = await rpc('projects.mywork')
  const byDue = items.toSorted((one, other) => (one.due || '9999').localeCompare(other.due || '9999'))
  latest = { whose, items: byDue, at: Date.now() }
  return byDue
}

const own = () => (latest?.whose === personalKey('') ? latest : undefined)
