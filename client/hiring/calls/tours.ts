/*
 * Registers the guided tours for the interviews page and for the scheduling sheet. It exports
 * nothing: importing it runs both registrations, after which a tour can be looked up by its key.
 */
import { registerTour } from '../../ui/tours'

registerTour('hiring.interviews', 'Interviews', [
  {
    at: 'hi-schedule',
    title: 'Schedule',
    body: 'Pick applicants who wait for a decision, then a time. Several of one job meet you together.',
    result: 'They get an invitation by email, and answer it with one press.',
  },
  { at: 'hi-week', title: 'This week', body: 'The calls to come, day by day, in Dhaka time.' },
  {
    at: 'hi-call',
    title: 'A call',
    body: 'Who comes, who is on the panel, and the way in. Its menu moves or cancels it, and everybody hears of that.',
  },
  {
    at: 'hi-past',
    title: 'Past calls',
    body: 'Mark who came, then score them.',
    result: 'Analytics shows which sources bring people who stay away.',
  },
])

// The dialog asks for this tour by the same key. Each `at` matches a `data-tour` attribute in the
// sheet, so the two must be renamed together. `hs-group` is there only while a group is planned.
registerTour('hiring.schedule', 'Schedule a call', [
  {
    at: 'hs-when',
    title: 'When',
    body: 'All times are Dhaka time. A time with a line through it has another call.',
  },
  { at: 'hs-group', title: 'Group', body: 'A group goes by a colour, so that nobody joins the wrong call.' },
  {
    at: 'hs-panel',
    title: 'Panel',
    body: 'These colleagues are invited too, and score the call afterwards.',
  },
  {
    at: 'hs-preview',
    title: 'Preview',
    body: "Its words come from the job's step.",
    result: 'Nothing leaves until you send it.',
  },
])
