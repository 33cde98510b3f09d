import type { WorkItem } from '../../../model/projects/work'

/** Where somebody is in a list, and what of it they picked. */
export interface Picked {
  ids: ReadonlySet<string>
  focused?: string | undefined
  /** where a run of items begins */
  anchor?: string | undefined
}

export const NOTHING_PICKED: Picked = { ids: new Set() }

/** A press on an item's box; a run reaches from the anchor to it, as far as both are on screen. */
export function pick(state: Picked, order: WorkItem[], id: string, run: boolean): Picked {
  const { ids, anchor } = state
  const between = run && anchor ? runOf(order, anchor, id) : undefined
  if (run && anchor) return { ids: new Set([...ids, ...(between ?? [id])]), anchor, focused: id }
  const others = [...ids].filter(other => other !== id)
  return { ids: new Set(ids.has(id) ? others : [...others, id]), anchor: id, focused: id }
}

/** A step up or down, which stops at the ends; with Shift it picks all from the anchor on. */
export function move(state: Picked, order: WorkItem[], step: 1 | -1, run: boolean): Picked {
  const at = order.findIndex(({ id }) => id === state.focused)
  const next = order[at < 0 ? (step > 0 ? 0 : order.length - 1) : clamp(at + step, order.length)]
  if (!next) return state
  if (!run) return { ...state, focused: next.id }
  const anchor = state.anchor ?? state.focused ?? next.id
  return { ids: new Set(runOf(order, anchor, next.id) ?? [next.id]), anchor, focused: next.id }
}

const clamp = (index: number, length: number) => Math.min(length - 1, Math.max(0, index))

function runOf(order: WorkItem[], from: string, to: string) {
  const ends = [from, to].map(end => order.findIndex(({ id }) => id === end))
  const [first, last] = ends.toSorted((one, other) => one - other) as [number, number]
  return first < 0 ? undefined : order.slice(first, last + 1).map(({ id }) => id)
}

/** What an action is for: everything picked, unless the keys are on another item. */
export function targetsOf({ ids, focused }: Picked) {
  if (ids.size && (!focused || ids.has(focused))) return [...ids]
  return focused ? [focused] : []
}

/** What left the list is picked no more. */
export function stillPicked(state: Picked, items: WorkItem[]): Picked {
  if (!state.ids.size) return state
  const there = new Set(items.map(({ id }) => id))
  const ids = [...state.ids].filter(id => there.has(id))
  return ids.length === state.ids.size ? state : { ...state, ids: new Set(ids) }
}
