/*
 * Registers the tour for deleting an account as a side effect of being imported.
 */
import { registerTour } from '../../ui/tours'

// The first step has no at, so it names no target. The other targets sit in the deletion form,
// which is absent while loading and after a request was made.
registerTour('account.delete', 'Delete my account', [
  {
    title: 'Deleting your account',
    body: 'This closes your VexoKX account for good. Read what happens before you go ahead.',
  },
  {
    at: 'del-what',
    title: 'What happens',
    body: 'Your sign-in closes now and your personal details are erased within the days shown. Records your company keeps about you stay with it.',
  },
  { at: 'del-why', title: "Why you're leaving", body: 'Optional. It helps us improve.' },
  { at: 'del-word', title: 'Confirm', body: "Type DELETE so it can't happen by accident." },
  {
    at: 'del-go',
    title: 'Delete my account',
    body: 'Sends the request and closes your sign-in on every device.',
    result: "You get an email receipt, and another when it's done.",
  },
])
