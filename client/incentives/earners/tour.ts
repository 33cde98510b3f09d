/*
 * Registers a three-step tour for the who-can-earn page as a side effect of being imported. It
 * exports nothing, so a page has to import it for that effect alone.
 */
import { registerTour } from '../../ui/tours'

registerTour('incentives.people', 'Who can earn', [
  {
    at: 'who-list',
    title: 'Everyone in the company',
    body: "Each person's role, paying customers and whether they earn.",
    result: 'Nobody earns until switched on.',
  },
  {
    at: 'who-switch',
    title: 'Switch someone on or off',
    body: 'Owners flip the switch, pick the start month and add a note.',
    result: 'Every scheme that covers them pays them.',
  },
  {
    at: 'who-history',
    title: 'History',
    body: 'Every change for a person, with who made it and why.',
    result: 'Approved months never change.',
  },
])
