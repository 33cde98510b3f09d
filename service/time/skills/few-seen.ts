import { joinNames } from '../../../model/names'
import type { Group, Work } from '../../kernel/skill'
import { staffOf } from '../../people'

/** Where somebody sees the leave of a few in a group, “nobody” holds for those alone. */
export async function fewSeen(work: Work, group: Group | undefined): Promise<string[]> {
  // nobody has leave here before their first day
  const there = group ? (await staffOf(work)).filter(({ id }) => group.has(id)) : []
  if (!there.length || there.length > MOST_LOOKED_UP) return []
  const found = await Promise.all(there.map(({ name }) => work.ask('time.schedule.find', name)))
  const unseen = there.filter(({ id }, place) => !found[place]?.some(one => one.id === id))
  const seen = there.length - unseen.length
  if (!unseen.length) return []
  // whoever leads them, and hears this, may have no rights to it
  if (unseen.every(({ reportsTo }) => reportsTo === work.me.name))
    return [
      `You see ${seen} of the ${there.length} there: the leave of ${joinNames(unseen.map(({ name }) => name))} isn’t open to you. Ask a People admin.`,
    ]
  return [
    `You see ${seen} of the ${there.length} there: whoever leads them sees the others, and People admins do.`,
  ]
}

/** Each is a question of its own. */
const MOST_LOOKED_UP = 20
