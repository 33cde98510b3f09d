/*
 * Gives callers one set of functions for changing work items by id. Most of them go through
 * change, which hands patch the ids, the new values to show and the request that saves them, then
 * reports success when several items were changed. Labels are worked out and saved item by item,
 * and deletion runs through a toast that can be undone. The set is memoised and rebuilt when the
 * boot data, the items or the store's functions change.
 */
import { useMemo } from 'react'
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ItemChanges } from '../../../model/projects/item'
import type { Priority, WorkItem, WorkState } from '../../../model/projects/work'
import {
  priorityName,
  STATE_CATEGORIES,
  STATE_LABELS,
  type StateCategory,
} from '../../../model/projects/work'
import { findById } from '../../core/find-by-id'
import { rpc } from '../../core/rpc'
import { undoToast } from '../../ui/undo-toast'
import { saveItems, saveSeen } from '../data/projects-api'
import { useProjects } from '../data/use-projects'
import { commonLabels, relabelled } from './relabel'

export type ItemActions = ReturnType<typeof useItemActions>

/** What can be done with one item or with many at once: it shows at once, and is taken back when it's refused. */
export function useItemActions(boot: ProjectsBoot) {
  // While the items are still undefined the empty list stands in, so itemsOf finds nothing instead
  // of failing.
  const { issues = [], patch, remove, bringBack } = useProjects()
  return useMemo(() => {
    // Keeps the order of the ids and drops those with no item.
    const itemsOf = (ids: string[]) => ids.flatMap(id => findById(issues, id) ?? [])

    // What is shown (changes) and what is sent (run) may differ, as they do for a status category
    // and for a project. The toast comes only with a truthy answer and more than one id: three
    // items give "Unassigned for 3.", a single one gives no toast here.
    async function change(
      ids: string[],
      changes: ItemChanges,
      done: string,
      run: () => Promise<unknown> = () => saveItems(ids, changes),
    ) {
      const answer = await patch(ids, changes, run)
      if (answer && ids.length > 1) toast.success(`${done} for ${ids.length}.`)
      return answer
    }

    return {
      itemsOf,
      /** Those of their team; items of several teams have only the categories in common. */
      statesFor(ids: string[]): WorkState[] {
        // A team missing from boot.teams leads to the categories too, just as several teams do.
        const teams = [...new Set(itemsOf(ids).map(({ teamId }) => teamId))]
        const team = teams.length === 1 ? findById(boot.teams, teams[0] as string) : undefined
        return team?.states ?? CATEGORIES
      },
      status(ids: string[], { id, name, cat }: WorkState) {
        // An id starting with @ comes from CATEGORIES and is no real state, so it must not be
        // saved as stateId. The category is sent instead, in one request per item.
        if (!id.startsWith('@')) return change(ids, { stateId: id }, `Moved to ${name}`)
        const each = () => Promise.all(ids.map(id => rpc('projects.issue.save', { id, cat })))
        return change(ids, { cat }, `Moved to ${name}`, each)
      },
      assignee(ids: string[], assigneeId: string) {
        const person = findById(boot.people, assigneeId)
        return change(ids, { assigneeId }, person ? `Given to ${firstName(person.name)}` : 'Unassigned')
      },
      priority: (ids: string[], priority: Priority) =>
        change(ids, { priority }, `Priority ${priorityName(priority).toLowerCase()}`),
      due: (ids: string[], due: string) => change(ids, { due }, due ? 'Due date set' : 'Due date cleared'),
      project(ids: string[], projectId: string) {
        const done = projectId ? 'Moved to the project' : 'Taken out of projects'
        // the service empties the milestone itself
        return change(ids, { projectId, milestoneId: '' }, done, () => saveItems(ids, { projectId }))
      },
      labelsValue: (ids: string[]) => commonLabels(itemsOf(ids)),
      labels(ids: string[], before: string[], after: string[]) {
        // Each item gets its own patch because the results differ. With a before and b after, an
        // item holding a and c ends with c and b, or with b alone if b and c share a group. An
        // item that already has just b comes out the same and is skipped, without a request.
        for (const item of itemsOf(ids)) {
          const labelIds = relabelled(boot.labels, item.labelIds, { before, after })
          if (labelIds.join() !== item.labelIds.join())
            void patch([item.id], { labelIds }, () => saveSeen(item, { labelIds }))
        }
      },
      // Doesn't use change, because its toast must also appear for a single item and carry the
      // Undo, which patches the same ids back.
      async archive(ids: string[]) {
        const answer = await patch(ids, { archived: true })
        if (answer)
          toast.success(ids.length > 1 ? `${ids.length} archived.` : 'Archived.', {
            action: { label: 'Undo', onClick: () => void patch(ids, { archived: false }) },
          })
        return answer
      },
      // The remove called inside is the store's function from useProjects, not this method: a
      // method's name isn't in scope in its own body, so nothing recurses.
      remove(item: WorkItem, onDeleted?: () => void) {
        undoToast({
          done: `${item.key} deleted`,
          hide: () => remove(item.id),
          restore: () => bringBack(item.id),
          run: () => rpc('projects.issue.delete', item.id),
          onDone() {
            remove(item.id)
            onDeleted?.()
          },
        })
      },
    }
  }, [boot, issues, patch, remove, bringBack])
}

/** Stands for the first status of a category in each item's own team. */
const CATEGORIES: WorkState[] = STATE_CATEGORIES.map((cat: StateCategory, position) => ({
  id: `@${cat}`,
  name: STATE_LABELS[cat],
  cat,
  position,
}))
