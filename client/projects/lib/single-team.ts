/*
 * Finds the team that a view is narrowed to, if a condition names exactly one.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { FilterCond, ViewState } from '../../../model/projects/view'
import { findById } from '../../core/find-by-id'

/** The one team whose items conditions let through. */
export function singleTeam(boot: ProjectsBoot, view: Pick<ViewState, 'conds'>, extra: FilterCond[] = []) {
  // The extra conditions come first, so theirs wins when the view names another team.
  const cond = [...extra, ...view.conds].find(({ f, op, v }) => f === 'team' && op === 'is' && v.length === 1)
  return cond && findById(boot.teams, cond.v[0] as string)
}
