import { todayBd } from '../../../model/dates'
import type { RichNode } from '../../../model/rich/rich-doc'
import type { ChangeCall } from '../../kernel/call'
import { Files } from '../../kernel/files/stored-file'
import { randomText } from '../../kernel/ids'
import type { Rec } from '../../kernel/store/kind'
import { isColleague } from '../colleague'
import { statesOf, teams } from '../teams/teams'
import { noteFollowers } from './follow'
import { Descriptions, type Item, Items, OPEN } from './items'
import { nextDue } from './next-due'

/** Finished work that repeats is due again: the same anew, with nothing of it ticked. Its parent is counted by the caller. */
export function repeatItem(call: ChangeCall, { id: done, rev: _rev, seq: _seq, ...item }: Rec<Item>) {
  const team = teams(call).get(item.teamId)
  const state = team && statesOf(team).find(({ cat }) => cat === 'todo')
  if (!state || !item.repeat) return
  const at = call.now.toISOString()
  const id = randomText()
  const day = item.repeatDay || Number(item.due.slice(8))
  const due = nextDue(item.due, item.repeat, todayBd(call.now), day)
  const next = call.records(Items).add({
    ...item,
    id,
    no: call.next(`work_item:${item.teamId}`),
    stateId: state.id,
    cat: state.cat,
    // whoever left does it no more: it waits among what nobody has
    assigneeId: isColleague(call, item.assigneeId) ? item.assigneeId : '',
    due,
    repeatDay: Number(due.slice(8)) < day ? day : 0,
    files: item.files.flatMap(file => copyFile(call, file, `${Items.name}:${id}`)),
    startedAt: '',
    doneAt: '',
    canceledAt: '',
    closed: OPEN,
    createdAt: at,
    updatedAt: at,
    subs: 0,
    subsDone: 0,
    comments: 0,
    blocked: 0,
    blocking: 0,
  })
  noteFollowers(call, next.id, { before: [], after: next.watchers })
  const description = call.records(Descriptions).get(done)
  if (description) call.records(Descriptions).add({ id, doc: unticked(description.doc) })
}

function copyFile(call: ChangeCall, id: string, owner: string) {
  const { id: _id, ...file } = call.records(Files).get(id) ?? { id: '' }
  return 'sha256' in file ? call.records(Files).add({ ...file, owner }).id : []
}

function unticked<Node extends RichNode>(node: Node): Node {
  return {
    ...node,
    ...(node.type === 'taskItem' && { attrs: { ...node.attrs, checked: false } }),
    ...(node.content && { content: node.content.map(unticked) }),
  }
}
