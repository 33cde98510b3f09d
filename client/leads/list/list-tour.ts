/*
 * Registers the guided tour of the leads list when the module is loaded; the list page imports it
 * for that effect alone. A step's `at` names a `data-tour` mark on the page, so the two must be
 * renamed together.
 */
import { registerTour } from '../../ui/tours'

// Some marks aren't on screen for everybody: `list-tick` sits on the select-all box, rendered only
// with `canAssign`, and the Assign tab is offered to managers only.
registerTour('leads.list', 'Leads', [
  {
    at: 'list-tabs',
    title: 'Three lists',
    body: 'Assign: new leads with no owner. All: every open lead. Closed: lost, unqualified and cancelled.',
    result: 'Counts update as leads move.',
  },
  {
    at: 'assign-give',
    title: 'Give a lead to someone',
    body: 'Pick a teammate for each new lead, with a note if you like.',
    result: 'It lands on their Today, with an email.',
  },
  {
    at: 'assign-split',
    title: 'Split them evenly',
    body: 'Hand out every waiting lead in one go.',
    result: 'Each person gets a fair share.',
  },
  {
    at: 'list-search',
    title: 'Find a lead',
    body: 'Search by name, shop, phone or ID, or pick when they came in.',
    result: 'The list narrows as you type.',
  },
  {
    at: 'leads-filter',
    title: 'Filter',
    body: "Show one person's leads, leads with no owner, or hot leads only.",
    result: 'The button shows how many filters are on.',
  },
  {
    at: 'list-tick',
    title: 'Move several at once',
    body: 'Tap a lead to open it. Tick the box beside it, or press and hold a lead, to pick several; then tap Assign at the bottom.',
    result: 'They all go to the person you pick.',
  },
  {
    at: 'list-add',
    title: 'Add a lead',
    body: 'Someone you found yourself: phone, name and how you met.',
    result: 'Duplicates are caught.',
  },
])
