import { addDays, todayBd } from '../../../model/dates'
import type { MyWorkTask, ProjectsHome } from '../../../model/projects/my-work'
import type { ReadCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import { type Item, Items, OPEN } from '../items/items'
import { managesProject, projectRow } from '../portfolio/project-rows'
import { Projects } from '../portfolio/projects'

const MOST_PROJECTS = 4

/** The caller's own week, and the projects of theirs that need a look. */
export function workHome(call: ReadCall): ProjectsHome {
  const items = call.records(Items)
  const today = todayBd(call.now)
  const mine = ownItems(call)
  const others = otherTasks(call)
  const dueIn = dueCounter(call, others)
  const counts = {
    overdue: dueIn(EVER, addDays(today, -1)),
    today: dueIn(today, today),
    week: dueIn(addDays(today, 1), addDays(today, 7)),
    doing: items.count({ ...mine, cat: 'doing' }),
    done7: items.count({ ...mine, cat: 'done', closed: { from: addDays(today, -6), to: today } }),
  }
  const risk = projectsAtRisk(call, today)
  const isEmpty = !risk.length && !counts.done7 && !others.length && !items.count({ ...mine, closed: OPEN })
  return { empty: isEmpty, mine: counts, risk }
}

/** My work counts what it lists first: the answers that wait for the caller, and what is late or due today. */
export const workBadge = (call: ReadCall, waiting: number) => ({
  'projects.mywork': waiting + dueCounter(call, otherTasks(call))(EVER, todayBd(call.now)),
})

/** Before every date, but after no date. */
const EVER = '!'

const ownItems = (call: ReadCall): Where<Item> => ({ assigneeId: call.me.id, archived: false })

/** Filings and the like, which lie in the same week as one's items. */
const otherTasks = (call: ReadCall) =>
  call.modules.list.filter(({ name }) => name !== 'projects').flatMap(module => module.tasks?.(call) ?? [])

function dueCounter(call: ReadCall, others: MyWorkTask[]) {
  // what was put off into the backlog is due to nobody, as on My work
  const open = { ...ownItems(call), closed: OPEN, cat: { not: 'backlog' } }
  return (from: string, to: string) =>
    call.records(Items).count({ ...open, due: { from, to } }) +
    others.filter(({ due }) => due && due >= from && due <= to).length
}

function projectsAtRisk(call: ReadCall, today: string): ProjectsHome['risk'] {
  return call
    .seen(Projects)
    .find()
    .filter(({ archived, status }) => !archived && status === 'started')
    .map(project => ({ ...projectRow(call)(project), isManaged: managesProject(call, project) }))
    .filter(({ isManaged, members }) => isManaged || members.includes(call.me.id))
    .filter(
      ({ late, health, target, progress }) =>
        late ||
        health === 'at_risk' ||
        health === 'off_track' ||
        (target && target < today && progress < 100),
    )
    .sort((one, other) => urgency(other) - urgency(one) || other.late - one.late)
    .slice(0, MOST_PROJECTS)
    .map(({ id, name, progress, late, target, health }) => ({ id, name, progress, late, target, health }))
}

const urgency = ({ health }: { health: string }) => ['at_risk', 'off_track'].indexOf(health)
