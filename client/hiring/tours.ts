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
