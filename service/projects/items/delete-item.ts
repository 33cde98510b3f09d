import type { ChangeCall, ReadCall } from '../../kernel/call'
import { dropFile } from '../../kernel/files/keep-file'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { needItem, seesItem, sightOf } from '../sight'
import { Comments } from './comments'
import { noteFollowers } from './follow'
import { Descriptions, type Item, Items } from './items'
import { recount } from './recount'
import { unlink } from './relate'

/** Whoever made it, who runs its team, and admins who work there. */
export const mayDelete = (
  { me }: ReadCall,
  { creatorId, teamId }: Item,
  { isAdmin, isStaff, managed, open }: ReturnType<typeof sightOf>,
) => isStaff && (creatorId === me.id || managed.has(teamId) || (isAdmin && open.has(teamId)))

export function deleteItem(call: ChangeCall, id: string) {
  const item = needItem(call, id)
  if (!mayDelete(call, item, sightOf(call)))
    refuse('Only who made it, the team lead or an admin can delete this. You can archive it.', 'forbidden')
  const around = removeWithSteps(call, item)
  recount(call, [item.parentId, ...around])
}

/** Steps that the caller can't open aren't theirs to delete: they go on alone. */
function removeWithSteps(call: ChangeCall, item: Rec<Item>): string[] {
  const items = call.records(Items)
  const around = unlink(call, item.id)
  for (const step of items.find({ parentId: item.id })) {
    if (seesItem(call, step)) around.push(...removeWithSteps(call, step))
    else items.change(step.id, { parentId: '' })
  }
  for (const comment of call.records(Comments).find({ item: item.id })) {
    for (const file of comment.files) dropFile(call, file)
    call.records(Comments).remove(comment.id)
  }
  for (const file of item.files) dropFile(call, file)
  if (call.records(Descriptions).get(item.id)) call.records(Descriptions).remove(item.id)
  noteFollowers(call, item.id, { before: item.watchers, after: [] })
  items.remove(item.id)
  return around
}
