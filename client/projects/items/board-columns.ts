/*
 * Works out the columns of a board, where cards can be dropped and which fields a drop changes.
 * Groups find their column by id, and the kind of a column's head decides which field of the item
 * is compared and changed. Nothing is saved here: dropChanges answers the change, and its caller
 * has to pass it on.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ItemChanges } from '../../../model/projects/item'
import type { FilterCond, ViewState } from '../../../model/projects/view'
import { OPEN_CATEGORIES, STATE_CATEGORIES, STATE_LABELS, type WorkItem } from '../../../model/projects/work'
import { findById } from '../../core/find-by-id'
import type { GroupHead, ItemGroup } from '../lib/group-items'
import { categoryOf } from '../lib/item-state'
import { singleTeam } from '../lib/single-team'

/** From left to right as work moves: the groups, but for statuses, which have columns also while they're empty. */
export function boardColumns(
  boot: ProjectsBoot,
  groups: ItemGroup[],
  view: ViewState,
  fixed: FilterCond[],
): ItemGroup[] {
  // No groups at all pass this too, so a board without items still gets its status columns.
  if (groups.some(({ kind }) => kind !== 'status')) return groups
  const team = singleTeam(boot, view, fixed)
  const heads: Extract<GroupHead, { kind: 'status' }>[] = team
    ? team.states
        .toSorted((one, other) => one.position - other.position)
        .map(({ id, name, cat }) => ({ id: `s${id}`, title: name, kind: 'status', cat, stateId: id }))
    : STATE_CATEGORIES.map(cat => ({ id: cat, title: STATE_LABELS[cat], kind: 'status', cat }))
  const itemsOf = new Map(groups.map(({ id, items }) => [id, items]))
  // A column with items stays whatever its category; an empty one stays for open work, or for done
  // work while the display shows it.
  return heads
    .map(head => ({ ...head, items: itemsOf.get(head.id) ?? [] }))
    .filter(
      ({ items, cat }) =>
        items.length || OPEN_CATEGORIES.includes(cat) || (cat === 'done' && view.display.done !== 'none'),
    )
}

/** Whether cards can be put there. */
export const takesDrops = ({ me }: ProjectsBoot, { kind }: GroupHead) =>
  kind === 'status' || (me.staff && kind !== 'due' && kind !== 'none')

/** What changes about an item that is put into a column; nothing where it lies there already. */
export function dropChanges(
  boot: ProjectsBoot,
  item: WorkItem,
  column: GroupHead,
  labelGroup: string,
): ItemChanges | undefined {
  switch (column.kind) {
    case 'status':
      // A column for a whole category has no stateId: there a card in any state of that category
      // lies already.
      if (column.stateId) return unless(item.stateId === column.stateId, { stateId: column.stateId })
      return unless(categoryOf(boot, item) === column.cat, { cat: column.cat })
    case 'assignee':
      return unless(item.assigneeId === column.assignee, { assigneeId: column.assignee })
    case 'priority':
      return unless(item.priority === column.priority, { priority: column.priority })
    case 'project':
      // The milestone is emptied along with it, so that none of the old project stays behind.
      return unless(item.projectId === column.projectId, { projectId: column.projectId, milestoneId: '' })
    case 'team':
      return unless(item.teamId === column.teamId, { teamId: column.teamId })
    case 'label': {
      // Labels of other groups stay. An item with a and b, where a is of this group, gets b and c
      // when dropped on c.
      const others = item.labelIds.filter(id => findById(boot.labels, id)?.group !== labelGroup)
      const labelIds = column.labelId ? [...others, column.labelId] : others
      // The column without a label is the right place already when the filter took nothing away.
      const isThere = column.labelId
        ? item.labelIds.includes(column.labelId)
        : others.length === item.labelIds.length
      return unless(isThere, { labelIds })
    }
    // The kinds due and none end here; takesDrops refuses them for everybody.
    default:
      return undefined
  }
}

const unless = (isThere: boolean, changes: ItemChanges) => (isThere ? undefined : changes)
