import { periodName } from '../../../model/compliance/due-dates'
import { monthStart, quarterStart, todayBd } from '../../../model/dates'
import type { ChangeCall } from '../../kernel/call'
import { needRule, type Rule, Rules, rulesOf } from '../rules/rules'
import { settings, setupAnswers } from '../settings'
import { datesOf, idFor, lastOwner, makeTasks } from './make-tasks'
import { Tasks } from './task-records'

/**
 * Once after the library gave obligations other days: their tasks go along, unless somebody began or moved them or their
 * new day is over, too. What a company dates itself keeps its days.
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
      if (task?.st !== 'To do' || task.isMoved || task.legal === one.legal || one.legal < today) continue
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

/** VAT held back had a task each month for everybody: whoever files quarterly has one for the quarter since. */
export function followHeldVat(call: ChangeCall) {
  if (!settings.get(call).answers) return
  const [monthly, quarterly] = ['OB-005', 'OB-042'].map(id => needRule(call, id)) as [Rule, Rule]
  if (!quarterly.on) return
  const { on, remind, shift } = call.records(Rules).get(monthly.id) ?? {}
  const owner = monthly.owner || lastOwner(call, monthly)
  call.records(Rules).put({
    id: quarterly.id,
    ...(on !== undefined && { on }),
    ...(remind !== undefined && { remind }),
    ...(shift && { shift }),
    ...(owner && { owner }),
  })
  makeTasks(call)
  const tasks = call.records(Tasks)
  const quarters = new Set(tasks.find({ rid: quarterly.id }).map(({ per }) => per))
  for (const { id, legal, isMoved, st } of tasks.find({ rid: monthly.id, isOpen: true })) {
    const quarter = legal && periodName('Q', quarterStart(monthStart(legal, -1)))
    if (st === 'To do' && !isMoved && quarters.has(quarter))
      tasks.change(
        id,
        { st: 'Not needed', doneOn: todayBd(call.now) },
        'It is paid with the VAT return of the quarter',
      )
  }
}
