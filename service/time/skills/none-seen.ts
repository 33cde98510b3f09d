import type { Found, Group, Work } from '../../kernel/skill'

/** Whoever sees nobody else's time isn't told that the others took no leave, nor their own days as those of a team. */
export async function noneSeen({ ask }: Work, group: Group | undefined): Promise<Found | undefined> {
  const people = await ask('time.people')
  if (people.some(({ id }) => !group || group.has(id))) return undefined
  const where = group ? ` ${group.label}` : ''
  return {
    text: `You see nobody else's attendance and leave${where}: whoever leads them does, and People admins.`,
  }
}
