import type { Work } from '../../kernel/skill'

/** Whoever leads somebody and can answer for their leave and hours: not everybody who leads others may. */
export async function answeringManager(work: Work, id: string) {
  const [{ reportsTo, alsoReportsTo }, all] = await Promise.all([
    work.ask('people.get', id),
    work.ask('people.dir'),
  ])
  const able = new Set(work.whoMay('time.leave.decide', 'manager'))
  return [reportsTo, ...(alsoReportsTo ?? '').split(', ')].find(
    name => name && all.some(one => one.name === name && able.has(one.id)),
  )
}
