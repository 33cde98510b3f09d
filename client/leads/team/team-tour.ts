/*
 * Registers the guided tour for the team and score pages as a side effect of being imported, and
 * exports nothing. Each `at` names the `data-tour` attribute of the element a stop points to:
 * `team-kpis`, for example, sits on the grid of key figures. Renaming one side without the other
 * leaves the stop without its element.
 */
import { registerTour } from '../../ui/tours'

// The stops cover the team view and a person's score alike, so their elements are not all on one
// screen.
registerTour('leads.team', 'Team and score', [
  {
    at: 'score-target',
    title: "Today's target",
    body: "Calls you've logged today against your daily target.",
    result: 'It turns green when you hit it.',
  },
  {
    at: 'team-range',
    title: 'Pick a period',
    body: 'Every number and chart below follows this range.',
    result: 'Arrows compare with the period before.',
  },
  {
    at: 'team-kpis',
    title: 'The key numbers',
    body: 'Calls, reach rate, overdue leads and new customers.',
    result: 'Overdue turns red as soon as one lead is late.',
  },
  {
    at: 'team-charts',
    title: 'Calls and the funnel',
    body: 'Calls per day, and how far new leads got. Each chart has a table view.',
    result: 'Spot slow days and where leads drop off.',
  },
  {
    at: 'team-people',
    title: 'Person by person',
    body: "Each seller's journey, calls and overdue leads. Tap for their page.",
    result: 'Their late leads, calls and commission.',
  },
  {
    at: 'commission',
    title: 'Commission',
    body: "Each month's earnings. Tap a month for the customers.",
    result: 'Cancellations taken back show in red.',
  },
  {
    at: 'team-download',
    title: 'Download',
    body: 'Managers get the team table as a spreadsheet.',
    result: 'A CSV for the period you picked.',
  },
])
