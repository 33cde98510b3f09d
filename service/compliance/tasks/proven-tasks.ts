import { type Document, seenAmong } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { TaskFiles } from '../files/file-records'
import { changeTask } from './change-task'
import { PAID_AREAS } from './filing-tasks'
import { mayEdit } from './seen-tasks'
import { Tasks } from './task-records'

const MOST = 200

/** They come only once something was paid or filed. */
const PROVING = ['challan', 'vat_return']

interface ProvenTask {
  id: string
  title: string
  due: string
  paper: Rec<Document>
  /** whether the caller may say that it's done */
  can: boolean
}

/** Open tasks of tax and pay whose challan or return is there already. */
export function provenTasks(call: ReadCall): ProvenTask[] {
  const open = call
    .seen(Tasks)
    .find({ isOpen: true }, { by: 'due', limit: MOST })
    .filter(({ cat }) => PAID_AREAS.includes(cat))
  const files = call.records(TaskFiles).find({ task: { in: open.map(({ id }) => id) }, isRemoved: false })
  const papers = new Map(
    seenAmong(
      call,
      files.map(({ document }) => document),
    ).map(paper => [paper.id, paper]),
  )
  return open.flatMap(task => {
    const own = files
      .filter(file => file.task === task.id)
      .flatMap(({ document }) => papers.get(document) ?? [])
    const paper = own.find(({ type }) => PROVING.includes(type))
    return paper ? { id: task.id, title: task.t, due: task.due, paper, can: mayEdit(call, task) } : []
  })
}

export const finishTask = (call: ChangeCall, id: string) => changeTask(call, id, { st: 'Done' })
