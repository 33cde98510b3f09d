/*
 * Answers, out of the boot data alone, what the person in me may do with projects, items and
 * labels.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { Project } from '../../../model/projects/project'
import type { WorkItem } from '../../../model/projects/work'
import { findById } from '../../core/find-by-id'

export function canManageProject({ me, teams }: ProjectsBoot, project: Pick<Project, 'leadId' | 'teamId'>) {
  const team = findById(teams, project.teamId)
  // An owner or the project's own lead needs no team here, but a plain admin does: with a team
  // that isn't among the loaded ones, or a limited one, being admin isn't enough.
  return (
    me.owner || project.leadId === me.id || team?.leadId === me.id || (me.admin && !!team && !team.limited)
  )
}

export const canDeleteItem = (
  { me, teams }: ProjectsBoot,
  item: Pick<WorkItem, 'creatorId' | 'teamId'>,
): boolean => me.admin || item.creatorId === me.id || findById(teams, item.teamId)?.leadId === me.id

/** Where a label that the person makes in passing may live; empty where they may make none. */
export function labelScope({ me, teams }: ProjectsBoot, teamId: string) {
  if (me.admin) return 'company'
  return findById(teams, teamId)?.canManage ? 'team' : ''
}
