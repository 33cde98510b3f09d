import { dayOfMoment, weekdayDate } from '../../../../model/dates'
import type { PayrollRun } from '../../../../model/payroll/payroll-run'
import { runStatusText } from '../../run/run-status-text'
import { isDirty, type Salary } from '../salary-store'

/** The eTDS files are there, and say what the sheet says. */
export const hasFiles = (salary: Salary) => Boolean(salary.answer?.files.length) && !isDirty(salary)

/** Where a month stands, in a line. */
export function statusLine(salary: Salary) {
  const { answer, error } = salary
  if (!answer) return error ? 'Could not load' : 'Loading…'
  const state = stateOf(salary)
  const run = !isDirty(salary) && answer.run && runStatusText(answer.run, answer.saved)
  return run ? `${run} · ${state.replace(/^Saved · /, '')}` : state
}

function stateOf(salary: Salary) {
  const { answer, lines } = salary
  const [file] = answer?.files ?? []
  if (file && hasFiles(salary)) return `eTDS files made ${weekdayDate(dayOfMoment(file.at))}`
  if (answer?.saved) return isDirty(salary) ? 'Unsaved changes' : 'Saved · eTDS files not made yet'
  if (answer?.from && lines.length) return 'Filled in from profiles · not saved'
  return lines.length ? 'Not saved yet' : 'Nothing yet'
}

/** What the month's approval is called among its steps. */
export const approvalStep = ({ status, can }: PayrollRun) =>
  status === 'approved' ? 'Approved' : can.allowed ? 'Approve it' : 'Have it approved'
