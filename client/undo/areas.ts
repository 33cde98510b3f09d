/**
 * Names areas for people; `WaitingRequest` shows the raw key for others.
 */
export const UNDO_AREA_LABELS: Record<string, string> = {
  compliance: 'Company secretarial',
  accounting: 'Money',
  payroll: 'Salary',
}
