/*
 * Registers the guided tour for the inbox page as a side effect of being imported, which the page
 * does on its first line. Each at value must equal a tour prop on that page or in its request
 * list, so rename both together.
 */
import { registerTour } from '../../ui/tours'

registerTour('docs.inbox', 'My documents', [
  {
    at: 'docs-inbox',
    title: 'What your company sent you',
    body: "Letters, policies and files, newest first; a violet dot means not opened yet. A policy may ask you to press I've read this.",
    result: 'Your company sees the date you confirmed.',
  },
  {
    at: 'docs-ask',
    title: 'Ask for a letter',
    body: 'An experience, salary or NOC letter, when your company lets staff ask for one.',
    result: "You're told when it's ready, and it lands here.",
  },
  {
    at: 'docs-asked',
    title: 'Your requests',
    body: 'Letters you asked for and where each one is.',
    result: "Cancel one that's still waiting if you no longer need it.",
  },
])
