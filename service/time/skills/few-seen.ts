import type { Group, Work } from '../../kernel/skill'
import { staffOf } from '../../people'

/** Where somebody sees the leave of a few in a group, “nobody” holds for those alone. */
export async function fewSeen(work: Work, group: Group | undefined): Promise<string[]> {
  // nobody has leave here before their first day
  const there = group ? (await staffOf(work)).filter(({ id }) => group.has(id)) : []
  if (!there.length || there.length > MOST_LOOKED_UP) return []
  const found = await Promise.all(there.map(({ name }) => work.ask('time.schedule.find', name)))
  const seen = there.filter(({ id }, place) => found[place]?.some(one => one.id === id)).length
  return seen < there.length
    ? [
        `You see ${seen} of the ${there.length} there: whoever leads them sees the others, and People admins do.`,
      ]
    : []
}

/** Each is a question of its own. */
const MOST_LOOKED_UP = 20
