/*
 * Registers the guided tours of the webhook and chat sheets when the module is imported; it
 * exports nothing.
 */
import { registerTour } from '../../ui/tours'

/**
 * Each at must equal a tour mark on the page: tg-steps and tg-list are sections of TargetList,
 * tg-form is the editor, the rest sit on TargetCard. The steps mark exists only without targets,
 * the list and card marks only with some.
 */
const targetTourSteps = (tool: string) => [
  {
    at: 'tg-steps',
    title: 'Set it up',
    body: `The few steps to do in ${tool} first.`,
    result: "You'll come away with a webhook address to paste here.",
  },
  {
    at: 'tg-form',
    title: 'Connect',
    body: 'Paste the address, name it, and tick what to send.',
    result: 'Connect saves it; nothing is sent until something happens.',
  },
  {
    at: 'tg-list',
    title: 'Connected',
    body: 'Each connection shows when it last delivered and whether it needs attention.',
  },
  {
    at: 'tg-test',
    title: 'Send test',
    body: 'Sends a sample message right now.',
    result: 'You see the reply code and time in a message at the top.',
  },
  {
    at: 'tg-log',
    title: 'Deliveries',
    body: "The last 50 messages, with failures and when they'll be tried again.",
    result: 'Send again re-queues a failed one.',
  },
  {
    at: 'tg-more',
    title: 'Pause or remove',
    body: 'Pause stops sending without losing the setup. Remove stops it for good.',
  },
]

// The names must match the tour prop of the sheets. Only the webhook sheet has the tg-payload
// section, so that step is added here.
registerTour('connector.webhook', 'Webhooks', [
  ...targetTourSteps('the other tool'),
  {
    at: 'tg-payload',
    title: 'What gets sent',
    body: 'One JSON message per event, signed with your secret.',
    result: 'Failed deliveries are retried four times over two hours.',
  },
])
registerTour('connector.chat', 'Channel alerts', targetTourSteps('your chat app'))
