/*
 * Registers a three-step tour for the calendar feed as soon as the module is imported; each step
 * is tied to a spot by `at` and ends with what the user gets from it.
 */
import { registerTour } from '../../ui/tours'

registerTour('connector.calendar', 'Calendar feed', [
  {
    at: 'cal-steps',
    title: 'How it works',
    body: 'A private link your calendar reads every few hours.',
    result: 'Each task shows on its due date.',
  },
  {
    at: 'cal-make',
    title: 'Make a link',
    body: 'All open tasks, or only the ones you own.',
    result: 'You get one-click buttons for Google and Apple, and a link for Outlook.',
  },
  {
    at: 'cal-links',
    title: 'Links in use',
    body: 'When each was last read. Revoke one if it leaked.',
    result: 'Calendars using it stop updating.',
  },
])
