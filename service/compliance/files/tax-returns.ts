import { SEES_NUMBERS } from '../../../model/payroll/rights'
import { TAX_RETURN_RULES } from '../../../model/payroll/task-period'
import { Documents } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { hearsOf } from '../requests/hears-of'
import { Requests } from '../requests/request-records'
import { Tasks } from '../tasks/task-records'
import { type TaskFile, TaskFiles } from './file-records'

export const isForTaxReturns = (call: ReadCall, task: string) =>
  TAX_RETURN_RULES.includes(call.records(Tasks).get(task)?.rid ?? '')

/**
 * Somebody's tax return tells all that they earn. Everybody who is asked for theirs sees the task, but what lies on it only
 * those who sent it, who hears of the answers, and who do salaries.
 */
export function isOthersReturn(call: ReadCall): (file: Rec<TaskFile>) => boolean {
  if (hasRight(call, SEES_NUMBERS)) return () => false
  const tasks = call.records(Tasks).find({ rid: { in: TAX_RETURN_RULES } })
  const ids = new Set(tasks.map(({ id }) => id))
  const asked = new Set(
    call
      .records(Requests)
      .find({ task: { in: [...ids] } })
      .flatMap(request =>
        hearsOf(call, request) === call.me.id ? request.people.flatMap(({ files }) => files) : [],
      ),
  )
  return ({ id, task, by }) => ids.has(task) && by !== call.me.id && !asked.has(id)
}

/** Among all documents, what came before that was told stood open to whoever sees others' papers there. */
export function closeEarlierReturns(call: ChangeCall) {
  // what was removed may be put back; papers that were in Documents before may be deleted there
  for (const { id: task } of call.records(Tasks).find({ rid: { in: TAX_RETURN_RULES } }))
    for (const { document } of call.records(TaskFiles).find({ task })) {
      const { module, tellsPay } = call.records(Documents).get(document) ?? {}
      if (module === 'compliance' && !tellsPay) call.records(Documents).change(document, { tellsPay: true })
    }
}
