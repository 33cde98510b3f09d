import { registerTour } from '../../ui/tours'

registerTour('docs.sent', 'Company documents', [
  {
    at: 'docs-send',
    title: 'Send a file',
    body: 'A policy, a notice or a form, to everyone, to teams or to people you choose.',
    result: 'You see who opened and confirmed it, and can remind the rest.',
  },
])
