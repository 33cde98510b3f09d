import type { ItemChanges } from '../../../model/projects/item'
import type { StateCategory, WorkItem, WorkTeam } from '../../../model/projects/work'
import { mergeRows } from '../../core/merge-rows'

/** Lists of ten thousand items: each of these copies the list once and keeps every item that stays as it was. */

export function changeItems(
  items: WorkItem[],
  ids: string[],
  { cat, ...changes }: ItemChanges,
  teams: WorkTeam[] = [],
) {
  const chosen = new Set(ids)
  const updatedAt = new Date().toISOString()
  return items.map(item => {
    if (!chosen.has(item.id)) return item
    return { ...item, ...fieldsFor(item, changes), ...(cat && firstState(teams, item, cat)), updatedAt }
  })
}

/** Puts rows that were read anew in their places; archived ones leave the list, as does what is gone. */
export function mergeItems(items: WorkItem[], rows: WorkItem[], gone: string[]) {
  const left = new Set([...gone, ...rows.flatMap(({ id, archived }) => (archived ? id : []))])
  return mergeRows(
    withoutItems(items, left),
    rows.filter(({ id }) => !left.has(id)),
  )
}

export const withoutItems = (items: WorkItem[], ids: ReadonlySet<string>) =>
  items.filter(({ id }) => !ids.has(id))

export const withItemFirst = (items: WorkItem[], item: WorkItem) => [
  item,
  ...withoutItems(items, new Set([item.id])),
]

/** For an item that has its real id now, which the list may have heard of already. */
export function replaceItem(items: WorkItem[], id: string, next: WorkItem) {
  const place = items.findIndex(item => item.id === id || item.id === next.id)
  if (place < 0) return [next, ...items]
  return items.flatMap((item, index) =>
    index === place ? [next] : item.id === id || item.id === next.id ? [] : [item],
  )
}

/** The rest of a change, such as a description, is nothing that lists hold. */
const fieldsFor = (item: WorkItem, changes: ItemChanges) =>
  Object.fromEntries(
    Object.entries(changes).filter(([field, value]) => field in item && value !== undefined),
  ) as Partial<WorkItem>

function firstState(teams: WorkTeam[], { teamId }: WorkItem, cat: StateCategory) {
  const state = teams.find(team => team.id === teamId)?.states.find(state => state.cat === cat)
  return state && { stateId: state.id }
}
