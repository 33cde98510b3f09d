/*
 * Registers the four-step tour of the connectors page under `settings.connectors`. The call runs
 * on import and nothing is exported, so the tour exists once some module has imported this one.
 */
import { registerTour } from '../ui/tours'

// The steps are listed from finding a connector to judging its state; each `at` names the spot its
// step belongs to.
registerTour('settings.connectors', 'Connectors', [
  {
    at: 'con-search',
    title: 'Find a connector',
    body: "Type a tool's name: Zapier, Slack, calendar, CSV.",
    result: 'Only the matching cards stay.',
  },
  {
    at: 'con-card',
    title: 'Open one to set it up',
    body: 'Each card opens a short sheet with the steps, then a form to connect.',
    result: "The dot at the bottom turns green once it's connected.",
  },
  {
    at: 'con-out',
    title: 'Send data out',
    body: 'Zapier, Make, n8n or your own server get an event the moment something happens here.',
    result: 'Every delivery is logged and retried if it fails.',
  },
  {
    at: 'con-status',
    title: 'How things stand',
    body: 'How many are connected, and any that need attention.',
    result: "A sheet's Tour button explains that connector step by step.",
  },
])
