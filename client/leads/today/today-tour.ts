/*
 * Registers the steps of the Today page's tour when it is imported; nothing is exported.
 */
import { registerTour } from '../../ui/tours'

// Each `at` names a spot marked in the page, through `data-tour` or a section's `tour`, so rename
// both together. Some spots come and go: the skip row needs more than one lead in the list, the
// hot switch an open lead, and the pick-up chart enough calls.
registerTour('leads.today', 'Today', [
  {
    at: 'today-next',
    title: 'Who to call next',
    body: 'The lead that needs you most, and its next step as one button.',
    result: 'The button dials, sends or logs the step.',
  },
  {
    at: 'today-skip',
    title: 'Move through your list',
    body: 'Skip or go back, or swipe the card on a phone.',
    result: 'The next open lead comes up.',
  },
  {
    at: 'today-hot',
    title: 'All or hot',
    body: 'Switch between all your open leads and only the ones marked hot.',
    result: 'The card and your day follow the switch.',
  },
  {
    at: 'today-day',
    title: 'Your day at a glance',
    body: "Calls done, what's late and what's due later. Tap a row to open it.",
    result: 'Late leads open as one list.',
  },
  {
    at: 'today-journey',
    title: 'Where your leads are',
    body: 'Open leads by phase. Tap a phase to see who is in it.',
    result: 'Journey opens on that phase.',
  },
  {
    at: 'today-pickup',
    title: 'When people pick up',
    body: 'Answer rate by hour, from every logged call.',
    result: 'Call in the best hours to reach more people.',
  },
  {
    at: 'today-tools',
    title: 'Add, search, alerts',
    body: 'Add a lead you found, search, or set up alerts under More.',
    result: 'A lead you add counts as yours.',
  },
])
