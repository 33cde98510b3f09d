import type { FilterCond, FilterField, ViewState } from '../../../model/projects/view'

/** The view with one condition set; a field has one at most, which keeps its place. */
export function withCond(view: ViewState, cond: FilterCond): ViewState {
  const has = view.conds.some(({ f }) => f === cond.f)
  return {
    ...view,
    conds: has ? view.conds.map(one => (one.f === cond.f ? cond : one)) : [...view.conds, cond],
  }
}

export const withoutCond = (view: ViewState, field: FilterField): ViewState => ({
  ...view,
  conds: view.conds.filter(({ f }) => f !== field),
})

/** Without any value the condition goes. */
export function withValues(view: ViewState, field: FilterField, values: string[], op?: FilterCond['op']) {
  const before = view.conds.find(({ f }) => f === field)
  if (!values.length) return withoutCond(view, field)
  return withCond(view, {
    f: field,
    op: op ?? before?.op ?? (field === 'labels' ? 'any' : 'is'),
    v: values,
  })
}
