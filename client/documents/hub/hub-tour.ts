/*
 * Calls registerTour as the module loads, handing over three steps in the order upload, views,
 * search. HubViews and HubViewChips carry the docs-views value in data-tour, so changing it here
 * means changing it there too.
 */
import { registerTour } from '../../ui/tours'

registerTour('documents.hub', 'Documents', [
  {
    at: 'docs-upload',
    title: 'Drop documents in',
    body: 'Upload one file or a hundred. Each is read, given a type and matched to the right person.',
    result: 'They wait in To sort until you check them.',
  },
  {
    at: 'docs-views',
    title: 'Find anything',
    body: 'Your documents, what expires soon, what you starred, and every shelf: company, board, people, salary, finance, licences.',
    result: 'Everything from Compliance, letters, minutes and leave is here too.',
  },
  {
    at: 'docs-search',
    title: 'Search',
    body: 'Words from the title, the file name, the person or what was read from the document.',
  },
])
