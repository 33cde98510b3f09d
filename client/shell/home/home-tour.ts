import { registerTour } from '../../ui/tours'

registerTour('home', 'Home', [
  {
    at: 'dash-people',
    title: 'Your people',
    body: "Who's in today, attendance over 30 days, leave, what's coming up and headcount.",
    result: 'Every number opens its page; People insights has the full picture.',
  },
  {
    at: 'dash-health',
    title: 'Operations',
    body: 'One number each, with the detail below.',
    result: 'The link on each card opens that module.',
  },
  {
    at: 'dash-you',
    title: 'Your time',
    body: 'One number each, with the detail below.',
    result: 'The link on each card opens that module.',
  },
])
