/*
 * Registers the tour of the statements when the module is imported; it exports nothing, so a page
 * needs just the import.
 */
import { registerTour } from '../../ui/tours'

// A stop's "at" matches a data-tour attribute in the page: 'stm-list' sits on the first person's
// line, and 'stm-paid' on the Mark paid button, which is there only while somebody can be marked
// paid. Renaming one side alone breaks the match.
registerTour('incentives.statements', 'Statements', [
  {
    at: 'stm-month',
    title: 'Pick a month',
    body: 'Opens on last month, the one usually waiting for approval.',
    result: 'The pill says running, open or approved.',
  },
  {
    at: 'stm-kpis',
    title: "The month's totals",
    body: 'What everyone earned before tax, how many earn, and how many are paid.',
    result: 'Totals update until the month is approved.',
  },
  {
    at: 'stm-list',
    title: 'One line per person',
    body: 'What each person earned, by scheme. Tap a name for every line.',
    result: 'Their statement shows the working.',
  },
  {
    at: 'stm-approve',
    title: 'Approve the month',
    body: 'Owners approve once the month ends. Statements are locked.',
    result: 'Everyone is told their total.',
  },
  {
    at: 'stm-paid',
    title: 'Mark paid',
    body: 'After sending the money, mark each person paid with the reference.',
    result: 'Their statement shows Paid.',
  },
  {
    at: 'stm-download',
    title: 'Download',
    body: 'The whole month as a spreadsheet.',
    result: 'A CSV for payroll or your accountant.',
  },
])
