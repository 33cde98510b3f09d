/*
 * Registers the guided tour of the incentives home page as a side effect of being imported. It
 * exports nothing, so the tour exists only once some module has imported it for that effect.
 */
import { registerTour } from '../../ui/tours'

// Each `at` names the element a stop points at, so renaming one here means renaming its anchor on
// the page as well. The `inc-` stops speak to those who run incentives, the `my-` stops to someone
// reading their own earnings.
registerTour('incentives.home', 'Incentives', [
  {
    at: 'inc-attention',
    title: 'What needs you',
    body: 'A month to approve, questions waiting, or sellers switched off.',
    result: 'Tap a row to go there.',
  },
  {
    at: 'inc-month',
    title: 'Pick a month',
    body: 'Everything below follows the month you pick.',
    result: 'Past months show what was earned then.',
  },
  {
    at: 'inc-kpis',
    title: 'The month in numbers',
    body: 'Total earned, how many people earn, the top earner and live schemes.',
    result: 'Tap the top earner for their statement.',
  },
  {
    at: 'inc-charts',
    title: 'Trend and split',
    body: 'Six months by person, and who earned what. Click to drill in.',
    result: 'Each chart has a table view.',
  },
  {
    at: 'inc-schemes',
    title: 'Schemes',
    body: 'Each scheme and its status. Open one to change or stop it.',
    result: 'Changes start from a month you pick.',
  },
  {
    at: 'inc-new',
    title: 'New scheme',
    body: 'Start from a template: commission, a target bonus, a contest and more.',
    result: 'Nothing pays until you publish it.',
  },
  {
    at: 'my-total',
    title: "What you've earned",
    body: 'Your total this month, by scheme. Tap for every line.',
    result: 'See how each amount was worked out.',
  },
  {
    at: 'my-schemes',
    title: 'Your rules in plain words',
    body: 'The schemes that apply to you, in plain words.',
    result: 'Ask about a line on your statement.',
  },
])
