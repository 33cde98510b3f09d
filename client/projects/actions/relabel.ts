import type { WorkItem, WorkLabel } from '../../../model/projects/work'

/** The labels that all of them have. */
export const commonLabels = ([first, ...others]: Pick<WorkItem, 'labelIds'>[]) =>
  first?.labelIds.filter(id => others.every(({ labelIds }) => labelIds.includes(id))) ?? []

/** One item's labels once some were added and others removed for many; of a group it keeps only one. */
export function relabelled(
  labels: WorkLabel[],
  own: string[],
  { before, after }: { before: string[]; after: string[] },
) {
  const groupOf = (id: string) => labels.find(label => label.id === id)?.group
  const added = after.filter(id => !before.includes(id))
  const removed = before.filter(id => !after.includes(id))
  return added.reduce(
    (kept, id) => {
      const group = groupOf(id)
      const others = kept.filter(other => other === id || !group || groupOf(other) !== group)
      return others.includes(id) ? others : [...others, id]
    },
    own.filter(id => !removed.includes(id)),
  )
}
