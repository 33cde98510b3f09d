/*
 * Registers the guided tour of the incoming webhook's sheet as a side effect of being imported.
 */
import { registerTour } from '../../ui/tours'

// Stops depend on the key: in-steps is on the page only before there is one, in-key once the
// overview has it, in-address and in-try as soon as one is made.
registerTour('connector.inbound', 'Incoming webhook', [
  {
    at: 'in-steps',
    title: 'How it works',
    body: "Your tool sends a POST with two headers and the person's details as JSON.",
    result: 'VexoKX invites them, just like the invite form.',
  },
  {
    at: 'in-key',
    title: 'Your key',
    body: 'Shown once when made. New key replaces it; Switch off refuses every call.',
    result: 'Calls with an old key are refused at once.',
  },
  {
    at: 'in-address',
    title: 'Address and fields',
    body: 'Copy the address and headers into your tool, then map the fields listed.',
    result: 'Up to 30 people an hour.',
  },
  {
    at: 'in-try',
    title: 'Try it',
    body: 'A ready command you can paste into a terminal.',
    result: 'VexoKX answers with what it made.',
  },
])
