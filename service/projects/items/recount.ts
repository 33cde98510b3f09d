import type { ChangeCall, ReadCall } from '../../kernel/call'
import { type Item, Items, OPEN, Relations } from './items'

/** Counts anew what the rows of these items say about their steps and links; those that are gone are passed over. */
export function recount(call: ChangeCall, ids: Iterable<string>) {
  const items = call.records(Items)
  for (const id of new Set(ids)) {
    const item = id && items.get(id)
    if (!item) continue
    const steps = items.find({ parentId: id, archived: false })
    const counts = {
      subs: steps.length,
      subsDone: steps.filter(({ closed }) => closed !== OPEN).length,
      blocked: blockersOf(call, id).length,
      blocking: isOpen(item) ? blockedBy(call, id).filter(isOpen).length : 0,
    }
    if (Object.entries(counts).some(([name, count]) => item[name as keyof typeof counts] !== count))
      items.change(id, counts)
  }
}

/** Open items that must be done before this one can be. */
export const blockersOf = (call: ReadCall, id: string) =>
  call
    .records(Relations)
    .find({ to: id, kind: 'blocks' })
    .flatMap(({ from }) => call.records(Items).get(from) ?? [])
    .filter(isOpen)

/** Those that wait for this one, finished ones too. */
export const blockedBy = (call: ReadCall, id: string) =>
  call
    .records(Relations)
    .find({ from: id, kind: 'blocks' })
    .flatMap(({ to }) => call.records(Items).get(to) ?? [])

const isOpen = ({ closed }: Pick<Item, 'closed'>) => closed === OPEN
