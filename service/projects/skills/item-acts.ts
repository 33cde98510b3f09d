import type { ItemChanges, ItemDetail } from '../../../model/projects/item'
import { STATE_LABELS, type StateCategory } from '../../../model/projects/work'
import { act, type ProposedAct, undoBy, type Work } from '../../kernel/skill'
import { standingOf } from './find-item'

/** A change of one item, as its card tells it. */
export const itemAct = (
  { id, key, title }: ItemDetail,
  { before, ...changes }: ItemChanges & { before: ItemChanges },
  { does, details, weight }: { does: string } & Pick<ProposedAct, 'details' | 'weight'>,
) =>
  act('projects.issue.save', [{ id, ...changes }], {
    title: does,
    undo: undoBy('projects.issue.save', [{ id, ...before }]),
    details: [{ k: 'Item', v: `${key} ${title}` }, ...details],
    show: { page: 'projects.issue', params: { id } },
    ...(weight && { weight }),
  })

export async function moveTo(work: Work, item: ItemDetail, status: StateCategory): Promise<ProposedAct> {
  const [before = ''] = (await standingOf(work, item)).split(' · ')
  const after = STATE_LABELS[status]
  const details = [{ k: 'Status', v: `${before} → ${after}` }]
  return itemAct(
    item,
    { cat: status, before: { stateId: item.stateId } },
    { does: `Move ${item.key} to ${after}`, details },
  )
}
