/*
 * Registers the guided tour of the products page as a side effect of being imported, which is why
 * the page imports it without taking anything from it.
 */
import { registerTour } from '../../ui/tours'

// Each at value matches a tour name set on an element of the page, so the two must be renamed
// together. Some targets come and go: the add button is there for owners, and the save bar appears
// with a change.
registerTour('settings.prices', 'Products and prices', [
  {
    at: 'prices-list',
    title: 'What you sell',
    body: 'Each product or plan, its price before VAT and billing.',
    result: 'The team picks from this when a lead pays.',
  },
  {
    at: 'prices-add',
    title: 'Add a product',
    body: 'Owners add a line, then fill in name, price and billing.',
    result: 'Past sales keep their price.',
  },
  {
    at: 'prices-commission',
    title: 'Commission per product',
    body: 'The share of the price a seller earns on each sale.',
    result: 'Incentives starts from these rates.',
  },
  {
    at: 'prices-incentives',
    title: 'Bonuses and rules',
    body: 'Targets, cancellations and contests live in Incentives.',
    result: 'Each change starts from a month you pick.',
  },
  {
    at: 'prices-vat',
    title: 'VAT',
    body: "The VAT you add at checkout. Leave 0 if you don't.",
    result: 'Revenue always uses the price before VAT.',
  },
  {
    at: 'prices-days',
    title: 'Weekly day off',
    body: "Tap the days your team doesn't work.",
    result: 'Due dates and call times skip them.',
  },
  {
    at: 'prices-save',
    title: 'Save',
    body: 'Appears when you change something. Undo puts it back.',
    result: 'Saved for the whole company.',
  },
])
