import type { ItemChanges } from '../../../model/projects/item'
import type { StateCategory, WorkItem, WorkTeam } from '../../../model/projects/work'

/** Lists of ten thousand items: each of these copies the list once and keeps every item that stays as it was. */

/** What a change wrote over in one item, so that it can be taken back. */
interface Overwritten {
  before: Partial<WorkItem>
  after: Partial<WorkItem>
}
type Overwrites = Map<string, Overwritten>

export function changeItems(
  items: WorkItem[],
  ids: string[],
  { cat, ...changes }: ItemChanges,
  teams: WorkTeam[] = [],
) {
  const chosen = new Set(ids)
  const overwrites: Overwrites = new Map()
  const updatedAt = new Date().toISOString()
  const changed = items.map(item => {
    if (!chosen.has(item.id)) return item
    const after = { ...fieldsFor(item, changes), ...(cat && firstState(teams, item, cat)) }
    overwrites.set(item.id, { before: pick(item, fieldsOf(after)), after })
    return { ...item, ...after, updatedAt }
  })
  return { items: changed, overwrites }
}

/** A field goes back only while it holds what the change wrote: something newer stays. */
export function takeBack(items: WorkItem[], overwrites: Overwrites) {
  return items.map(item => {
    const own = overwrites.get(item.id)
    if (!own) return item
    const untouched = fieldsOf(own.after).filter(field => item[field] === own.after[field])
    return { ...item, ...pick(own.before, untouched) }
  })
}

/** Puts rows that were read anew in their places; archived ones leave the list. */
export function mergeRows(items: WorkItem[], rows: WorkItem[]) {
  const read = new Map(rows.map(row => [row.id, row]))
  const known = items.flatMap(item => {
    const row = read.get(item.id)
    read.delete(item.id)
    return row?.archived ? [] : [row ?? item]
  })
  return { known, added: [...read.values()].filter(row => !row.archived) }
}

export const withoutItem = (items: WorkItem[], id: string) => items.filter(item => item.id !== id)

export const withItemFirst = (items: WorkItem[], item: WorkItem) => [item, ...withoutItem(items, item.id)]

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

const fieldsOf = (part: Partial<WorkItem>) => Object.keys(part) as (keyof WorkItem)[]

const pick = (item: Partial<WorkItem>, fields: (keyof WorkItem)[]) =>
  Object.fromEntries(fields.map(field => [field, item[field]])) as Partial<WorkItem>
