export interface PayrollEvents {
  /** a month's salaries were approved, reopened or voided: whoever counts them looks again */
  'payroll.decided': { month: string }
}
