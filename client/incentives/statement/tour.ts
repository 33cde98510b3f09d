/*
 * Registers the statement's guided tour as a side effect of being imported, so a page needs no
 * more than the import.
 */
import { registerTour } from '../../ui/tours'

// Each `at` names an anchor in the page, such as `st-lines` and `st-ask` on the first statement
// line. Renaming an anchor means changing both places. `st-ask` is there only when lines can be
// asked about.
registerTour('incentives.statement', 'Statement', [
  {
    at: 'st-month',
    title: 'Pick a month',
    body: "See any month's statement.",
    result: 'Approved months never change.',
  },
  {
    at: 'st-total',
    title: 'The total',
    body: "What was earned in the month and where it's paid.",
    result: 'It shows Paid with the reference once sent.',
  },
  {
    at: 'st-lines',
    title: 'Every line, and why',
    body: 'Each amount with the customer, the rule and the rate behind it.',
    result: 'Nothing is a black box.',
  },
  {
    at: 'st-ask',
    title: 'Ask about a line',
    body: 'Something look wrong? Ask on that line.',
    result: 'An owner answers within 7 days, citing the rule.',
  },
  {
    at: 'st-scores',
    title: 'Scores and events',
    body: 'Owners or managers record scores like customer satisfaction, or milestones.',
    result: 'Bonuses that use them update at once.',
  },
  {
    at: 'st-correction',
    title: 'Add a correction',
    body: 'Owners add or take off an amount with a note.',
    result: 'It shows on this statement as its own line.',
  },
])
