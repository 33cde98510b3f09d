import { addDays, todayBd } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { Items, OPEN } from '../items/items'

/** How much work lies in a project or a milestone, and whose it is. What was cancelled doesn't count. */
export interface WorkCount {
  total: number
  done: number
  /** open, and past its date */
  late: number
  people: Set<string>
}

/** Of each project and each milestone that has work, by its id. */
export function workCounts(call: ReadCall) {
  const today = todayBd(call.now)
  const known = countsByDay(call)
  const counts = known.get(today) ?? countWork(call, today)
  known.set(today, counts)
  return (id: string) => counts.get(id) ?? NO_WORK
}

export const percentDone = ({ done, total }: Pick<WorkCount, 'done' | 'total'>) =>
  total && Math.round((done / total) * 100)

/** Being late depends on the day as well. */
const countsByDay = keptWhile([Items], () => new Map<string, Map<string, WorkCount>>())

const NO_WORK: WorkCount = { total: 0, done: 0, late: 0, people: new Set() }
const ANY = { from: '!' }

function countWork(call: ReadCall, today: string) {
  const items = call.records(Items)
  const counts = new Map<string, WorkCount>()
  const countOf = (id: string) => {
    const count = counts.get(id) ?? { ...NO_WORK, people: new Set() }
    counts.set(id, count)
    return count
  }
  const inProjects = { projectId: ANY, archived: false }
  for (const { projectId, milestoneId, cat, assigneeId, count } of items.totals(
    ['projectId', 'milestoneId', 'cat', 'assigneeId'],
    { where: { ...inProjects, cat: { not: 'canceled' } } },
  ))
    for (const id of [projectId, milestoneId].filter(Boolean)) {
      const sum = countOf(String(id))
      sum.total += count
      if (cat === 'done') sum.done += count
      if (assigneeId) sum.people.add(String(assigneeId))
    }
  const late = { ...inProjects, closed: OPEN, due: { ...ANY, to: addDays(today, -1) } }
  for (const { projectId, count } of items.totals(['projectId'], { where: late }))
    countOf(String(projectId)).late = count
  return counts
}
