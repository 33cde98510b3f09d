/*
 * Carries out what people do to tasks: change, add, delete, remind and post. An existing task is
 * fetched through seenTask and checked before anything is written, and a refusal is thrown as an
 * error. Edits, single or in bulk, pass checkMayChange, then withClosing, which keeps the status
 * and the closing fields in step, then saveTask. New owners are told after the tasks are stored.
 */
import type { BulkChange, NewTask, TaskChange, TaskPost } from '../../../model/compliance/methods'
import { isTaskOpen, taskName } from '../../../model/compliance/task'
import { longDayText, todayBd } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import { plural } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { Refusal, refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { TaskFiles } from '../files/file-records'
import { Requests } from '../requests/request-records'
import { checkMay, checkOwner, complianceStaff, isOwner } from '../rights'
import { ruleOf } from '../rules/rules'
import { noteActivity } from './activity'
import { newTask } from './make-tasks'
import { saveTask } from './save-task'
import { mayEdit, seenTask } from './seen-tasks'
import { type Task, Tasks } from './task-records'

export function changeTask(call: ChangeCall, id: string, { why, ...asked }: TaskChange) {
  const task = seenTask(call, id)
  checkMayChange(call, task, asked)
  const { amt, ...change } = asked
  // A null amt travels on as a key holding undefined, while one that wasn't sent leaves no key, so
  // the two stay apart. A new due sets isMoved, which makes followRule and moveOffHolidays leave
  // that day alone.
  const changed = withClosing(call, task, {
    ...change,
    ...(amt !== undefined && { amt: amt ?? undefined }),
    ...(change.due && { isMoved: true }),
  })
  saveTask(call, task, changed, why)
  // The message is built from the merged task, so it has the title and day as they are after this
  // change.
  if (change.owner && change.owner !== task.owner) tellNewOwner(call, change.owner, [{ ...task, ...changed }])
}

/** Each part of a change asks for a right of its own; whoever finds a task that nobody has may take it. */
function checkMayChange(call: ChangeCall, task: Rec<Task>, change: Omit<TaskChange, 'why'>) {
  const { owner, due, ...rest } = change
  // Taking a task needs no “assign” right, but only while it is open, has no owner and the caller
  // names themselves.
  const takesIt = owner === call.me.id && !task.owner && isTaskOpen(task)
  if (owner !== undefined && !takesIt) checkMay(call, 'assign')
  if (owner) checkOwner(call, owner)
  if (due !== undefined) checkMay(call, 'dates')
  // With nothing else in the change, { due } or { owner: '' } isn't more, as “dates” or “assign”
  // has covered it. A change with no values at all does count, and so needs mayEdit.
  const isMore =
    Object.values(rest).some(value => value !== undefined) || (!owner && owner !== '' && due === undefined)
  if (isMore && !mayEdit(call, task))
    refuse('Only its owner or someone with “Update any task” can change this.', 'forbidden')
  if (task.rid && (rest.t !== undefined || rest.cat !== undefined))
    refuse('Its name and area come from the obligation. Change them there.')
}

/** A task that is closed says when and by whom; the first step begins it. */
function withClosing(call: ChangeCall, task: Task, change: Partial<Task>): Partial<Task> {
  // A task in “To do” that gets one entry in sd becomes “In progress”; an empty sd, or a st sent
  // along, prevents that.
  const st = change.st ?? (task.st === 'To do' && change.sd?.length ? 'In progress' : task.st)
  const wasOpen = isTaskOpen(task)
  // Reopening wipes the day and the person, which would otherwise describe a closing that no
  // longer holds.
  if (isTaskOpen({ st })) return { ...change, st, ...(!wasOpen && { doneOn: '', doneBy: '' }) }
  // Going from one closed status to another, or editing a closed task, keeps the first closing's
  // day and person.
  if (!wasOpen) return { ...change, st }
  const me = call.me.id
  // Closing a task that nobody has makes the closer its owner. An owner sent along wins, even an
  // empty one, because ?? passes over only null and undefined.
  return { ...change, st, doneOn: todayBd(call.now), doneBy: me, owner: change.owner ?? (task.owner || me) }
}

export function addTask(call: ChangeCall, { rid, ...task }: NewTask) {
  const me = call.me.id
  if (task.owner && task.owner !== me) checkMay(call, 'assign')
  checkOwner(call, task.owner)
  if (rid && !ruleOf(call, rid)) refuse('This obligation is no longer there.')
  // What the caller sent overrides the defaults of newTask, but createdBy is set last, since
  // deleteTask relies on it to tell who may delete.
  const added = call.records(Tasks).add({ ...newTask, ...task, rid, createdBy: me })
  if (task.owner && task.owner !== me) tellNewOwner(call, task.owner, [added])
  return { added: added.id }
}

/** One that was added by mistake; what an obligation asked for stays. */
export function deleteTask(call: ChangeCall, id: string) {
  const task = seenTask(call, id)
  const isUsed =
    call.records(TaskFiles).count({ task: id }) + call.records(Requests).count({ task: id, st: 'Open' }) > 0
  // A rid or an event means that an obligation or a decision in the company book asked for the
  // task, so it has to be closed rather than removed.
  if (task.rid || task.event || !isTaskOpen(task) || isUsed)
    refuse('Only an open task of its own, without files and open requests, can be deleted. Close it instead.')
  if (task.createdBy !== call.me.id && !isOwner(call))
    refuse('Only whoever added it, or an owner, can delete it.', 'forbidden')
  call.records(Tasks).remove(id)
}

/** The same change for many; those that aren't the caller's to change are left out. */
export function changeTasks(call: ChangeCall, ids: string[], change: BulkChange) {
  const changed: string[] = []
  const given: Rec<Task>[] = []
  // Empty when the change doesn't touch the owner, which turns off both the owner check and the
  // message below.
  const owner = 'owner' in change ? change.owner : ''
  for (const id of ids) {
    try {
      const task = seenTask(call, id)
      checkMayChange(call, task, change)
      saveTask(call, task, withClosing(call, task, { ...change, ...('due' in change && { isMoved: true }) }))
      changed.push(id)
      if (owner && owner !== task.owner) given.push(task)
    } catch (error) {
      // A refusal skips just this task and the loop goes on; any other error ends the whole call.
      // If the new owner is what was refused, checkOwner throws again from here, outside the try,
      // and the caller learns the reason instead of getting everything back as skipped.
      if (!(error instanceof Refusal)) throw error
      // with nobody to give them to, none of them can change
      if (owner) checkOwner(call, owner)
    }
  }
  if (given.length) tellNewOwner(call, owner, given)
  // With five ids of which two are refused, changed has three and skipped is 2. One message covers
  // all the tasks given, so emailed is at most 1.
  return {
    changed,
    skipped: ids.length - changed.length,
    emailed: given.length && owner !== call.me.id ? 1 : 0,
  }
}

export function remindOwner(call: ChangeCall, id: string) {
  const task = seenTask(call, id)
  if (!isTaskOpen(task) || !task.owner || task.owner === call.me.id)
    refuse('Only an open task that somebody else owns can be reminded of.')
  notify(call, {
    to: task.owner,
    kind: 'due',
    event: 'compliance.due',
    text: `${call.me.name} reminds you of “${task.t}”${task.due && `, due ${longDayText(task.due)}`}.`,
    link: linkTo(task),
  })
  noteActivity(call, id, { text: 'Sent a reminder', notified: [task.owner] })
  return { to: everyone(call).nameOf(task.owner) }
}

/** Whoever is told of it follows the task from then on. */
export function postUpdate(call: ChangeCall, { task: id, text, files, notify: people }: TaskPost) {
  const task = seenTask(call, id)
  if (people.length) checkMay(call, 'notify')
  const staff = new Set(complianceStaff(call).map(person => person.id))
  // Repeated ids, the caller and people outside the compliance staff are dropped without a
  // refusal.
  const told = [...new Set(people)].filter(person => person !== call.me.id && staff.has(person))
  const own = new Set(
    call
      .records(TaskFiles)
      .find({ task: id })
      .map(file => file.id),
  )
  // Ids of files that don't belong to this task are left out, so they can't make an otherwise
  // empty post valid.
  const kept = files.filter(file => own.has(file))
  if (!text.trim() && !kept.length) refuse('Write something, or attach a file.')
  noteActivity(call, id, { kind: 'post', text, files: kept, notified: told })
  // The post is in the log by now; with nobody to tell, followers stay as they are.
  if (!told.length) return []
  call.records(Tasks).change(id, { followers: [...new Set([...task.followers, ...told])] })
  notify(call, {
    to: told,
    kind: 'mention',
    event: 'compliance.posted',
    text: `${call.me.name} on “${task.t}”: ${text.trim() || plural(kept.length, 'file')}`,
    link: `${linkTo(task)}&tab=ups`,
  })
  return told
}

export const linkTo = ({ id }: { id: string }) => `compliance.tasks?task=${id}`

/** One message, however many tasks it is about. */
export function tellNewOwner(call: ChangeCall, owner: string, tasks: Pick<Rec<Task>, 'id' | 't' | 'due'>[]) {
  const [first, ...more] = tasks
  if (!first) return
  // a year of them has each name many times
  const names = [...new Set(tasks.map(({ t }) => `“${taskName(t)}”`))]
  // Five different names come out as the first three and “others”, while the count in the message
  // is still that of the tasks.
  const some = names.length > 3 ? [...names.slice(0, 3), 'others'] : names
  notify(call, {
    to: owner,
    kind: 'assigned',
    event: 'compliance.assigned',
    text: more.length
      ? `${call.me.name} gave you ${tasks.length} compliance tasks: ${joinNames(some)}.`
      : `${call.me.name} gave you “${first.t}”${first.due && `, due ${longDayText(first.due)}`}.`,
    link: more.length ? 'compliance.tasks' : linkTo(first),
  })
  const text = `${plural(tasks.length, 'compliance task')} ${more.length ? 'have' : 'has'} a new owner.`
  call.tell('channels.told', { kind: 'assigned', text, link: 'compliance.tasks' })
}
