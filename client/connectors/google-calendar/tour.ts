/*
 * Registers the guided tour of the Google Calendar sheet when the module is imported; it exports
 * nothing, so it has to be imported for that effect.
 */
import { registerTour } from '../../ui/tours'

// The key must equal the tour given to ConnectorSheet, and each "at" must equal a tour or
// data-tour mark in the sheet. The stops from gc-account to gc-off, for instance, are marked in
// ConnectedAccount, so renaming one there means renaming it here.
registerTour('connector.gcal', 'Google Calendar', [
  {
    at: 'gc-steps',
    title: 'How it works',
    body: 'Sign in with the Google account that should hold interviews, and allow calendar access.',
    result: 'Scheduled interviews appear there with a Meet link.',
  },
  {
    at: 'gc-connect',
    title: 'Connect',
    body: "Opens Google's sign-in. A shared HR account works best.",
    result: 'You come back here, connected.',
  },
  {
    at: 'gc-broken',
    title: 'Reconnect',
    body: 'Google stopped the connection, for example after a password change.',
    result: 'Reconnect picks up where it left off.',
  },
  {
    at: 'gc-account',
    title: 'Who is connected',
    body: 'The Google account, who connected it, and when it was last used.',
  },
  {
    at: 'gc-calendar',
    title: 'Which calendar',
    body: 'Your main calendar or a shared one, like Hiring.',
    result: 'New interviews go there. Earlier ones stay where they are.',
  },
  {
    at: 'gc-options',
    title: 'Options',
    body: "Meet links, Google's own invite emails, and whether candidates get Google's invite too.",
    result: 'Each switch saves at once.',
  },
  {
    at: 'gc-test',
    title: 'Send a test event',
    body: 'Checks the connection end to end without inviting anyone.',
    result: 'You see the Meet link Google made.',
  },
  {
    at: 'gc-off',
    title: 'Disconnect',
    body: "Removes VexoKX's access at Google.",
    result: 'Events already in the calendar stay.',
  },
])
