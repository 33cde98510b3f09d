/*
 * Registers the guided tour of the AI apps page as a side effect of being imported; it exports
 * nothing.
 */
import { registerTour } from '../ui/tours'

// The first step has no `at`, so it names no spot on the page. The other keys must match the page:
// 'ai-waiting' is the `tour` of the section in WaitingActions, which isn't rendered while nothing
// waits.
registerTour('ai', 'AI apps', [
  {
    title: 'AI apps',
    body: 'Use VexoKX from an AI app you already use. It acts as you, with exactly your access.',
  },
  { at: 'ai-apps', title: 'Pick the app', body: 'Each app has its own steps to connect.' },
  {
    at: 'ai-connect',
    title: 'Connect',
    body: 'Follow the steps to add VexoKX to the app, then sign in here when it asks.',
    result: 'The app can read and do what you can.',
  },
  {
    at: 'ai-waiting',
    title: 'Waiting for your yes',
    body: 'Big steps an app asked to take. Nothing runs until you approve it.',
    result: 'Approve, then go back to the app to carry on.',
  },
  {
    at: 'ai-mine',
    title: 'Your connections',
    body: 'Every app connected as you. End one to cut it off at once.',
  },
  {
    at: 'ai-limits',
    title: 'Company limits',
    body: 'Who may connect, and whether connections may change things or only read.',
  },
  { at: 'ai-log', title: 'Activity', body: 'What AI apps did in VexoKX, kept for 180 days.' },
])
