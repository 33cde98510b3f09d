import type { WorkPerson } from '../../../model/projects/work'

const MOST_LEVELS = 12

/** Somebody and everybody below them. */
export function reportingTree(people: Pick<WorkPerson, 'id' | 'reportsTo'>[], id: string) {
  const below = new Map<string, string[]>()
  for (const { id, reportsTo } of people) below.set(reportsTo, [...(below.get(reportsTo) ?? []), id])
  const tree = new Set([id])
  let level = [id]
  for (let depth = 0; depth < MOST_LEVELS && level.length; depth++) {
    level = level.flatMap(lead => below.get(lead) ?? []).filter(person => !tree.has(person))
    for (const person of level) tree.add(person)
  }
  return tree
}
