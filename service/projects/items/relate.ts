import type { RelationChoice } from '../../../model/projects/item'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { checkIsStaff } from '../sight'
import { Relations } from './items'
import { blockedBy, recount } from './recount'
import { keyOf } from './rows'
import { needItem } from './seen-item'

/** Links two items, or takes the link between them away. */
export function relateItems(
  call: ChangeCall,
  one: string,
  other: string,
  choice: RelationChoice,
  yes: boolean,
) {
  checkIsStaff(call)
  const [item, second] = [needItem(call, one), needItem(call, other)]
  if (item.id === second.id) refuse("An item can't be linked to itself.")
  const [from, to] = choice === 'blocked' ? [second, item] : [item, second]
  const kind = choice === 'blocked' ? 'blocks' : choice
  const relations = call.records(Relations)
  const known = relations.find({ from: from.id, to: to.id, kind })
  // whichever of two came first, they are related, or one is the other's duplicate
  const reverse = kind === 'blocks' ? [] : relations.find({ from: to.id, to: from.id, kind })
  if (yes && known.length) return
  if (yes && kind === 'blocks' && waitsFor(call, from.id, to.id))
    refuse(`${keyOf(call, from)} waits for ${keyOf(call, to)} already: neither could be finished.`)
  for (const { id } of [...known, ...reverse]) relations.remove(id)
  if (yes) relations.add({ from: from.id, to: to.id, kind })
  recount(call, [from.id, to.id])
}

/** Whether an item can't be done before another one, also through others. */
function waitsFor(call: ChangeCall, id: string, other: string) {
  const waiting = new Set([other])
  // grows while it is walked
  for (const one of waiting) for (const next of blockedBy(call, one)) waiting.add(next.id)
  return waiting.has(id)
}

/** What is gone holds nobody up; answers the items that were linked to it. */
export function unlink(call: ChangeCall, id: string) {
  const relations = call.records(Relations)
  const found = [...relations.find({ from: id }), ...relations.find({ to: id })]
  for (const relation of found) relations.remove(relation.id)
  return found.map(({ from, to }) => (from === id ? to : from))
}
