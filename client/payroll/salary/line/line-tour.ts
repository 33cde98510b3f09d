/*
 * Holds the texts of the guided tour over the panel where one person's pay is edited, in the order
 * of its steps.
 */
import type { TourSpec } from '../../../ui/tours'

/**
 * Each `at` names a place in that panel: `line-who` stands there as a data-tour attribute, while
 * `line-pay`, `line-tax` and `line-ded` are given to its headings. Rename one there and it has to
 * be renamed here too.
 */
export const LINE_TOUR: TourSpec = {
  title: "This month's pay",
  steps: [
    {
      at: 'line-who',
      title: 'Who',
      body: 'Name and the 12-digit TIN they have in eTDS › Manage Employee.',
      result: 'A missing or repeated TIN is flagged in red.',
    },
    {
      at: 'line-pay',
      title: 'Paid this month',
      body: 'Change anything different this month, like a bonus. Non-cash benefits are folded below.',
      result: 'The total updates at the top.',
    },
    {
      at: 'line-tax',
      title: 'Tax deducted',
      body: "The suggestion spreads the year's tax over the payments left. Type your own to override it.",
      result: 'Tax settings hold the threshold and rebate.',
    },
    {
      at: 'line-ded',
      title: 'Deductions',
      body: 'PF and loan repayments come off take-home pay.',
      result: 'On the pay slip, not in the eTDS file.',
    },
    {
      at: 'line-more',
      title: 'More',
      body: 'Make this their usual pay, open their pay slip, take them off this month, or mark them as left.',
      result: 'Changes are kept until you save the month.',
    },
  ],
}
