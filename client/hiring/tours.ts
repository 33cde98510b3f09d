import { registerTour } from '../ui/tours'

registerTour('hiring.jobs', 'Jobs', [
  {
    at: 'jobs-new',
    title: 'New job',
    body: 'Start from a role, with its form, tests and scoring ready, or from nothing.',
    result: 'A draft opens. Nobody sees it until you publish it.',
  },
  {
    at: 'jobs-filter',
    title: 'Open, drafts, closed',
    body: 'Switch between the jobs that take applications, those you still write and those that are over.',
  },
  {
    at: 'jobs-row',
    title: 'A job',
    body: 'How many people saw it, applied and were hired, and where its applicants stand.',
    result: 'Its title opens the editor; the menu pauses, closes or copies it.',
  },
])

registerTour('hiring.new', 'New job', [
  {
    at: 'new-search',
    title: 'Find a role',
    body: 'Type what the person will do, such as “sales” or “sewing”.',
  },
  {
    at: 'new-roles',
    title: 'Pick one',
    body: 'Each comes with a form, tests and a rubric that you can change as you like.',
    result: 'A draft opens in the editor.',
  },
  { at: 'new-blank', title: 'Or start blank', body: 'For a job that is like no other.' },
])

registerTour('hiring.interviews', 'Interviews', [
  {
    at: 'hi-schedule',
    title: 'Schedule',
    body: 'Pick applicants who wait for a decision, then a time. Several of one job meet you together.',
    result: 'They get an invitation by email, and answer it with one press.',
  },
  {
    at: 'hi-call',
    title: 'A call',
    body: 'Who comes, who is on the panel, and the way in. Its menu moves or cancels it, and everybody hears of that.',
  },
  { at: 'hi-past', title: 'After the call', body: 'Mark who came, then score them.' },
])

registerTour('hiring.schedule', 'Schedule a call', [
  {
    at: 'hs-when',
    title: 'Day and time',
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
    title: 'The invitation',
    body: "Its words come from the job's step.",
    result: 'Nothing leaves until you send it.',
  },
])
