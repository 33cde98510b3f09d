import type { Group, Work } from '../../kernel/skill'

/** Where somebody sees the leave of a few in a group, “nobody” holds for those alone. */
export async function fewSeen({ ask }: Work, group: Group | undefined): Promise<string[]> {
  const there = group
    ? (await ask('people.dir')).filter(
        ({ id, status, isGuest }) => group.has(id) && !isGuest && status !== 'Left',
      )
    : []
  if (!there.length || there.length > MOST_LOOKED_UP) return []
  const found = await Promise.all(there.map(({ name }) => ask('time.schedule.find', name)))
  const seen = there.filter(({ id }, place) => found[place]?.some(one => one.id === id)).length
  return seen < there.length
    ? [
        `You see ${seen} of the ${there.length} there: whoever leads them sees the others, and People admins do.`,
      ]
    : []
}

/** Each is a question of its own. */
const MOST_LOOKED_UP = 20
