/*
 * Registers the tour for the issuing page on import. Its one step attaches to the New letter
 * button through the docs-new tour name.
 */
import { registerTour } from '../../ui/tours'

registerTour('docs.sent', 'Company documents', [
  {
    at: 'docs-new',
    title: 'New letter',
    body: 'Pick a letter, pick the person: the details fill themselves in. Preview it, then send.',
    result: 'It gets its own reference number, a QR check, and a place in the register.',
  },
])
