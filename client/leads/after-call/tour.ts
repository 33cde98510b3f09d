/*
 * Registers the guided tour of the page after a call; importing the file is enough, as the call
 * runs on load. Each `at` has to match a `data-tour` mark on the page, so the two must be renamed
 * together.
 */
import { registerTour } from '../../ui/tours'

// 'log-wa' is on the page when nobody answered and 'log-fields' when somebody did, so those two
// are never there at the same time.
registerTour('leads.log', 'After the call', [
  {
    at: 'log-lead',
    title: 'Who you just called',
    body: 'The lead, which attempt this is, and when you started.',
    result: 'X leaves without saving anything.',
  },
  {
    at: 'log-question',
    title: 'Answer one question at a time',
    body: 'Tap the answer that fits. The next question follows.',
    result: 'Only questions that matter appear.',
  },
  {
    at: 'log-done',
    title: 'Change an answer',
    body: 'Your answers so far stack up here. Tap one to change it.',
    result: 'The steps after it reset.',
  },
  {
    at: 'log-wa',
    title: 'WhatsApp when they didn’t pick up',
    body: 'Leave it on to send a short message when you save.',
    result: 'WhatsApp opens with the message ready.',
  },
  {
    at: 'log-fields',
    title: 'What they told you',
    body: 'One tap per answer. Required ones are marked.',
    result: 'They show on the lead’s profile.',
  },
  {
    at: 'log-save',
    title: 'Save',
    body: 'The button says exactly what will happen. It stays grey until you’ve answered enough.',
    result: 'Saved to the lead, with 15 minutes to undo.',
  },
])
