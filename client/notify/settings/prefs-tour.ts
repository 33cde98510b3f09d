/*
 * Registers the guided tour of the notification settings when the module is first imported;
 * nothing is exported.
 */
import { registerTour } from '../../ui/tours'

// The steps find their places by the at names: np-events, np-watch and np-save must match the tour
// and data-tour values on the page's sections and save status. The np-watch place is there only
// for somebody with canWatch.
registerTour('notify.prefs', 'Notification settings', [
  {
    at: 'np-phone',
    title: 'Your devices',
    body: 'Notifications on your phone and in browsers: turn them off, pause them, or keep them quiet on leave.',
    result: 'These apply at once. The bell and email carry on.',
  },
  {
    at: 'np-events',
    title: 'What to tell you',
    body: 'Each row has In app, Email and Device (your phone or browser). Open a row to choose event by event.',
    result: 'Turned-off events are still visible on their pages.',
  },
  {
    at: 'np-watch',
    title: 'Watch people',
    body: "Follow someone's onboarding, or everyone's.",
    result: 'You hear as they finish steps and stages.',
  },
  {
    at: 'np-save',
    title: 'Saved as you go',
    body: 'Every switch on this page saves the moment you change it. Saving… and Saved show here.',
    result: 'Your choices apply from the next notification.',
  },
])
