/*
 * Registers the steps of the lead profile tour as soon as the module is imported, so importing it
 * is all a page has to do.
 */
import { registerTour } from '../../ui/tours'

// Each `at` has to match a `data-tour` attribute on the page: 'lead-contact' sits on the contact
// buttons and 'lead-bar' on the action bar. Renaming one side alone breaks the link. Some anchors
// come and go with the lead, as the action bar is missing once a lead is closed.
registerTour('leads.lead', 'Lead profile', [
  {
    at: 'lead-contact',
    title: 'Reach them',
    body: 'Call, WhatsApp, email or open their page. A dot means it’s due.',
    result: 'Calling opens After the call next.',
  },
  {
    at: 'lead-next',
    title: 'The next step',
    body: 'Where the lead is, and the one thing to do now.',
    result: 'The big button does that step.',
  },
  {
    at: 'lead-more',
    title: 'More actions',
    body: 'Call later, move to one of your steps, or close the lead.',
    result: 'Closed leads move to Closed.',
  },
  {
    at: 'lead-history',
    title: 'Every attempt',
    body: 'Calls, messages, notes and changes, newest first.',
    result: 'Notes save for the whole team.',
  },
  {
    at: 'lead-owner',
    title: 'Owner',
    body: 'Managers and assigners can give the lead to someone else or remove the owner.',
    result: 'The new owner gets an alert email.',
  },
  {
    at: 'lead-told',
    title: 'What they told you',
    body: 'Answers to your call questions and your own fields.',
    result: 'Filled in from After the call.',
  },
  {
    at: 'lead-bar',
    title: 'Log the call',
    body: 'Log a call after you ring them. Call later picks a new time.',
    result: 'The lead comes back when it’s due.',
  },
])
