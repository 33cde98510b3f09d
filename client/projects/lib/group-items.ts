/*
 * Sorts the items, then deals them out into the groups that the display asks for. `groupingOf`
 * picks a `Grouping`, whose two halves must agree on ids: `idsOf` says where an item goes, and
 * `heads` turns ids into titled groups in their final order. An item whose id gets no head would
 * vanish from the result. Empty groups are dropped at the end, except those that `isKept` holds on
 * to.
 */
import { addDays } from '../../../model/dates'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { FilterCond, ViewState } from '../../../model/projects/view'
import {
  CATEGORY_ORDER,
  PRIORITIES,
  type Priority,
  STATE_LABELS,
  type StateCategory,
  type WorkItem,
  type WorkState,
  type WorkTeam,
} from '../../../model/projects/work'
import { findById } from '../../core/find-by-id'
import { categoryOf, stateOf } from './item-state'
import { singleTeam } from './single-team'
import { sortItems } from './sort-items'

/** Items that have something in common, and what an item gets that is put among them. */
export type ItemGroup = GroupHead & { items: WorkItem[] }

/**
 * Each kind carries the value it stands for. An empty `assignee` or `projectId` means none, and so
 * does a missing `labelId`; `stateId` is there only when the groups are one team's own statuses.
 */
export type GroupHead = { id: string; title: string } & (
  | { kind: 'status'; cat: StateCategory; stateId?: string }
  | { kind: 'assignee'; assignee: string }
  | { kind: 'priority'; priority: Priority }
  | { kind: 'project'; projectId: string; color?: string | undefined }
  | { kind: 'team'; teamId: string; color?: string | undefined }
  | { kind: 'label'; labelId?: string; color?: string }
  | { kind: 'due' | 'none' }
)

/** Of groups that colleagues named. */
export const isNamedByOthers = ({ kind }: GroupHead) => kind === 'project' || kind === 'label'

/** How to group: the groups in order, out of the ids that items gave, and the ids of the groups an item is in. */
interface Grouping {
  /**
   * May give several ids: an item with two labels of the group is listed twice.
   */
  idsOf(item: WorkItem): string[]
  /**
   * Groupings with a fixed set of groups ignore `found` and give them all.
   */
  heads(found: string[]): GroupHead[]
}

export function groupItems(
  boot: ProjectsBoot,
  items: WorkItem[],
  view: ViewState,
  extra: FilterCond[] = [],
): ItemGroup[] {
  const { idsOf, heads } = groupingOf(boot, view, extra)
  const grouped = new Map<string, WorkItem[]>()
  // Sorting comes before the dealing out, so every group keeps the order of the sort.
  for (const item of sortItems(items, view.display.sort))
    for (const id of idsOf(item)) {
      const group = grouped.get(id)
      if (group) group.push(item)
      else grouped.set(id, [item])
    }
  // The keys stand in the order in which the sorted items first gave them. `byTeam` leaves it so,
  // which means that the order of teams follows the sort.
  return heads([...grouped.keys()])
    .map(head => ({ ...head, items: grouped.get(head.id) ?? [] }))
    .filter(group => group.items.length || isKept(group))
}

/** There is always a place to put what is to do. */
const isKept = (group: GroupHead) =>
  group.kind === 'none' || (group.kind === 'status' && group.cat === 'todo')

function groupingOf(boot: ProjectsBoot, view: ViewState, extra: FilterCond[]): Grouping {
  const { group } = view.display
  // `label:Type` groups by the labels of the group "Type".
  if (group.startsWith('label:')) return byLabel(boot, group.slice('label:'.length))
  switch (group) {
    case 'none':
      return { idsOf: () => ['all'], heads: () => [{ id: 'all', title: 'All', kind: 'none' }] }
    case 'assignee':
      return byAssignee(boot)
    case 'project':
      return byProject(boot)
    case 'team':
      return byTeam(boot)
    case 'priority':
      return BY_PRIORITY
    case 'due':
      return byDue(boot)
    // Also takes a grouping it doesn't know. Statuses differ from team to team, so a team's own
    // are used only when the view comes down to one team; otherwise the categories they share are.
    default: {
      const team = singleTeam(boot, view, extra)
      return team ? byState(boot, team) : byCategory(boot)
    }
  }
}

const byCategory = (boot: ProjectsBoot): Grouping => ({
  idsOf: item => [categoryOf(boot, item)],
  heads: () => CATEGORY_ORDER.map(cat => ({ id: cat, title: STATE_LABELS[cat], kind: 'status', cat })),
})

function byState(boot: ProjectsBoot, team: WorkTeam): Grouping {
  // `toSorted` makes a copy, so the states in the boot data keep their order.
  const states = team.states.toSorted(byCategoryOrder)
  // where an item goes whose status is none of the team's
  const fallback = states.find(state => state.cat === 'todo') ?? states[0]
  return {
    idsOf: item => [`s${(stateOf(boot, item) ?? fallback)?.id}`],
    heads: () =>
      states.map(({ id, name, cat }) => ({ id: `s${id}`, title: name, kind: 'status', cat, stateId: id })),
  }
}

/**
 * By category first; `position` only decides within one.
 */
export const byCategoryOrder = (one: WorkState, other: WorkState) =>
  CATEGORY_ORDER.indexOf(one.cat) - CATEGORY_ORDER.indexOf(other.cat) || one.position - other.position

/** The person first, then the others by name, nobody last. */
function byAssignee({ me, people }: ProjectsBoot): Grouping {
  // 0 for the person, 1 for others, 2 for the empty id.
  const place = (id: string) => (id === me.id ? 0 : id ? 1 : 2)
  return {
    idsOf: item => [`a${item.assigneeId || 'none'}`],
    heads: found =>
      found
        .map(id => {
          // Cuts off the `a` that `idsOf` put before the id. Someone who isn't among the people
          // has an empty name here and so comes before the named others.
          const assignee = id === 'anone' ? '' : id.slice(1)
          return { id, assignee, name: findById(people, assignee)?.name ?? '' }
        })
        .toSorted(
          (one, other) => place(one.assignee) - place(other.assignee) || NAMES.compare(one.name, other.name),
        )
        .map(({ id, assignee, name }) => ({
          id,
          title: assignee ? name || 'Someone' : 'No one yet',
          kind: 'assignee',
          assignee,
        })),
  }
}
const NAMES = new Intl.Collator()

const byProject = ({ projects }: ProjectsBoot): Grouping => ({
  idsOf: item => [`p${item.projectId || 'none'}`],
  // Only moves `pnone` to the end; the sort is stable, so the projects keep the order in which
  // they were found.
  heads: found =>
    found
      .toSorted((one, other) => Number(one === 'pnone') - Number(other === 'pnone'))
      .map(id => {
        if (id === 'pnone') return { id, title: 'No project', kind: 'project', projectId: '' }
        const project = findById(projects, id.slice(1))
        return {
          id,
          title: project?.name ?? 'A project',
          kind: 'project',
          projectId: id.slice(1),
          color: project?.color,
        }
      }),
})

const byTeam = ({ teams }: ProjectsBoot): Grouping => ({
  idsOf: item => [`t${item.teamId}`],
  heads: found =>
    found.map(id => {
      const team = findById(teams, id.slice(1))
      return {
        id,
        title: team?.name ?? 'Another team',
        kind: 'team',
        teamId: id.slice(1),
        color: team?.color,
      }
    }),
})

const BY_PRIORITY: Grouping = {
  idsOf: item => [`pr${item.priority}`],
  heads: () =>
    PRIORITIES.map(({ value, name }) => ({
      id: `pr${value}`,
      title: name,
      kind: 'priority',
      priority: value,
    })),
}

/**
 * The keys are ids of groups, and their order here is the order on the screen.
 */
const DUE_GROUPS = {
  dlate: 'Late',
  dtoday: 'Today',
  dweek: 'Next 7 days',
  dlater: 'Later',
  dnone: 'No date',
}

function byDue({ today }: ProjectsBoot): Grouping {
  // With today 2025-11-05 this is 2025-11-12: an item due on the 12th is in "Next 7 days", one due
  // on the 13th in "Later". Days are compared as text, which works because they're written year
  // first.
  const inAWeek = addDays(today, 7)
  const idOf = (due: string): keyof typeof DUE_GROUPS => {
    if (!due) return 'dnone'
    if (due < today) return 'dlate'
    if (due === today) return 'dtoday'
    return due <= inAWeek ? 'dweek' : 'dlater'
  }
  return {
    idsOf: item => [idOf(item.due)],
    heads: () => Object.entries(DUE_GROUPS).map(([id, title]) => ({ id, title, kind: 'due' })),
  }
}

function byLabel(boot: ProjectsBoot, group: string): Grouping {
  // Labels of other kinds may share the group's name and are left out.
  const labels = boot.labels.filter(label => label.kind === 'issue' && label.group === group)
  const ids = new Set(labels.map(label => label.id))
  return {
    idsOf: item => {
      // Labels from other groups don't count, so an item that has only those goes to `lnone`.
      const own = item.labelIds.filter(id => ids.has(id))
      return own.length ? own.map(id => `l${id}`) : ['lnone']
    },
    heads: () => [
      ...labels.map(
        ({ id, name, color }): GroupHead => ({
          id: `l${id}`,
          title: name,
          kind: 'label',
          labelId: id,
          color,
        }),
      ),
      { id: 'lnone', title: `No ${group}`, kind: 'label' },
    ],
  }
}
