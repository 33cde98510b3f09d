/*
 * Keeps saved filters over work items, each owned by whoever made it and optionally shared.
 * Reading goes through `seen`, which applies the `seenBy` rule of the kind, while saving and
 * removing read the plain records and check the owner themselves.
 */
import { outranks } from '../../model/access'
import type { ViewSave, WorkView, WorkViewFilter } from '../../model/projects/view'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { roleIn } from '../kernel/rights'
import { kind } from '../kernel/store/kind'
import { sightOf } from './sight'

interface View {
  name: string
  /** shown to everybody on staff */
  shared: boolean
  by: string
  filter: WorkViewFilter
}

export const Views = kind<View>('work_view', {
  area: 'projects',
  // People get their own views, and those on staff get the shared ones as well.
  seenBy: call => ({ any: [{ by: call.me.id }, ...(sightOf(call).isStaff ? [{ shared: true }] : [])] }),
  columns: ['by', 'shared'],
  indexes: [['by'], ['shared']],
  about: 'by',
})

export const viewRows = (call: ReadCall): WorkView[] =>
  call
    .seen(Views)
    .find()
    .map(({ id, name, shared, by, filter }) => ({ id, name, shared, filter, mine: by === call.me.id }))

export function saveView(call: ChangeCall, { id, ...view }: ViewSave): string {
  const views = call.records(Views)
  const before = id ? views.get(id) : undefined
  // An id that no longer exists is refused here too, as `before` is then undefined.
  if (id && before?.by !== call.me.id)
    refuse('Only who made a view can change it. Save it as a new one.', 'forbidden')
  // Rank matters only when a view becomes shared; one that is shared already can still be edited
  // by its maker.
  if (view.shared && !before?.shared && !outranks(roleIn(call.me, 'projects'), 'manager'))
    refuse('Managers and admins share views with everybody. Save it for yourself.', 'forbidden')
  // A change leaves `by` out, so the maker stays the same.
  return before ? views.change(before.id, view).id : views.add({ ...view, by: call.me.id }).id
}

export function deleteView(call: ChangeCall, id: string) {
  const { id: me, role } = call.me
  const view = call.records(Views).get(id)
  // An owner can remove the view of somebody else, though not change it.
  if (!view || (view.by !== me && role !== 'owner'))
    refuse('Only who made a view, or an owner, can remove it.', 'forbidden')
  call.records(Views).remove(id)
}
