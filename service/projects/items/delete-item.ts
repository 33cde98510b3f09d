/*
 * Deletes an item with its comments, files and description, and goes down through its steps. The
 * right to delete is checked for the item and again for each step on the way. The ids that unlink
 * hands back are gathered from all levels and recounted once at the end, together with the parent.
 */
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { dropFile } from '../../kernel/files/keep-file'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { takeBackNotice } from '../../notify'
import { type Sight, sightOf } from '../sight'
import { Comments } from './comments'
import { Descriptions, type Item, Items } from './items'
import { recount } from './recount'
import { unlink } from './relate'
import { needItem } from './seen-item'

/** Whoever made it, who runs its team, and admins who work there. */
export const mayDelete = (
  { me }: ReadCall,
  { creatorId, teamId }: Item,
  { isAdmin, isStaff, managed, open }: Sight,
) => isStaff && (creatorId === me.id || managed.has(teamId) || (isAdmin && open.has(teamId)))

export function deleteItem(call: ChangeCall, id: string) {
  const item = needItem(call, id)
  const sight = sightOf(call)
  if (!mayDelete(call, item, sight))
    refuse('Only who made it, the team lead or an admin can delete this. You can archive it.', 'forbidden')
  const around = removeWithSteps(call, item, sight)
  // Counts are worked out only after the whole removal, so that they rest on the items that are
  // left.
  recount(call, [item.parentId, ...around])
}

/** Steps that aren't the caller's to delete go on alone: anybody can put others' work under an item of their own. */
function removeWithSteps(call: ChangeCall, item: Rec<Item>, sight: Sight): string[] {
  const items = call.records(Items)
  const around = unlink(call, item.id)
  for (const step of items.find({ parentId: item.id })) {
    if (mayDelete(call, step, sight)) around.push(...removeWithSteps(call, step, sight))
    else items.change(step.id, { parentId: '' })
  }
  for (const comment of call.records(Comments).find({ item: item.id })) {
    for (const file of comment.files) dropFile(call, file)
    call.records(Comments).remove(comment.id)
  }
  for (const file of item.files) dropFile(call, file)
  // The description is a record of its own under the item's id, and an item may have none, so it
  // is looked up before it is removed.
  if (call.records(Descriptions).get(item.id)) call.records(Descriptions).remove(item.id)
  takeBackNotice(call, item.id)
  items.remove(item.id)
  return around
}
