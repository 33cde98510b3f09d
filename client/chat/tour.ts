/*
 * Registers the tour of chat as a side effect of being imported. It exports nothing, so the tour
 * exists only where something imports this module. Each step has a title, a body that explains it
 * and a result that says what the reader gets from it.
 */
import { registerTour } from '../ui/tours'

registerTour('chat', 'Chat', [
  {
    title: 'Your conversations',
    body: 'Channels for the whole company or a group, a channel for each department, and direct messages. Star the ones you use most.',
    result: 'Unread ones show in bold, with a count.',
  },
  {
    title: 'Start one',
    body: 'The new-message button starts a direct message with anyone, or a channel, open to everyone or private.',
    result: 'Department channels fill themselves from People.',
  },
  {
    title: 'Reply in a thread',
    body: 'Point at a message to reply in a thread, react, save or edit it. @name reaches one person.',
    result: 'Mentions and replies to you collect under Activity.',
  },
  {
    title: 'Find anything',
    body: 'Search reads every message you can see. Saved keeps the messages you want to come back to.',
    result: 'Open a result to jump to it in the conversation.',
  },
])
