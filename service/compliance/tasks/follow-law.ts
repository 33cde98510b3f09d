import { todayBd } from '../../../model/dates'
import type { ChangeCall } from '../../kernel/call'
import { Rules, rulesOf } from '../rules/rules'
import { settings, setupAnswers } from '../settings'
import { datesOf, idFor, makeTasks } from './make-tasks'
import { Tasks } from './task-records'

/**
 * Once after the library gave obligations other days: their tasks go along, unless somebody began or moved them or their
 * period is over. What a company dates itself keeps its days.
 */
export function followLaw(call: ChangeCall) {
  if (!settings.get(call).answers) return
  const tasks = call.records(Tasks)
  const today = todayBd(call.now)
  const dated = datesOf(call, '', 24)
  for (const rule of rulesOf(call)) {
    if (rule.isOwn || call.records(Rules).get(rule.id)?.rule !== undefined) continue
    for (const one of dated(rule)) {
      const task = tasks.get(idFor(call, rule, one))
      if (task?.st !== 'To do' || task.isMoved || task.legal === one.legal || one.last < today) continue
      const { due, legal, opens } = one
      tasks.change(task.id, { due, legal, opens: opens || undefined }, 'The law changed')
    }
  }
  makeTasks(call)
  fileOnce(call)
}

/** What partnerships had to file by November 2026 is due in March 2027: whoever did so isn't asked again. */
function fileOnce(call: ChangeCall) {
  const tasks = call.records(Tasks)
  const [november, march] = [tasks.get('OB-011.2026'), tasks.get('OB-011.2027')]
  if (setupAnswers(call)?.type !== 'Partnership' || !november || !march) return
  const spare = november.st === 'To do' ? november : march
  if (spare.isOpen)
    tasks.change(spare.id, { st: 'Not needed', doneOn: todayBd(call.now) }, 'The same return has two tasks')
}
