/*
 * Registers the two-step tour of the setup page when the module is imported.
 */
import { registerTour } from '../../ui/tours'

// Each at names a marked place on the page: 'out-switch' is the tour key on the card of
// OutreachSwitches, and the two must be renamed together.
registerTour('outreach.setup', 'Outreach setup', [
  {
    at: 'out-switch',
    title: 'Two switches',
    body: 'Outreach on or off, and AI calls on their own switch. Calling hours and a daily ceiling keep it safe.',
    result: "Nothing goes out while it's off.",
  },
  {
    at: 'out-providers',
    title: 'Your voice agent',
    body: 'Connect your ElevenLabs, Cartesia, Vapi, Retell or Bland account. Test-call your own phone first.',
    result: 'Results come back to VexoKX and onto each lead or applicant.',
  },
])
