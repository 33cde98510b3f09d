/*
 * Builds the proposal to change one item, together with the undo that puts the old values back.
 * moveTo works out which state of the item's team stands for a status, and itemAct turns that, or
 * another change, into the act; nothing is saved here.
 */
import type { ItemChanges, ItemDetail } from '../../../model/projects/item'
import { STATE_LABELS, type StateCategory } from '../../../model/projects/work'
import { seenIn } from '../../kernel/as-seen'
import { act, type ProposedAct, undoBy, type Work } from '../../kernel/skill'
import { standingOf } from './find-item'

type Changed = Pick<ItemChanges, 'assigneeId' | 'due' | 'stateId'>

/** A change of one item, as its card tells it. */
export const itemAct = (
  { id, key, title, doneAt }: ItemDetail,
  { before, ...changes }: Changed & { before: Changed },
  { does, details, weight }: { does: string } & Pick<ProposedAct, 'details' | 'weight'>,
) => {
  // what somebody finished meanwhile stays theirs
  const seenWith = (told: Changed) =>
    seenIn('projects.issue', [id], { ...told, ...(changes.assigneeId !== undefined && { doneAt }) })
  // before has to name the same fields as changes, since the undo writes back just what before
  // holds. Each direction expects what the other leaves: the act goes by before, the undo by
  // changes.
  return act('projects.issue.save', [{ id, ...changes }], {
    title: does,
    seen: seenWith(before),
    undo: { ...undoBy('projects.issue.save', [{ id, ...before }]), seen: seenWith(changes) },
    details: [{ k: 'Item', v: `${key} ${title}` }, ...details],
    show: { page: 'projects.issue', params: { id } },
    ...(weight && { weight }),
  })
}

/** Whether it stands there already, in whatever words its team has for that. */
export async function standsIn(work: Work, { teamId, stateId }: ItemDetail, status: StateCategory) {
  const { teams } = await work.ask('projects.boot')
  const states = teams.find(({ id }) => id === teamId)?.states ?? []
  return states.some(({ id, cat }) => id === stateId && cat === status)
}

export async function moveTo(work: Work, item: ItemDetail, status: StateCategory): Promise<ProposedAct> {
  // Keeps what stands ahead of the first dot: “A · B” gives “A”.
  const [before = ''] = (await standingOf(work, item)).split(' · ')
  const after = STATE_LABELS[status]
  const { teams } = await work.ask('projects.boot')
  const states = teams.find(({ id }) => id === item.teamId)?.states ?? []
  const isThere = await standsIn(work, item, status)
  // An item that stands there already keeps its own state. If a team has two states of one
  // category and the item is in the second, find alone would move it to the first.
  const stateId = isThere ? item.stateId : (states.find(({ cat }) => cat === status)?.id ?? item.stateId)
  const details = [{ k: 'Status', v: `${before} → ${after}` }]
  return itemAct(
    item,
    { stateId, before: { stateId: item.stateId } },
    { does: `Move ${item.key} to ${after}`, details },
  )
}
