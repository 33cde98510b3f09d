/*
 * Collects a person and those who report to them, directly or through others, by walking down one
 * level at a time from an index of leads.
 */
import { groupBy } from '../../../model/group-by'
import type { WorkPerson } from '../../../model/projects/work'

/**
 * People more than twelve levels below the start are left out.
 */
const MOST_LEVELS = 12

/** Somebody and everybody below them. */
export function reportingTree(people: Pick<WorkPerson, 'id' | 'reportsTo'>[], id: string) {
  const below = groupBy(people, ({ reportsTo }) => reportsTo)
  const tree = new Set([id])
  let level = [id]
  for (let depth = 0; depth < MOST_LEVELS && level.length; depth++) {
    // Whoever is in the tree already is dropped, so a ring of reports runs dry instead of going
    // round until the limit.
    level = level.flatMap(lead => below.get(lead) ?? []).flatMap(({ id }) => (tree.has(id) ? [] : id))
    for (const person of level) tree.add(person)
  }
  return tree
}
