/*
 * Registers the guided tour of the notifications page as soon as it is imported; it exports
 * nothing.
 */
import { registerTour } from '../../ui/tours'

// Steps with an `at` belong to one marked part of the page, so the marks must match those there.
// The first has none and introduces the page as a whole.
registerTour('notify.inbox', 'Notifications', [
  {
    title: 'Notifications',
    body: 'New joiners, leads for you, approvals, reviews and due dates land here the moment they happen.',
  },
  {
    at: 'ni-filters',
    title: 'Filter',
    body: 'All, just the unread ones, or one kind at a time.',
  },
  {
    at: 'ni-list',
    title: 'A notification',
    body: 'Grouped by day; a violet dot means unread. Tap one to go straight to it.',
    result: "It's marked read.",
  },
  { at: 'ni-markall', title: 'Mark all read', body: 'Clears every unread dot at once.' },
  {
    at: 'ni-settings',
    title: 'Settings',
    body: 'Choose what you hear about, and where: in the app, by email or on your phone.',
  },
])
