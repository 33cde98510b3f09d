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

registerTour('hiring.home', 'Hiring', [
  {
    at: 'hh-range',
    title: 'The period',
    body: 'The numbers and charts count whoever started in these days. What waits for review is always shown.',
  },
  { at: 'hh-kpis', title: 'Where it stands', body: 'Click a number to see the applicants behind it.' },
  {
    at: 'hh-queue',
    title: 'Review next',
    body: 'Whoever has waited longest stands first.',
    result: 'Open one to read and score their answers.',
  },
  { at: 'hh-attention', title: 'Needs attention', body: 'Jobs that close soon, pile up or get nobody.' },
])

registerTour('hiring.analytics', 'Analytics', [
  {
    at: 'ha-filters',
    title: 'Filter',
    body: 'Pick when people started, a job or a source. Every chart follows.',
    result: 'The table button of a chart shows its numbers.',
  },
  {
    at: 'ha-kpis',
    title: 'The period in five numbers',
    body: 'Most of them open the applicants they count.',
  },
  {
    at: 'ha-nav',
    title: 'Sections',
    body: 'Overview follows people from the first click to staying. In depth looks at the tests and reviews themselves.',
  },
])
