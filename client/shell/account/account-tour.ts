/*
 * Registers the guided tour of the account page under the key settings.account, the same key that
 * the delete page's back button opens. It runs once, as a side effect of being imported.
 */
import { registerTour } from '../../ui/tours'

// Each at has to equal a data-tour or tour value on the page, so renaming one means renaming both.
// The steps acct-notify, acct-ai and acct-data point at parts that the page shows only under a
// condition, so their targets can be absent for some people. The order here follows the page from
// top to bottom.
registerTour('settings.account', 'My account', [
  {
    at: 'acct-who',
    title: 'Who you are signed in as',
    body: 'Your name, your role, the company and the email your sign-in codes go to.',
    result: 'Your sign-in codes always go to this email.',
  },
  {
    at: 'acct-tz',
    title: 'Your time zone',
    body: "Your time beside the company's. Pick where you are, and the times you see and type follow it.",
    result: "Attendance, leave and due dates stay on the company's clock.",
  },
  {
    at: 'acct-signout',
    title: 'Sign out of this device',
    body: "Use it on a shared computer or phone when you're done.",
    result: 'Your other devices stay signed in.',
  },
  {
    at: 'acct-others',
    title: 'Sign out everywhere else',
    body: 'For a phone that is lost, or a computer that you left signed in.',
    result: 'Only this device stays signed in.',
  },
  {
    at: 'acct-notify',
    title: 'Your notifications',
    body: 'Choose what reaches you in VexoKX, by email and on your phone.',
    result: 'Each kind can be on or off.',
  },
  {
    at: 'acct-ai',
    title: 'AI assistance',
    body: 'Whether Vexo and Documents may send your details to an AI provider to help you.',
    result: 'You can withdraw it here at any time.',
  },
  {
    at: 'acct-data',
    title: 'Your data',
    body: 'Download every record your company keeps here.',
    result: 'One file with every record, saved to your device.',
  },
  {
    at: 'acct-delete',
    title: 'Delete my account',
    body: 'Closes your sign-in and erases your personal details. The next page shows exactly what happens.',
    result: 'Nothing is deleted until you confirm there.',
  },
])
