/*
 * Sorts one load of tasks into the lists behind the overview's figures, all measured against the
 * same `today`. The lists overlap on purpose: a task due in five days can be in `year`, `doFirst`
 * and `next30` at once.
 */
import { fiscalYearOf } from '../dates'
import type { ComplianceBoot } from './boot'
import {
  byDue,
  type ComplianceTask,
  countTaskStatuses,
  daysUntil,
  isTaskOpen,
  TASK_STATUS,
  taskStatus,
} from './task'

/** The tasks behind each figure of the overview. */
export function overviewOf({ tasks, today, me }: ComplianceBoot) {
  const thisYear = fiscalYearOf(today)
  // An empty date belongs to no year and must not reach fiscalYearOf.
  const isInYear = (day: string) => day !== '' && fiscalYearOf(day) === thisYear
  const daysTo = ({ due }: ComplianceTask) => daysUntil(due, today)
  const rank = (task: ComplianceTask) => TASK_STATUS[taskStatus(task, today)].rank

  const open = tasks.filter(isTaskOpen)
  // Sorted once here; `next` relies on that order, and the filtered lists below keep it.
  const ahead = open.filter(task => !task.backlog && daysTo(task) >= 0).sort(byDue)
  // Open work that is late or in the backlog counts whatever year it was due in, so it doesn't
  // vanish when a new fiscal year begins.
  const year = tasks.filter(
    task =>
      task.st !== 'Not needed' &&
      (isInYear(task.due) ||
        isInYear(task.doneOn) ||
        (isTaskOpen(task) && (task.backlog || daysTo(task) < 0))),
  )
  const doneThisYear = tasks.filter(({ st, doneOn }) => st === 'Done' && isInYear(doneOn))
  return {
    year,
    counts: countTaskStatuses(year, today),
    doneThisYear,
    onTime: doneThisYear.filter(({ backlog, doneOn, due }) => !backlog && doneOn <= due),
    next: ahead[0],
    pastLegalDate: open.filter(task => task.backlog && daysTo(task) < 0),
    doFirst: open
      .filter(task => task.backlog || daysTo(task) <= 7)
      .filter(({ owner }) => me.admin || !owner || owner === me.id)
      .sort((one, other) => rank(one) - rank(other) || byDue(one, other)),
    ahead: ahead.filter(task => daysTo(task) > 7 && daysTo(task) <= 60),
    next30: ahead.filter(task => daysTo(task) <= 30),
    noOwner: open.filter(task => !task.owner && daysTo(task) <= 60),
  }
}
