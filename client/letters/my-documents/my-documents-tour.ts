import { registerTour } from '../../ui/tours'

registerTour('docs.inbox', 'My documents', [
  {
    at: 'docs-inbox',
    title: 'What your company sent you',
    body: "Letters, policies and files, newest first; a violet dot means not opened yet. A policy may ask you to press I've read this.",
    result: 'Your company sees the date you confirmed.',
  },
])
