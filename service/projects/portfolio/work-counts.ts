import { addDays, todayBd } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { type Earlier, keptWhile } from '../../kernel/kept-while'
import { Items, OPEN } from '../items/items'
import { Milestones } from './milestones'

/** How much work lies in a project or a milestone, and whose it is. What was cancelled doesn't count. */
interface WorkCount {
  total: number
  done: number
  /** open, and past its date */
  late: number
  people: Set<string>
}

/** Of each project and each milestone that has work, by its id. */
export function workCounts(call: ReadCall) {
  const counts = countsToday(call)
  return (id: string) => counts.get(id) ?? NO_WORK
}

/** The projects, and their milestones, in which somebody has work. */
export const workPlacesOf = (call: ReadCall, person: string) =>
  [...countsToday(call)].flatMap(([id, { people }]) => (people.has(person) ? id : []))

function countsToday(call: ReadCall) {
  const known = keptCounts(call)
  const today = todayBd(call.now)
  // being late depends on the day as well
  if (known.today !== today) Object.assign(known, { today, counts: countWork(call, today) })
  return known.counts
}

export const percentDone = ({ done, total }: Pick<WorkCount, 'done' | 'total'>) =>
  total && Math.round((done / total) * 100)

/** Read whenever anybody changed an item: only the projects around it are counted anew. */
const keptCounts = keptWhile([Items], (call, earlier?: Earlier<Counted>): Counted => {
  const today = todayBd(call.now)
  if (earlier?.found.today !== today) return { today, counts: countWork(call, today) }
  const touched = projectsAround(call, earlier.seq)
  const counts = new Map(earlier.found.counts)
  const milestones = call.records(Milestones).find({ projectId: { in: touched } })
  for (const id of [...touched, ...milestones.map(({ id }) => id)]) counts.delete(id)
  for (const project of touched)
    for (const [id, count] of countWork(call, today, project)) counts.set(id, count)
  return { today, counts }
})

interface Counted {
  today: string
  counts: Map<string, WorkCount>
}

/** The projects in which items that changed since are, or ever were. */
function projectsAround(call: ReadCall, seq: number) {
  const items = call.records(Items)
  const { written, removed } = items.since(seq)
  const projects = new Set(written.map(({ projectId }) => projectId))
  for (const id of [...written.map(({ id }) => id), ...removed])
    for (const { changes } of items.past(id))
      for (const project of changes.projectId ?? []) projects.add(project ?? '')
  projects.delete('')
  return [...projects]
}

const NO_WORK: WorkCount = { total: 0, done: 0, late: 0, people: new Set() }
const ANY = { from: '!' }

function countWork(call: ReadCall, today: string, projectId: string | typeof ANY = ANY) {
  const items = call.records(Items)
  const counts = new Map<string, WorkCount>()
  const countOf = (id: string) => {
    const count = counts.get(id) ?? { ...NO_WORK, people: new Set() }
    counts.set(id, count)
    return count
  }
  const inProjects = { projectId, archived: false }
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
