/*
 * Turns a view into the form in which it is stored, and back again. Version 2 is read piece by
 * piece, with a default for what doesn't fit, while older filters are renamed into address
 * parameters and go through the same reader as old links.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { FilterCond, ViewState, WorkViewFilter } from '../../../model/projects/view'
import { isFilterOp } from './conds-text'
import { DISPLAY_DEFAULTS } from './display-options'
import { isFilterField } from './filter-fields'
import { viewFromParams } from './view-params'

export const savedViewFilter = ({ conds, q, display }: ViewState): WorkViewFilter => ({
  v: 2,
  conds,
  q,
  display: { ...display },
})

/** Opens what is stored with whatever of it makes sense. */
export function viewFromSaved(boot: ProjectsBoot, filter: WorkViewFilter): ViewState {
  const stored = filter as Record<string, unknown>
  if (stored.v !== 2) return viewFromParams(boot, olderParams(stored))
  const { conds, q, display } = stored
  return {
    conds: Array.isArray(conds) ? conds.flatMap(readCond) : [],
    q: typeof q === 'string' ? q : '',
    display: { ...DISPLAY_DEFAULTS, ...(display as object) },
  }
}

/**
 * Gives a list of one or none, so that flatMap drops a condition with an unknown field. { f: 'due'
 * } alone becomes due, is, with no values.
 */
function readCond(cond: Partial<FilterCond> | null): FilterCond[] {
  if (!isFilterField(cond?.f)) return []
  return [
    {
      f: cond.f,
      op: isFilterOp(cond.op) ? cond.op : 'is',
      v: Array.isArray(cond.v) ? cond.v.map(String) : [],
    },
  ]
}

/** Views from before version 2 are flat, with these fields. */
const OLDER_FIELDS = {
  teamId: 'team',
  assignee: 'assignee',
  labelId: 'label',
  projectId: 'project',
  priority: 'priority',
  q: 'q',
  show: 'show',
  group: 'group',
  layout: 'layout',
}

/**
 * Blank and absent fields are left out, but a 0 stays and turns into '0', since address parameters
 * are text.
 */
const olderParams = (filter: Record<string, unknown>) =>
  Object.fromEntries(
    Object.entries(OLDER_FIELDS)
      .filter(([field]) => (filter[field] ?? '') !== '')
      .map(([field, param]) => [param, String(filter[field])]),
  )
