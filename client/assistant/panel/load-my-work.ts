import type { MyWorkTask } from '../../../model/projects/my-work'
import { onIdentityChange } from '../../core/identity'
import { rpc } from '../../core/rpc'

const FRESH = 60_000

let kept: { items: MyWorkTask[]; at: number } | undefined
onIdentityChange(() => {
  kept = undefined
})

/** What waits for the person, as it was when somebody last asked. */
export const keptMyWork = () => kept?.items

/** The same, at most a minute old: the earliest due first, what has no day last. */
export async function loadMyWork() {
  if (kept && Date.now() - kept.at < FRESH) return kept.items
  const { items } = await rpc('projects.mywork')
  const dueBy = ({ due }: MyWorkTask) => due || '9999'
  kept = {
    items: items.toSorted((one, other) => (dueBy(one) < dueBy(other) ? -1 : +(dueBy(one) > dueBy(other)))),
    at: Date.now(),
  }
  return kept.items
}
