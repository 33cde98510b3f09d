import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkLabel } from '../../../model/projects/work'

/** Those an item of a team can carry; without a team, every label for items. */
export const offeredLabels = ({ labels }: Pick<ProjectsBoot, 'labels'>, teamId: string) =>
  labels.filter(({ kind, teamId: own }) => kind === 'issue' && (!teamId || !own || own === teamId))

/** Adds a label or takes it out; one of a group takes the place of another of that group. */
export function toggleLabel(labels: WorkLabel[], value: string[], { id, group }: WorkLabel) {
  if (value.includes(id)) return value.filter(other => other !== id)
  const groupOf = (id: string) => labels.find(label => label.id === id)?.group
  return [...value.filter(other => !group || groupOf(other) !== group), id]
}

export function groupsOf(labels: WorkLabel[]) {
  const names = [...new Set(labels.map(({ group }) => group).filter(Boolean))]
  return names
    .sort((one, other) => one.localeCompare(other))
    .map(name => ({ name, labels: labels.filter(({ group }) => group === name) }))
}
