import { occurrencesOf, yearEndBefore } from '../../../model/compliance/due-dates'
import { addDays, monthEnd, monthStart, todayBd } from '../../../model/dates'
import { plural } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { yearEndDay } from '../library/company-years'
import { isOwed, rulesOf } from '../rules/rules'
import { setupAnswers } from '../settings'
import { newTask } from './make-tasks'
import { Tasks } from './task-records'

/** When a company last did each of these: a month, the year in which an income year ended, or a day. */
interface LastDone {
  vat_return: string
  tax_return: string
  agm: string
  audit: string
}

interface Duty {
  /** the obligations whose days it has */
  rules: string[]
  one: string
  ask: string
  /** the last day of what was done */
  doneTo(said: string, yearEnd: string): string
}

const DUTIES: Record<keyof LastDone, Duty> = {
  vat_return: {
    rules: ['OB-003', 'OB-004'],
    one: 'VAT return',
    ask: 'which VAT returns were filed',
    doneTo: month => monthEnd(`${month}-01`),
  },
  tax_return: {
    rules: ['OB-010', 'OB-011'],
    one: 'income tax return',
    ask: 'which income tax returns were filed',
    doneTo: (year, yearEnd) => `${year}-${yearEnd}`,
  },
  agm: {
    rules: ['OB-013', 'OB-014'],
    one: 'annual general meeting',
    ask: 'when the last annual general meeting was held',
    // one a calendar year, about the income year that ended last
    doneTo: (day, yearEnd) => yearEndBefore(yearEnd, `${day.slice(0, 4)}-12-31`),
  },
  audit: {
    rules: ['OB-010'],
    one: 'audit',
    ask: 'which accounts were audited',
    doneTo: (year, yearEnd) => `${year}-${yearEnd}`,
  },
}

const MOST_YEARS = 10
const DAYS_TO_CATCH_UP = 14
const CATCH_UP = 'Catch up: '

/**
 * What was due before a company tracks its deadlines never shows as late. What of it was missed is one task for each
 * duty, and so is what nobody knows; said again, it changes that task.
 */
export function noteMissed(call: ChangeCall, said: Partial<LastDone>) {
  const tasks = call.records(Tasks)
  for (const [duty, about] of Object.entries(DUTIES) as [keyof LastDone, Duty][]) {
    const id = `missed.${duty}`
    const known = tasks.get(id)
    const found = missedTask(call, about, said[duty] ?? '')
    if (found && !known) {
      const due = addDays(todayBd(call.now), DAYS_TO_CATCH_UP)
      tasks.add({ ...newTask, ...found, id, due, createdBy: call.actor?.id ?? '' })
    } else if (found && known?.t !== found.t)
      tasks.change(id, { ...found, st: 'To do', doneOn: '', doneBy: '' })
    else if (!found && known?.isOpen)
      tasks.change(id, { st: 'Not needed', doneOn: todayBd(call.now) }, 'Nothing was missed after all')
  }
}

function missedTask(call: ReadCall, { rules, one, ask, doneTo }: Duty, said: string) {
  const missed = said ? missedTimes(call, rules, said, doneTo) : []
  const [first] = missed
  if (!first) return undefined
  const { cat } = first
  const times = [...new Set([first.per, missed.at(-1)?.per])].join(' to ')
  if (said === 'unknown')
    return {
      cat,
      t: `Ask your adviser ${ask}`,
      details: `Due before you began to track deadlines: ${times}.`,
      backlog: false,
    }
  return {
    cat,
    t: `${CATCH_UP}${plural(missed.length, one)}`,
    details: `Missed so far: ${times}.`,
    backlog: true,
  }
}

/** An older build left what was missed among the tasks that come up. */
export function markBacklog(call: ChangeCall) {
  const tasks = call.records(Tasks)
  for (const duty of Object.keys(DUTIES)) {
    const task = tasks.get(`missed.${duty}`)
    if (task?.isOpen && task.t.startsWith(CATCH_UP)) tasks.change(task.id, { backlog: true })
  }
}

/** Those that were due before the company tracks them. */
function missedTimes(call: ReadCall, ids: string[], said: string, doneTo: Duty['doneTo']) {
  const answers = setupAnswers(call)
  if (!answers) return []
  const { trackFrom } = answers
  const done = said === 'never' || said === 'unknown' ? '' : doneTo(said, yearEndDay(answers))
  const span = {
    from: monthStart(trackFrom, -12 * MOST_YEARS),
    to: addDays(trackFrom, -1),
    isWorkday: () => true,
  }
  return (
    rulesOf(call)
      .filter(rule => ids.includes(rule.id) && isOwed(rule))
      .flatMap(rule =>
        occurrencesOf(rule, span).map(one => ({
          ...one,
          per: one.per || one.legal.slice(0, 4),
          cat: rule.cat,
          rep: rule.rep,
        })),
      )
      // whoever met once has had the first meeting
      .filter(({ last, rep }) => last > done && !(done && rep === 'Once'))
      .sort((one, other) => (one.legal < other.legal ? -1 : 1))
  )
}
