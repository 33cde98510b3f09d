export interface PayrollEvents {
  /** a month's salaries were approved, reopened or voided: whoever counts them looks again */
  'payroll.decided': { month: string }
  'payroll.approved': { month: string }
  /** somebody opened a month's eTDS files, by their id among the documents: everybody's TIN stands in them */
  'payroll.filesOpened': { document: string }
  /** the pay that they declare was changed */
  'payroll.filesOutdated': { document: string }
}
