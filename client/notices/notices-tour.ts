/*
 * Registers a three-step tour under the key 'notices' as a side effect of being imported; it
 * exports nothing, so the tour exists once some module imports this one.
 */
import { registerTour } from '../ui/tours'

// 'nt-list' is the `data-tour` value that InboxList puts on its list, so the two strings must
// change together.
registerTour('notices', 'Notices', [
  {
    at: 'nt-tabs',
    title: 'For you, and what you sent',
    body: 'For you holds every notice you received. Managers and above also get Sent, with how far each one got.',
    result: 'The number on For you is what still needs you.',
  },
  {
    at: 'nt-list',
    title: 'One card per notice',
    body: 'What still needs you comes first: to acknowledge, to sign, due soon or overdue. Tap a card to read it in full.',
    result: 'Acknowledge, sign or add an event to your calendar from there.',
  },
  {
    title: 'Post a notice',
    body: "Pick who it's for in a tap or two: everyone or your team, recent groups, or add departments, teams and people. The count shows exactly who gets it.",
    result: 'It shows on their Home until it ends.',
  },
])
