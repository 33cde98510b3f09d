/*
 * Registers the one-step tour of the plans page as soon as the module is imported.
 */
import { registerTour } from '../../ui/tours'

// 'out-new' must match the tour key that the page gives its "New plan" button.
registerTour('outreach.plans', 'Outreach', [
  {
    at: 'out-new',
    title: 'Ready plans',
    body: 'Call every new applicant within the hour, or every new lead in 5 minutes, then WhatsApp and email if nobody answers.',
    result: 'It stops by itself when a person on your team takes over.',
  },
])
