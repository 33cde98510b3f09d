/*
 * Registers the guided tour of Home as a side effect of being imported; it exports nothing, and
 * the Home page imports it for that alone. Each stop is tied to the page by name, so renaming a
 * mark means changing both places.
 */
import { registerTour } from '../../ui/tours'

// The range, health and you marks are set in the Home page itself. It draws "dash-health" or
// "dash-you" but never both, which is why two stops can describe the same place in nearly the same
// words.
registerTour('home', 'Home', [
  {
    at: 'dash-range',
    title: 'Pick a period',
    body: 'Sales and commission follow this range. People, filings and joiners always show today. Refresh pulls the latest.',
    result: 'Sales counts, charts and commission change to match.',
  },
  {
    at: 'dash-band',
    title: 'This period',
    body: 'New leads, calls, meetings, customers and revenue.',
    result: 'Tap a number for the records behind it.',
  },
  {
    at: 'dash-today',
    title: "Today's target",
    body: "Calls you've logged today against your target.",
    result: 'Open my calls takes you to Today.',
  },
  {
    at: 'dash-charts',
    title: 'Calls and the funnel',
    body: 'Calls per day, and how far new leads got.',
    result: 'Tap a funnel step to open Journey.',
  },
  {
    at: 'dash-team',
    title: 'Sales team',
    body: "Each seller's calls, meetings, customers and commission.",
    result: 'Click a heading to sort, a row to open.',
  },
  {
    at: 'dash-people',
    title: 'Your people',
    body: "Who's in today, attendance over 30 days, leave, what's coming up and headcount.",
    result: 'Every number opens its page; People insights has the full picture.',
  },
  {
    at: 'dash-health',
    title: 'Compliance, onboarding, commission',
    body: 'One number each, with the detail below.',
    result: 'The link on each card opens that module.',
  },
  {
    at: 'dash-you',
    title: 'Your learning and time',
    body: 'One number each, with the detail below.',
    result: 'The link on each card opens that module.',
  },
])
