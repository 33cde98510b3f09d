/*
 * Registers the guided steps for the leads setup when the module is imported; it exports nothing,
 * so it has to be imported for that effect alone.
 */
import { registerTour } from '../../ui/tours'

// A step's place is named by its at value: setup-form is also the data-tour value on the team
// list's box, so the two have to be renamed together.
registerTour('leads.setup', 'Leads setup', [
  {
    at: 'setup-list',
    title: 'Nine parts, one place',
    body: 'How many parts are reviewed so far.',
    result: 'Finish when everything looks right.',
  },
  {
    at: 'setup-row',
    title: 'Open a part',
    body: 'Tap a part to change it. A tick means it was reviewed and saved.',
    result: 'Changes apply to the whole team.',
  },
  {
    at: 'setup-finish',
    title: 'Finish setup',
    body: 'Happy with what you see? Finish, and change anything later.',
    result: 'The setup reminder on Today goes away.',
  },
  {
    at: 'setup-form',
    title: 'Change it here',
    body: 'Edit the fields. Hover an i for what a setting does.',
    result: 'Nothing changes until you save.',
  },
  {
    at: 'setup-save',
    title: 'Save',
    body: "Save applies it for everyone. Leads keep what's saved on them.",
    result: 'You go back to the list with a tick.',
  },
  {
    at: 'setup-back',
    title: 'Back',
    body: 'Go back a level without saving.',
    result: 'With unsaved edits, you are asked first.',
  },
])
