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

registerTour('hiring.candidates', 'Candidates', [
  {
    at: 'hc-view',
    title: 'Board or table',
    body: 'The board shows where everybody stands; the table sorts them, and has those who withdrew as well.',
  },
  {
    at: 'hc-filters',
    title: 'Filters',
    body: 'By job, status, source, score and days, or by part of a name, a phone number or an ID.',
    result: 'The list narrows at once, and so do its downloads.',
  },
  {
    at: 'hc-chips',
    title: 'From a chart',
    body: 'What you pressed on another page narrows the list here. Press a chip to take it off.',
  },
  {
    at: 'hc-group',
    title: 'By step',
    body: 'Of one job, see at which step people are who are still applying.',
  },
  {
    at: 'hc-lane',
    title: 'Drag to decide',
    body: 'On a computer, drag a card to another column to decide. Only the job’s hiring manager can.',
    result: 'Approving asks for the start date, turning down confirms the email.',
  },
  {
    at: 'hc-table',
    title: 'Tick several',
    body: 'Tick people to turn them down together. Each gets the kind email.',
  },
])

registerTour('hiring.candidate', 'Application', [
  {
    at: 'hv-status',
    title: 'Where they are',
    body: 'Their status, and whatever the form’s rules marked.',
  },
  { at: 'hv-steps', title: 'Answers', body: 'The form, then each test with the share that was right.' },
  {
    at: 'hv-answers',
    title: 'Their answers',
    body: 'What they wrote, chose, recorded and sent, with what to look for.',
  },
  {
    at: 'hv-auto',
    title: 'Auto score',
    body: 'What the service could mark by itself, against each pass mark.',
  },
  {
    at: 'hv-rubric',
    title: 'Your score',
    body: 'Score each line from 1 to 5 and make your call.',
    result: "Others' scores show once yours is saved.",
  },
  { at: 'hv-timeline', title: 'Timeline', body: 'What happened so far, and who did it.' },
  {
    at: 'hv-decide',
    title: 'Decide',
    body: 'Approve, move to review, hold or turn down.',
    result: 'Approval mails them the way to their joining steps.',
  },
])
