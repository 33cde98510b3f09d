/*
 * Registers the tour of the whole app as a side effect of being imported; nothing is exported, so
 * some module has to import it before the tour can be played.
 */
import { registerTour } from '../../ui/tours'

// StartProvider plays this tour by the key 'app', so the two must stay the same. Each stop's at
// names the element it belongs to: 'start', for instance, matches data-tour="start" on the
// GettingStarted button. A stop may go without a result, as 'tabs' does.
registerTour('app', 'VexoKX', [
  {
    at: 'nav',
    title: 'Everything lives here',
    body: "Each section opens its own pages. Sections your company hasn't switched on stay hidden.",
    result: 'Pick a section to see its pages.',
  },
  {
    at: 'rail',
    title: 'Need more room?',
    body: 'Fold the sidebar to icons. Hover an icon to see its pages; press [ to fold or unfold.',
    result: 'Pages widen to use the space.',
  },
  {
    at: 'menu',
    title: 'The menu',
    body: 'On a phone, every section sits behind this button.',
    result: 'It slides in from the left.',
  },
  { at: 'tabs', title: 'Your main sections', body: 'The sections you use most, one tap away.' },
  {
    at: 'search',
    title: 'Search anything',
    body: 'Pages, people and actions. Press ⌘K (Ctrl K) from anywhere.',
    result: 'Type a few letters and press Enter to jump there.',
  },
  {
    at: 'bell',
    title: 'Notifications',
    body: 'Reviews, approvals and progress you watch arrive here.',
    result: "Tap one to open the page it's about.",
  },
  {
    at: 'help',
    title: 'Help and tours',
    body: "What's new, shortcuts, this tour, and a direct line to Belvane.",
    result: `"Tour this page" explains whatever page you're on.`,
  },
  { at: 'start', title: 'Your next steps', body: 'A short checklist that ticks itself off as you go.' },
  { at: 'account', title: 'You and your company', body: 'Switch company or sign out from your name.' },
])
