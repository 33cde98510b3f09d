import { periodName } from '../../../model/compliance/due-dates'
import { isTaskOpen } from '../../../model/compliance/task'
import { quarterStart } from '../../../model/dates'
import type { VatDeadline } from '../../../model/money/vat'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { refuse } from '../../kernel/refusal'
import { TaskFiles } from '../files/file-records'
import { keepProof, removeProof } from '../files/files'
import { noteActivity } from './activity'
import { Tasks } from './task-records'

/** One for each quarter, and one for each month. */
const VAT_RETURNS = ['OB-003', 'OB-004']
/** as its guide names what the first step brings */
const REGISTERS = 'VAT registers'

/** The return that a month belongs to. */
export function vatReturnTask(call: ReadCall, month: string): VatDeadline | null {
  const task = returnOf(call, month)
  return task
    ? { task_id: task.id, due: task.due, filed: task.st === 'Done', quarter: task.per === quarterOf(month) }
    : null
}

/** When somebody said that the return of a month was filed; nothing for one that wasn't. */
export function vatFiledAt(call: ReadCall, month: string) {
  const task = returnOf(call, month)
  if (task?.st !== 'Done') return undefined
  const closings = call.records(Tasks).past(task.id)
  return closings.findLast(({ changes }) => changes.st?.[1] === 'Done')?.at ?? ''
}

/** When the return of a month is due; nothing where Compliance has none. */
export function vatReturnDays(call: ReadCall) {
  const taskOf = returnsOf(call)
  return (month: string) => taskOf(month)?.due
}

/** They take the place of the month's earlier ones, unless the return went out with those. */
export function attachVatRegisters(call: ChangeCall, month: string, registers: ReceivedFile) {
  const task = returnOf(call, month)
  if (!task) return refuse('The VAT return isn’t tracked in Compliance. Turn it on there first.')
  const earlier = call.records(TaskFiles).find({ task: task.id, isRemoved: false })
  for (const { id, doc, name } of isTaskOpen(task) ? earlier : [])
    if (doc === REGISTERS && name === registers.name) removeProof(call, id, 'Newer registers took its place')
  const { id } = keepProof(call, { task: task.id, doc: REGISTERS, step: -1 }, registers)
  noteActivity(call, task.id, { text: `Attached ${registers.name}`, files: [id] })
  return { task: task.t }
}

export const returnOf = (call: ReadCall, month: string) => returnsOf(call)(month)

/** For whoever asks for many months. */
function returnsOf(call: ReadCall) {
  const tasks = call.records(Tasks).find({ rid: { in: VAT_RETURNS } })
  return (month: string) =>
    tasks.find(({ per, st }) => st !== 'Not needed' && [monthOf(month), quarterOf(month)].includes(per))
}

const monthOf = (month: string) => periodName('M', `${month}-01`)

const quarterOf = (month: string) => periodName('Q', quarterStart(`${month}-01`))
