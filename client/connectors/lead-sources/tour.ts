/*
 * Registers the guided tour of the website form sheet as soon as it is imported. The tour's name
 * matches the sheet's tour prop, and each "at" matches a data-tour mark inside that sheet, so
 * renaming one side means renaming the other.
 */
import { registerTour } from '../../ui/tours'

registerTour('connector.webform', 'Website form', [
  {
    at: 'wf-words',
    title: 'Your wording',
    body: 'The heading, one line under it, the thank-you message, and how leads are labelled.',
    result: 'Save wording keeps it without switching the form on.',
  },
  {
    at: 'wf-switch',
    title: 'Switch it on',
    body: "The form only takes enquiries while it's on.",
    result: 'Each enquiry becomes a lead, without duplicates.',
  },
  {
    at: 'wf-share',
    title: 'Share the link',
    body: 'Put it on your Facebook page button, WhatsApp profile or email signature.',
    result: 'New link stops the old one working.',
  },
  {
    at: 'wf-embed',
    title: 'Or embed it',
    body: 'Paste the code into an HTML or embed block on your website.',
    result: 'Send a test enquiry; it shows in Leads within seconds.',
  },
])
