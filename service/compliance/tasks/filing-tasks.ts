import { monthStart, todayBd } from '../../../model/dates'
import type { DocumentLink } from '../../../model/documents/hub'
import { monthOfPayTask } from '../../../model/payroll/task-period'
import type { BookTask } from '../../../model/secretarial/book'
import type { SecretarialEvents } from '../../../model/secretarial/events'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { complianceStaff } from '../rights'
import { rulesOf } from '../rules/rules'
import { newTask } from './make-tasks'
import { type Task, Tasks } from './task-records'

/** What a decision in the company book asks to file: whoever recorded it has to, unless it's somebody's. */
export function addFilingTasks(
  call: ChangeCall,
  { event, filings }: SecretarialEvents['secretarial.filings'],
) {
  const rules = rulesOf(call)
  const staff = new Set(complianceStaff(call).map(({ id }) => id))
  for (const { title, due, law } of filings) {
    // the obligation of that name has the guide
    const { id = '', cat = 'RJSC & board', owner = '' } = rules.find(({ t }) => t === title) ?? {}
    call.records(Tasks).add({
      ...newTask,
      rid: id,
      t: `${title} · ${event.label}`,
      cat,
      owner: [owner, call.actor?.id ?? ''].find(one => staff.has(one)) ?? '',
      due,
      // which the obligation says itself
      details: id ? '' : law,
      event: event.ref,
    })
  }
}

/** The decision doesn't stand any more. */
export function dropFilingTasks(call: ChangeCall, event: DocumentLink) {
  const doneOn = todayBd(call.now)
  for (const { id } of call.records(Tasks).find({ event: event.ref, isOpen: true }))
    call.records(Tasks).change(id, { st: 'Not needed', doneOn }, 'The decision was undone')
}

/** Those that decisions still ask for, the earliest first. */
export const filingTasks = (call: ReadCall): BookTask[] =>
  call
    .records(Tasks)
    .find({ isOpen: true, event: { from: '!' } }, { by: 'due' })
    .map(({ id, t, due, st }) => ({ id, title: t, due, status: st }))

export const PAID_AREAS = ['VAT', 'Income tax', 'Tax deducted at source', 'Payroll & people']

/** What is paid or filed until a day, late ones first; and what was marked as done in the quarter before. */
export function filingsDue(call: ReadCall, until: string) {
  const isSeen = call.sees(Tasks)
  const tasks = call.records(Tasks)
  const lately = { from: monthStart(todayBd(call.now), -3), to: until }
  const done = tasks.find({ isOpen: false, due: lately }, { by: 'due' }).filter(({ st }) => st === 'Done')
  return [...tasks.find({ isOpen: true, due: { from: '!', to: until } }, { by: 'due' }), ...done]
    .filter(({ cat }) => PAID_AREAS.includes(cat))
    .map(task => ({
      ...{ id: task.id, t: task.t, due: task.due, legal: task.legal, seen: isSeen(task) },
      isDone: task.st === 'Done',
    }))
}

/** The task to deposit the tax kept back from a month's salaries, once there is one that the caller may open. */
export function depositTask(call: ReadCall, month: string) {
  const task = depositTaskAmong(call.seen(Tasks), month)
  return task && { id: task.id, t: task.t }
}

/** The task to pay a month's salaries, where there is one. */
export function salariesTask(call: ReadCall, month: string) {
  const tasks = call.records(Tasks).find({ rid: 'OB-001' })
  return tasks.find(one => monthOfPayTask(one) === month && one.st !== 'Not needed')
}

/** The same among tasks that are read in whichever way. */
export const depositTaskAmong = (tasks: { find(where: { rid: string }): Rec<Task>[] }, month: string) =>
  tasks.find({ rid: 'OB-002' }).find(one => monthOfPayTask(one) === month)
