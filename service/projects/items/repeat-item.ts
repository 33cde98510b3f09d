import { addDays, daysBetween, todayBd } from '../../../model/dates'
import type { RichNode } from '../../../model/rich/rich-doc'
import type { ChangeCall } from '../../kernel/call'
import { copyFiles } from '../../kernel/files/sent-files'
import { randomText } from '../../kernel/ids'
import type { Rec } from '../../kernel/store/kind'
import { isColleague } from '../colleague'
import { statesOf, teams } from '../teams/teams'
import { Descriptions, type Item, Items, UNTOUCHED } from './items'
import { nextDue } from './next-due'
import { recount } from './recount'

/** Finished work that repeats is due again. Its parent is counted by the caller. */
export function repeatItem(call: ChangeCall, done: Rec<Item>) {
  if (!done.repeat) return
  const day = done.repeatDay || Number(done.due.slice(8))
  const due = nextDue(done.due, done.repeat, todayBd(call.now), day)
  const repeatDay = Number(due.slice(8)) < day ? day : 0
  addAnew(call, { ...done, due, repeatDay }, done.due ? daysBetween(done.due, due) : 0)
}

/** The same with its steps so many days later, and nothing of it ticked. */
function addAnew(call: ChangeCall, { id: done, rev: _rev, seq: _seq, ...item }: Rec<Item>, days: number) {
  const team = teams(call).get(item.teamId)
  const state = team && statesOf(team).find(({ cat }) => cat === 'todo')
  if (!state) return
  const at = call.now.toISOString()
  const id = randomText()
  call.records(Items).add({
    ...item,
    id,
    no: call.next(`work_item:${item.teamId}`),
    stateId: state.id,
    cat: state.cat,
    // whoever left does it no more: it waits among what nobody has
    assigneeId: isColleague(call, item.assigneeId) ? item.assigneeId : '',
    files: copyFiles(call, item.files, `${Items.name}:${id}`),
    ...UNTOUCHED,
    createdAt: at,
    updatedAt: at,
  })
  const description = call.records(Descriptions).get(done)
  if (description) call.records(Descriptions).add({ id, doc: unticked(description.doc) })
  addStepsAnew(call, { from: done, to: id }, days)
}

/** A step that repeats by itself goes along; those done before it were the same one. */
function addStepsAnew(call: ChangeCall, { from, to }: { from: string; to: string }, days: number) {
  const items = call.records(Items)
  const steps = items.find({ parentId: from, archived: false }).filter(({ cat }) => cat !== 'canceled')
  const repeating = new Set(steps.flatMap(({ repeat, title }) => (repeat ? title : [])))
  for (const step of steps) {
    if (step.repeat) items.change(step.id, { parentId: to })
    else if (!repeating.has(step.title))
      addAnew(call, { ...step, parentId: to, due: step.due && addDays(step.due, days) }, days)
  }
  if (steps.length) recount(call, [to])
}

function unticked<Node extends RichNode>(node: Node): Node {
  return {
    ...node,
    ...(node.type === 'taskItem' && { attrs: { ...node.attrs, checked: false } }),
    ...(node.content && { content: node.content.map(unticked) }),
  }
}
