export interface PayrollWaiting {
  /** a month's salaries that somebody asked the reader to approve */
  'payroll.approval': null
}
