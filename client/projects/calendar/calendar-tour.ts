/*
 * Runs once on import and exports nothing, so the calendar's tour exists only after something
 * imports this module for its effect. It hands over one key, one title and a list of steps, each
 * tying a place named by `at` to its words.
 */
import { registerTour } from '../../ui/tours'

registerTour('projects.calendar', 'Calendar', [
  {
    at: 'cal-filters',
    title: 'Whose and which',
    body: "Everyone's dates, your team's or only yours, one project, or only what needs action.",
    result: 'The month redraws with just those.',
  },
  {
    at: 'cal-nav',
    title: 'Move between months',
    body: 'Use the arrows to go back or ahead. Today brings you back to this month.',
    result: "The grid and the month's list follow.",
  },
  {
    at: 'cal-grid',
    title: 'Pick a day',
    body: 'Each chip is an item, milestone or project date, coloured by how close it is. Shaded days are the weekend.',
    result: "That day's work shows alongside.",
  },
  {
    at: 'cal-day',
    title: 'The day and the month',
    body: "Tap a row to open it, or tick an item once it's done.",
    result: 'Below it: everything due this month.',
  },
])
