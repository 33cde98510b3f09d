import type { PayrollRun } from '../../../model/payroll/payroll-run'

/** Where a month stands on its way to approval; nothing before it was saved. */
export function runStatusText({ status }: PayrollRun, isSaved: boolean) {
  if (status === 'approved') return 'Approved · locked'
  if (status === 'reopened') return 'Reopened · needs approving again'
  if (status === 'void') return 'Voided'
  return isSaved ? 'Not approved yet' : ''
}
