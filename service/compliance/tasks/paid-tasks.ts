import { monthStart } from '../../../model/dates'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { saveTask } from './save-task'
import { type Task, Tasks } from './task-records'

/** An entry in the books, as a task tells of it. */
interface Payment {
  id: string
  date: string
  by: string
  text: string
}

/** What the books tell of a task, where that isn't what it says. */
interface Followed {
  task: string
  payment: Payment | undefined
}

/** The tasks that stand otherwise in the books; `paymentOf` knows what paid a month. */
export const paidOtherwise = (
  call: ReadCall,
  rid: string,
  paymentOf: (month: string) => Payment | undefined,
): Followed[] =>
  call
    .records(Tasks)
    .find({ rid })
    .filter(({ legal, isOpen, paid }) => legal && (isOpen || paid))
    .map(task => ({ task, payment: paymentOf(monthPaid(task)) }))
    // whoever opened it again although it was paid knows why
    .filter(({ task, payment }) => payment?.id !== task.paid?.entry)
    .map(({ task, payment }) => ({ task: task.id, payment }))

/** Closes what the books show as paid, and opens again what they no longer do. */
export function followPayments(call: ChangeCall, found: Followed[]) {
  const tasks = call.records(Tasks)
  for (const { task: id, payment } of found) {
    const task = tasks.get(id)
    // somebody changed it meanwhile
    if (!(task?.isOpen || task?.paid) || payment?.id === task.paid?.entry) continue
    const { isOpen, paid } = task
    const note = task.note === paid?.note ? '' : task.note
    if (payment) {
      const { date, by, text } = payment
      const done = { st: 'Done', doneOn: date, doneBy: by, note: note || text } as const
      const paid = { entry: payment.id, note: text }
      saveTask(call, task, { ...done, paid }, 'The books show it as paid')
    } else {
      const open = isOpen ? {} : ({ st: 'To do', doneOn: '', doneBy: '' } as const)
      tasks.change(id, { ...open, note, paid: undefined }, 'The payment was undone')
    }
  }
}

/** What a month brings is paid in the next one; only June's is due before its month ends. */
const monthPaid = ({ legal }: Rec<Task>) =>
  (legal.slice(8) > '24' ? legal : monthStart(legal, -1)).slice(0, 7)
