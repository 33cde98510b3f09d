/*
 * Registers the guided tour of the custom fields page as a side effect of being imported; it
 * exports nothing, so the import alone must be kept for the tour to exist.
 */
import { registerTour } from '../../ui/tours'

// Each `at` names a spot on the page; `cf-save`, for one, is the `data-tour` value on the save
// bar, so renaming it means changing both places. The steps follow the order of the work, from
// choosing people or leads to saving.
registerTour('settings.fields', 'Custom fields', [
  {
    at: 'cf-tabs',
    title: 'People or leads',
    body: 'Fields for people show on profiles; fields for leads show on each lead.',
    result: 'A dot marks the other side when it has unsaved changes.',
  },
  {
    at: 'cf-add',
    title: 'Add a field',
    body: 'Pick a type: text, dropdown, date, money, yes/no and more.',
    result: 'It opens for you to name it.',
  },
  {
    at: 'cf-examples',
    title: 'Start from an example',
    body: 'Ready-made sets for a factory, school, clinic or sales team.',
    result: "They're added as a draft; nothing changes until you save.",
  },
  {
    at: 'cf-list',
    title: 'Order and sections',
    body: 'Drag fields to reorder them or move them to another section. Click one to edit it.',
    result: 'Profiles show them in this order.',
  },
  {
    at: 'cf-editor',
    title: 'Edit a field',
    body: 'Name it, add choices, mark it required, or archive it.',
    result: 'Archiving hides it but keeps every value.',
  },
  {
    at: 'cf-preview',
    title: 'Try it',
    body: 'The preview works like the real thing.',
    result: 'Nothing you type here is saved.',
  },
  {
    at: 'cf-save',
    title: 'Save',
    body: 'Changes stay a draft until you press Save. Undo puts things back.',
    result: 'Everyone sees the new fields straight away.',
  },
])
