/*
 * Registers the three steps of the activity tour; each step's at must match a tour mark on the
 * page, and out-log is there only while the log has rows to show.
 */
import { registerTour } from '../../ui/tours'

registerTour('outreach.activity', 'Outreach activity', [
  {
    at: 'out-tabs',
    title: 'Two views',
    body: 'Calls and messages lists every attempt; People in plans shows who is in a plan and at which step.',
    result: "Stop a person's plan from People in plans.",
  },
  {
    at: 'out-filters',
    title: 'Narrow it down',
    body: 'Search a name, or filter by date, channel, plan and result.',
    result: 'Clear puts every filter back.',
  },
  {
    at: 'out-log',
    title: 'What came of each one',
    body: 'Open a row for the call summary and transcript, or why it failed.',
    result: 'The same note is on the lead or applicant.',
  },
])
