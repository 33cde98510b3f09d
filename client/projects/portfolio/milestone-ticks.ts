import type { Milestone, Project } from '../../../model/projects/project'

/** Where along a project's work each milestone ends, in per cent; one at either end shows nothing. */
export function milestoneTicks({ total }: Pick<Project, 'total'>, milestones: Milestone[]) {
  if (total <= 0) return []
  let sum = 0
  return milestones
    .map(({ id, name, done, total: own }) => {
      sum += own
      const at = Math.min(100, (sum / total) * 100)
      return { id, at, title: `${name}: ${done} of ${own} done` }
    })
    .filter(({ at }) => at > 0 && at < 100)
}
