/** What becomes of a month of incentives: the books and salaries follow it. */
export interface IncentiveEvents {
  'incentives.approved': { month: string }
  'incentives.reopened': { month: string }
  /** a person was sent what they earned, or that was a mistake */
  'incentives.paid': { month: string; person: string }
  'incentives.unpaid': { month: string; person: string }
  /** the month's salaries carry the amounts from now on, or no longer */
  'incentives.withSalary': { month: string }
}
